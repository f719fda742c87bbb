import { defineStore } from 'pinia'
import { field } from '../state'

/** What the app itself copied last: the clipboard popup must not take it for the user's find. */
export const useCopyStore = defineStore('copy', () => {
  const [copyContent, setCopyContent] = field('')
  const [displayedContent, setDisplayedContent] = field('')
  const [isLoading, updateLoading] = field(false)

  return {
    copyContent,
    displayedContent,
    isLoading,
    setCopyContent,
    setDisplayedContent,
    updateLoading,
  }
})
