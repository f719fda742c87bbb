/*
 * Checks how the words of promoted goods are fetched and kept, and what copying and saving do with
 * a material. The phone and server are replaced before each test, with `bound` and `copied` as the
 * state that tests steer and read. The words live in a map of the module that outlasts a test, so
 * tests that count requests or change the binding use item ids of their own.
 */
import { flushPromises } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { usePhone } from '@/platform/phone'
import { useUserInfoStore } from '@/store/modules/userInfo'
import { useInfoStore } from '@/store/modules/info'
import { useLoggedIn } from '@/store/loggedIn'
import { startTestApp, type SentCall } from '@/testing'
import { commentsOf, copyBuyingText, copyText, saveMedia, wordsOf, type Material } from './material'

const push = vi.spyOn($nRouter, 'push').mockResolvedValue()
const lastToast = () => vi.mocked($toast).mock.lastCall?.[0]

const goods = (allianceType: number, itemId = 'i1') => ({ allianceType, itemId, url: 'http://goods/1' })
const material = (more: Partial<Material>): Material => ({ numberStr: '1', ...more })

let bound: number
let copied: string[]
let calls: SentCall[]
const sent = (path: string) => calls.filter((call) => call.path === path)

beforeEach(() => {
  // Forgets recorded calls but keeps the stubbed result of `push`.
  vi.clearAllMocks()
  bound = 1
  copied = []
  calls = startTestApp({
    '/product/getPromoteUrl': { mdata: { tbPassword: '￥口令￥' } },
    '/product/getProductShareMsg': ({ data }) => ({
      mdata: {
        allianceType: data.allianceType,
        bindPddPidStatus: bound,
        commentWordList: ['一', `买：${String(data.inviteCode)}`, '三'],
      },
    }),
  })
  usePhone({ copy: async (text) => void copied.push(text) })
  useLoggedIn().loggedIn = true
  useInfoStore().setUserInfoForSeller({ inviteCode: 'A' })
})

it('asks for the words of goods once for each promoter', async () => {
  const one = material({ shareProductDto: goods(3, 'once') })
  const other = material({ numberStr: '2', shareProductDto: { ...goods(3, 'once'), url: 'http://other' } })
  expect(commentsOf(await wordsOf(one))).toEqual(['买：A', '三'])
  await wordsOf(other)
  useInfoStore().setUserInfoForSeller({ inviteCode: 'B' })
  expect(commentsOf(await wordsOf(one))).toEqual(['买：B', '三'])
  // Both materials share an item id, so their different urls don't matter and one request serves
  // both. The new invite code makes the second request.
  expect(sent('/product/getProductShareMsg').map(({ data }) => data.productUrl)).toEqual(['once', 'once'])
})

it('copies how the goods are bought, once the customer is bound where that is needed', async () => {
  const authorise = vi.spyOn(useUserInfoStore(), 'goPddAuth').mockResolvedValue()
  await copyBuyingText(material({ shareProductDto: goods(1) }))
  expect(copied).toEqual(['￥口令￥'])

  const theirs = material({ shareProductDto: goods(3, 'binding') })
  useLoggedIn().loggedIn = false
  await copyBuyingText(theirs)
  // Without a login the customer is sent to the login page and nothing is copied.
  expect(push.mock.calls.map(([route]) => route)).toContain('packageCustomer1/login/index')

  useLoggedIn().loggedIn = true
  bound = 0
  await copyBuyingText(theirs)
  // The unbound customer is sent to authorise; the one copied text is still that of the first
  // goods.
  expect([authorise.mock.calls.length, copied.length]).toEqual([1, 1])

  // Words that came while unbound weren't kept, so the next call asks again and sees the new
  // binding.
  bound = 1
  await copyBuyingText(theirs)
  expect(copied.at(-1)).toMatch(/^买：/)
})

it('records a copied text only when it was copied', async () => {
  const record = vi.spyOn(useUserInfoStore(), 'recordHandle').mockResolvedValue()
  await copyText('文案', material({ shareProductDto: goods(1) }))
  expect(record).toHaveBeenCalledExactlyOnceWith({
    superRecordType: 0,
    allianceType: 1,
    externalItemId: 'i1',
  })
  usePhone({ copy: () => Promise.reject(new Error()) })
  await copyText('文案', material({ shareProductDto: goods(1) }))
  // Still the one call from before: a failed copy ends before the record.
  expect(record).toHaveBeenCalledOnce()
  expect(lastToast()).toBe('复制失败，请重新复制')
})

it('saves pictures and videos, and says when one is missing', async () => {
  const saved: string[] = []
  usePhone({ saveFiles: async (files) => void saved.push(...files.map(({ name }) => name)) })
  let found = true
  vi.stubGlobal('fetch', async (url: string) =>
    url.includes('c.mp4') && !found ? new Response('', { status: 404 }) : new Response('file'),
  )
  const theirs = material({
    showMaterialType: 0,
    customMaterialList: [
      { imgUrl: 'http://f/a.jpg?x=1' },
      { imgUrl: 'http://f/b.jpg', useVideoFlag: 1, videoUrl: 'http://f/c.mp4' },
    ],
  })
  // The second call starts while the first is running and adds nothing: three files, not six. The
  // entry with a video gives both its picture and the video, and names lose their query.
  await Promise.all([saveMedia(theirs), saveMedia(theirs)])
  expect(saved.sort()).toEqual(['a.jpg', 'b.jpg', 'c.mp4'])
  expect(lastToast()).toBe('保存成功')

  found = false
  await saveMedia(theirs)
  await flushPromises()
  // Three files from before plus the two pictures; the missing video doesn't keep the others from
  // being saved.
  expect([saved.length, lastToast()]).toEqual([5, '部分素材保存失败'])

  // Type 1 takes the pictures of the goods, and these have none.
  await saveMedia(material({ showMaterialType: 1, shareProductDto: goods(1) }))
  expect(lastToast()).toBe('没有需要保存的素材')
})
