import { ref, watch, type Ref } from 'vue'

/** A text of at most so many digits; what else is typed or pasted goes. */
export function useDigits(length: number): Ref<string> {
  const text = ref('')
  watch(text, (typed) => (text.value = typed.replace(/\D/g, '').slice(0, length)), { flush: 'sync' })
  return text
}
