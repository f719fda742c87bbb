import DOMPurify from 'dompurify'

/* An instance of our own: what is set here is nobody else's business. */
const purifier = DOMPurify(window)

const RULES = {
  ADD_ATTR: ['target'],
  // What could dress up the rest of the page, or ask for a password in its name; frames aren't let in either.
  FORBID_TAGS: ['style', 'form', 'input', 'button', 'select', 'textarea', 'dialog'],
}

/** HTML from outside without anything that could run, or reach beyond its place. */
export const safeHtml = (html: string): string => (purifier.isSupported ? purifier.sanitize(html, RULES) : '')

/** HTML from outside as nodes, of which none could run or reach beyond its place. */
export const safeFragment = (html: string): DocumentFragment =>
  document.createRange().createContextualFragment(safeHtml(html))
