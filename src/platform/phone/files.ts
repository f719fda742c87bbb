import { PhoneError } from './types'

interface Wish {
  count?: number
  accept?: string
  /** In place of the album: the one at the back, or that which looks at the user. */
  camera?: 'environment' | 'user'
}

/** Opens the browser's own chooser. Older browsers don't tell when it is closed: nothing may be busy until then. */
export function chooseFiles({ count = 1, accept = '', camera }: Wish = {}): Promise<File[]> {
  const input = document.createElement('input')
  Object.assign(input, { type: 'file', accept, multiple: count > 1, hidden: true })
  if (camera) input.capture = camera
  document.body.append(input) // some browsers forget one that stands nowhere
  return new Promise<File[]>((resolve, reject) => {
    input.addEventListener('change', () => resolve([...(input.files ?? [])].slice(0, count)))
    input.addEventListener('cancel', () => reject(new PhoneError('cancelled', '已取消选择')))
    input.click()
  }).finally(() => input.remove())
}

export const choosePicture = async (): Promise<File | undefined> =>
  (await chooseFiles({ accept: 'image/*' }))[0]
