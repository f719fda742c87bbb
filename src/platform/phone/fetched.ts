import { PhoneError } from './types'

/** For code that comes when it is first needed: `await fetched(import('…'))`. */
export const fetched = <Part>(part: Promise<Part>): Promise<Part> =>
  part.catch(() => {
    throw new PhoneError('failed', '加载失败，请检查网络后重试')
  })
