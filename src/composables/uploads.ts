import { inject, onScopeDispose, provide, shallowReactive, type InjectionKey } from 'vue'

interface Field {
  isUploading: () => boolean
  hasFailed: () => boolean
}

const AROUND: InjectionKey<Set<Field>> = Symbol('uploads')

/**
 * What is being uploaded belongs to the form around it. `useForm`, `useEditor` and the buttons of `ZnbModal` see to it;
 * another page that sends pictures asks for the `fault()` first: `const uploads = useUploads()`.
 */
export function useUploads() {
  const fields = shallowReactive(new Set<Field>())
  provide(AROUND, fields)
  const some = (name: keyof Field) => [...fields].some((field) => field[name]())
  return {
    /** Why the form can't be sent yet, for the user. */
    fault: (): string | undefined =>
      some('isUploading')
        ? '文件上传中，请稍候'
        : some('hasFailed')
          ? '有文件上传失败，请重试或移除'
          : undefined,
    /** Whether leaving would lose a file that isn't on the server. */
    isOpen: (): boolean => some('isUploading') || some('hasFailed'),
  }
}

/** For a field that uploads. */
export function joinForm(field: Field): void {
  const around = inject(AROUND, undefined)
  around?.add(field)
  onScopeDispose(() => around?.delete(field))
}
