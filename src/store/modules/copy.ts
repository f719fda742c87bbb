import { defineStore } from 'pinia'
import { $toast } from '@/common/tools/toast'
import { phone } from '@/platform/phone'
import { field } from '../state'

/** What the app itself copied last: the clipboard popup must not take it for the user's find. */
export const useCopyStore = defineStore('copy', () => {
  const [copyContent, setCopyContent] = field('')
  const [displayedContent, setDisplayedContent] = field('')
  const [isLoading, updateLoading] = field(false)

  /** Puts a text on the clipboard, and tells whether it worked; a failure has been shown. */
  async function toClipboard(text: string): Promise<boolean> {
    const before = copyContent.value
    setCopyContent(text)
    try {
      await phone.copy(text)
      return true
    } catch {
      setCopyContent(before)
      $toast('复制失败，请重新复制')
      return false
    }
  }

  return {
    copyContent,
    displayedContent,
    isLoading,
    setCopyContent,
    setDisplayedContent,
    updateLoading,
    toClipboard,
  }
})
