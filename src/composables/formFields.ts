import { inject, onScopeDispose, provide, shallowReactive, type InjectionKey } from 'vue'

/** Why a field can't be sent as it is, for the user. */
type Fault = () => string | undefined

const AROUND: InjectionKey<Set<Fault>> = Symbol('fields')

/**
 * A field knows by itself what is wrong with it, such as a picture that is still being uploaded, and the form around it
 * isn't sent before. `useForm`, `useEditor`, `ZnbSheet` and the buttons of `ZnbModal` see to it; another page that sends
 * something asks for the `fault()` first: `const fields = useFields()`.
 */
export function useFields() {
  const faults = shallowReactive(new Set<Fault>())
  provide(AROUND, faults)
  return {
    fault: (): string | undefined => {
      for (const fault of faults) if (fault()) return fault()
      return undefined
    },
  }
}

/** For a field that knows by itself what is wrong with it. */
export function joinForm(fault: Fault): void {
  const around = inject(AROUND, undefined)
  around?.add(fault)
  onScopeDispose(() => around?.delete(fault))
}
