import { askAbove } from './layer'
import PlacePicker from './PlacePicker.vue'
import type { Place } from './types'

export const pickPlace = (address: string): Promise<Place> => askAbove(PlacePicker, { address })
