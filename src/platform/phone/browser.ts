import { PhoneError, type Phone, type Position } from './types'

function missing(what: string): () => Promise<never> {
  return () => Promise.reject(new PhoneError('unsupported', `当前浏览器不支持${what}，请在App中使用`))
}

function chooseFiles(options: { count?: number; accept?: string; capture?: boolean }): Promise<File[]> {
  const input = document.createElement('input')
  input.type = 'file'
  input.accept = options.accept ?? ''
  input.multiple = (options.count ?? 1) > 1
  if (options.capture) input.capture = 'environment'
  return new Promise((resolve, reject) => {
    input.onchange = () => resolve([...(input.files ?? [])].slice(0, options.count ?? 1))
    input.oncancel = () => reject(new PhoneError('cancelled', '已取消选择'))
    input.click()
  })
}

function position(): Promise<Position> {
  return new Promise((resolve, reject) => {
    if (!navigator.geolocation) return reject(new PhoneError('unsupported', '当前浏览器不支持定位'))
    navigator.geolocation.getCurrentPosition(
      ({ coords }) => resolve(toGcj02(coords)),
      (error) =>
        reject(
          error.code === error.PERMISSION_DENIED
            ? new PhoneError('refused', '请开启定位权限')
            : new PhoneError('failed', '定位失败，请稍后重试'),
        ),
      { enableHighAccuracy: true, timeout: 10_000 },
    )
  })
}

/** Clicks a link that isn't there: how a page hands something to the browser. */
function follow(href: string, attributes: Partial<HTMLAnchorElement> = {}): void {
  const link = Object.assign(document.createElement('a'), { href, ...attributes })
  document.body.append(link)
  link.click()
  link.remove()
}
