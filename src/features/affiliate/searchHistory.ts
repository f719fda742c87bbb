import { $storage } from '@/common/storage'

const KEY = 'label-list'

/** What the user has searched for, the newest first. */
export function searchedWords(): string[] {
  const words = $storage.getRecord<string[]>(KEY)
  return Array.isArray(words) ? words : []
}

export function rememberWord(word: string): void {
  const words = searchedWords()
  if (!words.includes(word)) $storage.setRecord(KEY, [word, ...words])
}

export const forgetWords = (): boolean => $storage.remove(KEY)

/** An event of the app: who has tapped the field of the results is back where the word came from, to type another. */
export const TYPE_AGAIN = Symbol('type again')
