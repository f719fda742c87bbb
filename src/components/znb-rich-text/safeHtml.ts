import DOMPurify from 'dompurify'
import { readUrl } from '@/platform/query'

/* An instance of our own: what is set here is nobody else's business. */
const purifier = DOMPurify(window)

/** Players of video sites are let in, but can't lead the user away, and never one of our own pages. */
purifier.addHook('afterSanitizeAttributes', (node) => {
  if (node.nodeName !== 'IFRAME') return
  const url = readUrl(node.getAttribute('src') ?? '', location.href)
  if (url?.protocol !== 'https:' || url.origin === location.origin) return node.remove()
  node.setAttribute('sandbox', 'allow-scripts allow-same-origin allow-presentation')
})

const RULES = {
  ADD_TAGS: ['iframe'],
  ADD_ATTR: ['allowfullscreen', 'target'],
  // What could dress up the rest of the page, or ask for a password in its name.
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog'],
}

/** HTML from outside without anything that could run, or reach beyond its place. */
export const safeHtml = (html: string): string => (purifier.isSupported ? purifier.sanitize(html, RULES) : '')

/** The same as nodes. */
export const safeFragment = (html: string): DocumentFragment =>
  document.createRange().createContextualFragment(safeHtml(html))
