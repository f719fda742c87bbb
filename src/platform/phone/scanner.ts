import { askAbove } from './layer'
import Scanner from './Scanner.vue'

export const scanCode = (): Promise<string> => askAbove(Scanner)
