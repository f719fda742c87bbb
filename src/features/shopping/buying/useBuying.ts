import { computed, onUnmounted, ref, type Ref } from 'vue'
import { askJson, postJson } from '@/common/api/base'
import { isOn, isOneOf, sameCode, type Code, type Flag } from '@/common/codes'
import { latestOnly } from '@/common/tools/latest'
import { cents, yuan } from '@/common/tools/money'
import { isEmpty } from '@/common/tools/utils'
import type { Checks } from '@/composables/checks'
import { useKept } from '@/composables/useKept'
import type { Address } from '../addresses/address'
import type { Pickup } from './pickup'

export interface Cost {
  costType: Code
  amount: Code
}

/** One SKU that is being bought. */
export interface Line {
  number?: string
  sellerProductSkuNo: string
  title?: string
  mainImage?: string
  specParam?: string[]
  price?: Code
  couponAmount?: Code
  requireIntegral?: Flag
  integralAmount?: Code
  quantity: number
  stock?: Code
  deliveryTypeList?: Code[]
  deliveryType?: Code
  selfPickAddress?: Pickup
  requiredFreightCostList: Cost[]
  optionalFreightCostList: Cost[]
  /** Services that the buyer has ticked. */
  freightCostTypes: Code[]
}

export interface ShopOrder {
  shopNo?: string
  shopName?: string
  shopIcon?: string
  sellerEntityNo?: string
  goodsList: Line[]
  remark: string
}

export interface Wanted {
  sellerProductSkuNo: string
  quantity: number
}

export const BY_SHOP = '0'
export const PICKED_UP = '2'

export const costNames = { 0: '贷款费', 1: '采购费', 2: '运输费', 3: '配送费', 4: '送货上楼', 5: '安装' }

const PAUSE = 800

export const chosenCosts = ({ optionalFreightCostList, freightCostTypes }: Line): Cost[] =>
  optionalFreightCostList.filter(({ costType }) => isOneOf(costType, freightCostTypes))

/** The server says that there is none left. */
export const isSoldOut = ({ stock }: Line): boolean => !isEmpty(stock) && Number(stock) === 0

/** It costs neither money nor points: the price is a matter of talks. */
const isNegotiable = ({ price, requireIntegral, integralAmount }: Line): boolean =>
  !Number(price) && !(isOn(requireIntegral) && Number(integralAmount))

export const freightOf = (line: Line): number =>
  [...line.requiredFreightCostList, ...chosenCosts(line)].reduce((sum, { amount }) => sum + cents(amount), 0)

/**
 * An order before it is made: the server settles what is bought, by shop, and the buyer says how and where to. What
 * they have chosen outlives a new settlement, and a reload; what it costs is asked for again.
 */
