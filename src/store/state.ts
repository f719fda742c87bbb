import { customRef, readonly, ref, type Ref } from 'vue'
import { $storage } from '@/common/storage'

/** State that outlives a restart: read from its storage key at first, written through on every change. */
function stored<T>(first: T, write: (value: T) => void): Ref<T> {
  const state = ref(first) as Ref<T>
  return customRef(() => ({
    get: () => state.value,
    set(value) {
      state.value = value
      write(value)
    },
  }))
}

/** A text or number, kept as it is. */
export const persistedValue = <T>(key: string, fallback: T): Ref<T> =>
  stored($storage.get<T>(key) || fallback, (value) => $storage.set(key, value))

/** A record, kept as JSON text. */
export const persistedRecord = <T extends object>(key: string, fallback: T): Ref<T> =>
  stored($storage.getRecord<T>(key) ?? fallback, (value) => $storage.setRecord(key, value))

/** How a store module shows its state: everybody reads it, only the module's own setters change it. */
export const shown = <T>(state: Ref<T>): Readonly<Ref<T>> => readonly(state) as Readonly<Ref<T>>

/** A field with its setter. Without a value the setter empties the field. */
export function field<T>(empty: T): readonly [Readonly<Ref<T>>, (value?: T | null) => void] {
  const state = ref(empty) as Ref<T>
  return [shown(state), (value) => void (state.value = value ?? empty)]
}
