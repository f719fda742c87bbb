import { safeFragment } from '@/components/znb-rich-text/safeHtml'
import { firstFrame } from '@/common/tools/picture'

/* What can't be written in, such as a video, stands in the editor as a picture with a number. */

const KEPT = 'video, audio, svg, math, picture, details, hr'
const kept = new Map<string, string>()

const drawing = (shapes: string) =>
  `data:image/svg+xml,${encodeURIComponent(`<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 180" width="320" height="180">${shapes}</svg>`)}`
const PLAY = drawing(
  '<circle cx="160" cy="90" r="28" fill="#0008" stroke="#fff" stroke-width="2"/><path d="m152 76 24 14-24 14z" fill="#fff"/>',
)
const OTHER = drawing(
  '<text x="160" y="96" fill="#fff" font-family="sans-serif" font-size="16" text-anchor="middle">嵌入内容</text>',
)

function standIn(element: Element): HTMLImageElement {
  const number = String(kept.size + 1)
  kept.set(number, element.outerHTML)
  const picture = document.createElement('img')
  picture.dataset.kept = number
  const [name, drawn] = { hr: ['分割线', drawing('')], video: ['视频', PLAY] }[element.localName] ?? [
    '嵌入内容',
    OTHER,
  ]
  picture.alt = name!
  picture.className = `kept kept-${element.localName}`
  picture.src = drawn!
  const poster = element.getAttribute('poster') ?? firstFrame(element.getAttribute('src') ?? '')
  if (poster) picture.style.backgroundImage = `url(${JSON.stringify(poster)})`
  return picture
}

/** HTML from outside as the editor can hold it. */
export function editable(html: string): DocumentFragment {
  const fragment = safeFragment(html)
  for (const element of fragment.querySelectorAll(KEPT))
    if (fragment.contains(element)) element.replaceWith(standIn(element))
  for (const element of fragment.querySelectorAll('center')) {
    const line = document.createElement('div')
    line.style.textAlign = 'center'
    line.append(...element.childNodes)
    element.replaceWith(line)
  }
  return fragment
}

/** What the editor holds, as it is stored. */
export function storable(html: string): string {
  const template = document.createElement('template')
  template.innerHTML = html
  const { content } = template
  for (const picture of content.querySelectorAll<HTMLImageElement>('img[data-kept]')) {
    const original = kept.get(picture.dataset.kept!)
    const line = picture.parentElement
    const isAlone = line?.matches('p, div') && !line.textContent && line.querySelectorAll('img').length === 1
    if (original) (isAlone ? line! : picture).outerHTML = original
  }
  for (const picture of content.querySelectorAll('img')) delete picture.dataset.missing // says only that it is so now
  // Left over where lines of a cell were joined.
  for (const rest of content.querySelectorAll('td > p + br, th > p + br')) rest.remove()
  const isEmpty = !content.textContent?.trim() && !content.querySelector(`img, table, ${KEPT}`)
  return isEmpty ? '' : template.innerHTML
}
