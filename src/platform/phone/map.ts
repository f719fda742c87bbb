import { fetched } from './fetched'
import { PhoneError, type Place, type Position } from './types'

let pickerUrl = ''

/**
 * The map provider's page on which the user picks a place. "{latitude}" and "{longitude}" in a value of its query
 * stand for where the map begins; without such a place, the value is left out.
 */
export function configureMap(settings: { pickerUrl?: string }): void {
  pickerUrl = /^https?:\/\//i.test(settings.pickerUrl ?? '') ? settings.pickerUrl! : ''
}

function addressNear(near?: Position): string {
  const url = new URL(pickerUrl)
  for (const [name, value] of [...url.searchParams]) {
    if (!/\{(latitude|longitude)\}/.test(value)) continue
    if (!near) url.searchParams.delete(name)
    else
      url.searchParams.set(
        name,
        value.replace('{latitude}', `${near.latitude}`).replace('{longitude}', `${near.longitude}`),
      )
  }
  return url.href
}

export async function choosePoint(near?: Position): Promise<Place> {
  if (!pickerUrl) throw new PhoneError('unsupported', '暂不支持地图选点，请手动填写地址')
  const { pickPlace } = await fetched(import('./placePicker'))
  return pickPlace(addressNear(near))
}
