import { flushPromises, mount } from '@vue/test-utils'
import { beforeEach, expect, it, vi } from 'vitest'
import { $toast } from '@/common/tools/toast'
import { tap } from '@/components/testing'
import { usePick } from '@/composables/pick'
import GoodsPage from '@/pages/packageManager1/goods/index.vue'
import RecycleBin from '@/pages/packageManager1/goods/goods-recycle-bin.vue'
import { topPage } from '@/platform/pages'
import { PAGE } from '@/platform/usePage'
import { standOn, startTestApp } from '@/testing'

beforeEach(() => void vi.clearAllMocks())

const rows = ['1', '2', '3'].map((number) => ({ number, title: `茶${number}`, price: '20' }))
const replies = {
  '/sellerEntity/getSellerProductList': { ldata: rows },
  '/sellerProduct/batchDeleteOrRestore': {},
}

async function open(page: object, url: string) {
  const calls = startTestApp(replies)
  standOn(url)
  const wrapper = mount(page)
  await flushPromises()
  return {
    wrapper,
    sent: (path: string) => calls.filter((call) => call.path === path).map(({ data }) => data),
  }
}

it.each([
  [GoodsPage, '删除', '请选择需要删除的商品', { deleteFlag: 1 }, { productType: '0', categoryNo: '' }],
  [RecycleBin, '恢复', '请选择需要恢复的商品', { deleteFlag: 0 }, { productType: '1', categoryNo: '' }],
])(
  'does to several goods what it does to one, but never to none',
  async (page, action, none, sent, asked) => {
    const { wrapper, sent: calls } = await open(page, '/packageManager1/goods/index')
    expect(calls('/sellerEntity/getSellerProductList')[0]).toMatchObject(asked)
    await tap(wrapper, '批量')
    await tap(wrapper, action)
    expect($toast).toHaveBeenLastCalledWith(none)
    for (const card of wrapper.findAll('article').slice(1)) await card.trigger('click')
    await tap(wrapper, action)
    await flushPromises()
    expect(calls('/sellerProduct/batchDeleteOrRestore')).toMatchObject([
      { ...sent, productNoList: ['2', '3'] },
    ])
  },
)

it('hands back goods with the SKU that was chosen before, unless another is chosen', async () => {
  startTestApp(replies)
  const opener = standOn('/editor')
  const taken = vi.fn()
  const setup = () => {
    const pick = usePick('goods', taken)
    void pick('/packageManager1/goods/index', {
      goodsType: 2,
      showSpec: { executionType: 2, sellerProductNo: '2', spec: ['红'], skuNo: '21', price: '9' },
    })
    return () => null
  }
  mount({ setup }, { global: { provide: { [PAGE as symbol]: opener } } })
  await flushPromises()
  const wrapper = mount(GoodsPage, { global: { provide: { [PAGE as symbol]: topPage() } } })
  await flushPromises()
  expect(wrapper.text()).toContain('红')
  await tap(wrapper, '添加')
  await vi.waitFor(() =>
    expect(taken.mock.calls[0]?.[0]).toMatchObject({
      number: '2',
      skuNo: '21',
      attributeList: ['红'],
      price: '9',
    }),
  )
})

it('leaves the goods that were chosen before as they are, though their row has not come', async () => {
  startTestApp(replies)
  standOn('editor')
  const showSpec = encodeURIComponent(JSON.stringify({ sellerProductNo: '99' }))
  standOn(`/packageManager1/goods/index?goodsType=2&showSpec=${showSpec}`)
  const page = mount(GoodsPage)
  await flushPromises()
  await tap(page, '添加')
  await vi.waitFor(() => expect(topPage()!.route).toBe('editor'))
  expect($toast).not.toHaveBeenCalled()
})
