import { defineStore } from 'pinia'
import { field } from '../state'

/** What the app itself copied last: the clipboard popup must not take it for the user's find. */
export const useCopyStore = defineStore('copy', () => {
  const [copyContent, setCopyContent] = field('')
  const [displayedContent, setDisplayedContent] = field('')
  const [isLoading, updateLoading] = field(false)

  /** Whether a text of the clipboard may be a find that the user hasn't been shown yet. */
  const isNew = (text?: string): text is string =>
    !!text?.trim() && ![copyContent.value, displayedContent.value].includes(text)

  return {
    isNew,
    copyContent,
    isLoading,
    setCopyContent,
    setDisplayedContent,
    updateLoading,

    /* For others. */
    displayedContent,
  }
})
