/*
 * Checks that the store edits its own copy of a configuration, where it puts replies, and that an
 * incomplete edit only leads to a message.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { startTestApp } from '@/testing'
import { useAutoReplyStore, type Reply } from './autoReply'

const reply = (textContent: string) => ({ textContent }) as Reply
const KEYWORDS = 'replyMsgListAfterKeywords'
const texts = () => useAutoReplyStore().replyDetailInfo[KEYWORDS]?.map(({ textContent }) => textContent)

// The mock's calls are counted exactly, so those of an earlier test must go.
beforeEach(() => {
  vi.mocked($toast).mockClear()
  startTestApp()
})

it('edits a copy, and puts a new reply first', () => {
  const store = useAutoReplyStore()
  const own = { [KEYWORDS]: [reply('a'), reply('b')] }
  store.setNeedEditAutoReply(own)
  store.editAutoReply({ replyType: KEYWORDS, editIndex: 1, content: reply('B') })
  // Index 2 equals the length of the list, which makes this reply a new one: it goes first instead
  // of replacing any.
  store.editAutoReply({ replyType: KEYWORDS, editIndex: 2, content: reply('new') })
  expect(texts()).toEqual(['new', 'a', 'B'])
  expect(store.replyDetailInfo.replyMsgListAfterSubscribe).toEqual([])
  expect(own[KEYWORDS]).toEqual([reply('a'), reply('b')])
})

// Each row lacks one part, in the order in which the store checks them. The last one also shows
// that index 0 counts as given.
it.each([
  [{ editIndex: 0, content: reply('x') }, '请先选择新增的回复类型'],
  [{ replyType: KEYWORDS, content: reply('x') }, '请先选择需要编辑的条目'],
  [{ replyType: KEYWORDS, editIndex: 0 }, '请确认保存内容是否存在'],
] as const)('changes nothing by %j', (edit, text) => {
  useAutoReplyStore().editAutoReply(edit)
  expect($toast).toHaveBeenCalledExactlyOnceWith(text)
  expect(texts()).toEqual([])
})
