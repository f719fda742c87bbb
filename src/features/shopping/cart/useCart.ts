import { computed, reactive, ref, watch } from 'vue'
import { post, postJson } from '@/common/api/base'
import { isOn, sameCode, type Code, type Flag } from '@/common/codes'
import { cents, yuan } from '@/common/tools/money'
import { $nRouter } from '@/common/tools/router'
import { $toast } from '@/common/tools/toast'
import { isEmpty } from '@/common/tools/utils'
import type { SkuChoice } from '@/components/znb-sku/znb-sku.vue'
import { onOutdated } from '@/composables/onReturn'
import { useBusy } from '@/composables/useBusy'

export interface CartRow {
  number: string
  sellerProductNo: string
  sellerProductSkuNo: string
  sellerProductTitle: string
  sellerProductPicUrl?: string
  /** JSON text of the SKU's values, by catalogue or in their order. */
  sellerProductTitleSpecificationParam?: string
  /** 1 when it can't be bought now. */
  vaild?: Code
  quantity: Code
  stockAmount?: Code
  price?: Code
  /** After the coupon. */
  discountPrice?: Code
  couponAmount?: Code
  requireIntegral?: Flag
  integralAmount?: Code
  isChecked?: boolean
}

export interface CartShop {
  sellerShopName?: string
  shopAvatarUrl?: string
  goodsList: CartRow[]
}

const MOST = 50

export const canBuy = ({ vaild }: CartRow): boolean => !sameCode(vaild, 1)
export const canAdd = ({ quantity, stockAmount }: CartRow): boolean =>
  Number(quantity) < Math.min(MOST, Number(stockAmount ?? MOST))

const lastPrice = ({ discountPrice, price }: CartRow) => (isEmpty(discountPrice) ? price : discountPrice)

/** The customer's cart: `<CartFrame :cart="cart" />` draws it with its sums and buttons, and loads it. */
export function useCart() {
  const shops = ref<CartShop[]>([])
  const loaded = ref(false)
  const failed = ref(false)
  /** Everything can be ticked, to be removed; else only what can be bought. */
  const managing = ref(false)
  /** The number of the row that is being changed. */
  const changing = ref('')
  const { run } = useBusy()

  let turn = 0
  async function load(): Promise<void> {
    const mine = ++turn
    const answer = post<{ ldata: CartShop[] }>('/shoppingCar/list', {}, { changes: false })
    const { ldata } = await answer.catch((error) => {
      if (mine === turn) failed.value = true
      throw error
    })
    if (mine !== turn) return
    failed.value = false
    shops.value = (ldata ?? []).map((shop) => ({ ...shop, goodsList: shop.goodsList ?? [] }))
    loaded.value = true
    managing.value = false
  }

  // What is ticked stays.
  onOutdated(
    async () => {
      const numbers = ticked.value.map(({ number }) => number)
      const was = managing.value
      await load()
      managing.value = was
      tick(
        rows.value.filter(({ number }) => numbers.includes(number)),
        true,
      )
    },
    () => shops.value,
  )

  /* ---- ticks ---- */

  const rows = computed(() => shops.value.flatMap(({ goodsList }) => goodsList))
  const ticked = computed(() => rows.value.filter((row) => row.isChecked))

  const canTick = (row: CartRow): boolean => managing.value || canBuy(row)
  function tick(rows: CartRow[], on: boolean): void {
    for (const row of rows) row.isChecked = on && canTick(row)
  }
  function areTicked(rows: CartRow[]): boolean {
    const choice = rows.filter(canTick)
    return choice.length > 0 && choice.every((row) => row.isChecked)
  }
  const allTicked = computed({ get: () => areTicked(rows.value), set: (on) => tick(rows.value, on) })
  watch(managing, () => tick(ticked.value, true))

  /** Of what is ticked: pieces, what they cost and what the coupons take off. */
  const sums = computed(() => {
    const sum = (amountOf: (row: CartRow) => Code | null | undefined) =>
      ticked.value.reduce((total, row) => total + cents(amountOf(row)) * Number(row.quantity), 0)
    const points = sum((row) => (isOn(row.requireIntegral) ? row.integralAmount : 0)) / 100
    const money = sum((row) => row.price) ? `¥${yuan(sum(lastPrice))}` : ''
    const saved = sum((row) => row.couponAmount)
    return {
      count: ticked.value.reduce((total, row) => total + Number(row.quantity), 0),
      cost: [money, points && `${points}积分`].filter(Boolean).join(' + '),
      saved: saved ? `¥${yuan(saved)}` : '',
    }
  })

  /* ---- changes ---- */

  /** The row that a change has left; it may have become one with another row, or be gone. */
  function replace({ number, isChecked }: CartRow, changed?: CartRow): void {
    for (const shop of shops.value) {
      shop.goodsList = shop.goodsList.flatMap((row) => {
        if (row.number === number) return changed ? { ...changed, isChecked } : []
        return row.number === changed?.number ? [] : row
      })
    }
  }

  async function edit(row: CartRow, skuNo: string, quantity: number, direction: 1 | -1): Promise<void> {
    changing.value = row.number
    try {
      const { mdata } = await post<{ mdata: { shoppingCar: CartShop | 'delete' } }>('/shoppingCar/edit', {
        shoppingCarNo: row.number,
        skuNo,
        quantity,
        direction,
      })
      if (!mdata?.shoppingCar) return await load()
      replace(row, mdata.shoppingCar === 'delete' ? undefined : mdata.shoppingCar.goodsList[0])
    } finally {
      changing.value = ''
      change = undefined
    }
  }

  let change: Promise<void> | undefined
  const begin = (...what: Parameters<typeof edit>) => run(() => (change = edit(...what)))
  /** What is done with the whole cart waits for the change that is under way. */
  const afterwards = (action: () => Promise<void>) => async (): Promise<void> => {
    await change
    await run(action)
  }

  /** One more or one less, as far as it goes. */
  async function step(row: CartRow, direction: 1 | -1): Promise<void> {
    const possible = direction > 0 ? canAdd(row) : Number(row.quantity) > 1
    if (possible && canBuy(row)) await begin(row, row.sellerProductSkuNo, 1, direction)
  }

  async function changeSku(row: CartRow, { skuNo, amount }: SkuChoice): Promise<void> {
    const more = amount - Number(row.quantity)
    const direction = more > 0 ? 1 : -1
    if (skuNo !== row.sellerProductSkuNo) await begin(row, skuNo, amount, direction)
    else if (more) await begin(row, skuNo, Math.abs(more), direction)
  }

  const remove = afterwards(async () => {
    const numbers = ticked.value.map(({ number }) => number)
    if (!numbers.length) return $toast('请选择商品')
    if (!(await $toast.ask(`确定删除选中的${numbers.length}种商品吗？`))) return
    await postJson('/shoppingCar/batchUpdate', { numbers })
    await load()
  })

  const order = afterwards(async () => {
    const goodsList = ticked.value.map(({ sellerProductSkuNo, quantity }) => ({
      sellerProductSkuNo,
      quantity,
    }))
    if (!goodsList.length) return $toast('请选择商品')
    await $nRouter.push('/packageCustomer1/buy/index', { goodsList, isCart: 1 })
  })

  return reactive({
    shops,
    loaded,
    failed,
    managing,
    changing,
    allTicked,
    sums,
    load,
    canTick,
    tick,
    areTicked,
    step,
    changeSku,
    remove,
    order,
  })
}

export type Cart = ReturnType<typeof useCart>
