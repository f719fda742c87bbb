import { vModelText } from 'vue'

function fit(field: HTMLElement): void {
  if (field.localName !== 'textarea' || !field.offsetHeight) return
  const scrolled: [Element, number][] = []
  for (let box = field.parentElement; box; box = box.parentElement)
    if (box.scrollTop) scrolled.push([box, box.scrollTop])
  field.style.height = ''
  field.style.height = `${field.offsetHeight + field.scrollHeight - field.clientHeight}px`
  for (const [box, scrollTop] of scrolled) box.scrollTop = scrollTop // one at its end has moved while the field was small
}

/** Where styles can't size a field by its content, a text field still grows with its text. */
export function growFields(): void {
  if (CSS.supports('field-sizing', 'content')) return
  const { mounted } = vModelText
  vModelText.mounted = (...call) => {
    mounted?.(...call)
    fit(call[0])
  }
  vModelText.updated = fit
}