export function useBuying(wanted: Wanted[]) {
  const kept = useKept<{ shops: ShopOrder[]; receiver?: Address }>('buying', () => ({
    shops: shops.value,
    receiver: receiver.value,
  }))
  const shops: Ref<ShopOrder[]> = ref(kept?.shops ?? [])
  /** Who gets it, or picks it up. */
  const receiver: Ref<Address | undefined> = ref(kept?.receiver)
  const loaded = ref(false)
  /** Whether the server has settled just what is chosen. Nothing is ordered before. */
  const settled = ref(false)

  const wished = computed(() => shops.value.flatMap(({ goodsList }) => goodsList))
  /** What of it can be bought. */
  const lines = computed(() => wished.value.filter((line) => !isSoldOut(line)))
  const isBy = (type: string): boolean => lines.value.some(({ deliveryType }) => sameCode(deliveryType, type))

  /* ---- the server settles ---- */

  const asked = ({ sellerProductSkuNo, quantity, deliveryType, selfPickAddress }: Line) => ({
    sellerProductSkuNo,
    quantity,
    deliveryType,
    selfPickAddress: selfPickAddress?.addressNo ?? '',
  })

  function readLine(line: Partial<Line> & Wanted): Line {
    const before = wished.value.find(
      ({ sellerProductSkuNo }) => sellerProductSkuNo === line.sellerProductSkuNo,
    )
    const optionalFreightCostList = line.optionalFreightCostList ?? []
    const { selfPickAddress: pickup } = line
    const isKnown = !pickup?.addressNo || sameCode(pickup.addressNo, before?.selfPickAddress?.addressNo)
    const isOffered = (type: Code) => optionalFreightCostList.some(({ costType }) => sameCode(costType, type))
    return {
      ...line,
      quantity: Number(line.quantity) || 1,
      requiredFreightCostList: line.requiredFreightCostList ?? [],
      optionalFreightCostList,
      freightCostTypes: before?.freightCostTypes.filter(isOffered) ?? [],
      selfPickAddress: isKnown ? before?.selfPickAddress : pickup,
    }
  }

  const latest = latestOnly()
  let timer: ReturnType<typeof setTimeout> | undefined

  /** `addressNo` settles for another address than the receiver's. */
  async function settle(addressNo?: string): Promise<void> {
    clearTimeout(timer)
    settled.value = false
    type Answer = {
      mdata: { selectedAddress?: Address }
      ldata: (Partial<ShopOrder> & { goodsList?: Line[] })[]
    }
    const { mdata, ldata = [] } = await latest(
      askJson<Answer>('/goodsTradeOrder/settlement', {
        goodsInfoList: wished.value.length
          ? wished.value.map(asked)
          : wanted.map(({ sellerProductSkuNo, quantity }) => ({ sellerProductSkuNo, quantity })),
        addressNo: addressNo || receiver.value?.number || '',
      }),
    )
    const remarks = new Map(shops.value.map(({ shopNo, remark }) => [shopNo, remark]))
    shops.value = ldata.map((shop) => ({
      ...shop,
      goodsList: (shop.goodsList ?? []).map(readLine),
      remark: remarks.get(shop.shopNo) ?? '',
    }))
    if (!addressNo && mdata?.selectedAddress) receiver.value = mdata.selectedAddress
    // There is less left than was settled: then that is bought.
    const short = lines.value.filter(({ quantity, stock }) => Number(stock) && quantity > Number(stock))
    for (const line of short) line.quantity = Number(line.stock)
    if (short.length) return settle(addressNo)
    loaded.value = settled.value = true
  }

  /** What a line costs depends on how much of it is bought, and on how it gets there. */
  function change(line: Line, what: Partial<Pick<Line, 'quantity' | 'deliveryType'>>): void {
    Object.assign(line, what)
    settled.value = false
    clearTimeout(timer)
    timer = setTimeout(() => void settle(), PAUSE)
    void latest(new Promise(() => {})) // an answer that is under way would undo it
  }
  onUnmounted(() => clearTimeout(timer))

  /* ---- what it comes to ---- */

  const totals = computed(() => {
    const sum = (amountOf: (line: Line) => number) =>
      lines.value.reduce((total, line) => total + amountOf(line), 0)
    const total = sum(({ price, quantity }) => cents(price) * quantity)
    const discount = sum(({ couponAmount }) => cents(couponAmount))
    return {
      quantity: sum(({ quantity }) => quantity),
      discount: yuan(discount),
      money: total - discount + sum(freightOf),
      points: sum(({ integralAmount, quantity }) => (Number(integralAmount) || 0) * quantity),
    }
  })

  const checks = (): Checks => [
    [!lines.value.length, '商品已售罄'],
    [lines.value.some(isNegotiable), '“价格详谈”商品暂不支持下单，如有需要请联系客服'],
    [isBy(BY_SHOP) && !receiver.value?.number, '请选择收货人信息'],
    [isBy(PICKED_UP) && !receiver.value?.number, '请选择提货人信息'],
    [
      lines.value.some(
        ({ deliveryType, selfPickAddress }) =>
          sameCode(deliveryType, PICKED_UP) && !selfPickAddress?.addressNo,
      ),
      '请选择自提点',
    ],
  ]

  /** Resolves with the number of the new order. */
  async function create(isCart: string | undefined): Promise<string | undefined> {
    const { mdata } = await postJson<{ mdata: { data: string } }>('/goodsTradeOrder/create', {
      isCart,
      goodsInfoList: lines.value.map((line) => ({
        ...asked(line),
        freightCostTypes: [
          ...line.freightCostTypes,
          ...line.requiredFreightCostList.map(({ costType }) => costType),
        ],
      })),
      sellerInfoList: shops.value
        .filter(({ goodsList }) => !goodsList.every(isSoldOut))
        .map(({ shopNo, sellerEntityNo, remark }) => ({ shopNo, sellerEntityNo, remark })),
      addressNo: receiver.value?.number ?? '',
    })
    return mdata?.data
  }

  return { shops, receiver, loaded, settled, isBy, settle, change, totals, checks, create }
}
