/*
 * Turns goods into the form that the seller's editor shows, and what the editor sends back into
 * goods. Saving keeps the request as the record of the good, and each SKU as sent as its own
 * record, so fields that aren't modelled here come back on the next load. Price, stock, pictures
 * and looks are derived from the request, with SKUs matched to the known ones by number. In the
 * list of details the first entry describes the good, and later ones describe single SKUs.
 */
import type { SampleFeature } from '..'
import { operator, Refusal, type Call } from '../api'
import type { Good, Look, Sku } from '../data/goods'
import { picture } from '../pictures'
import { now } from '../time'
import { choicesOf } from './shopping'

interface Picture {
  url: string
}
/**
 * In a later entry detailSkuDtoList names the SKUs it describes, by their skuStr.
 */
interface Detail {
  title: string
  carouselFigureInfoList: Picture[]
  detailPicInfoList: Picture[]
  paramInfo: { key: string; value: string }[]
  detailSkuDtoList?: { skuStr: string }[]
}
interface SkuSent {
  /** Of a SKU that is already there. */
  skuNoStr?: string
  skuStr: string
  specificationParam: { key: string; value: string }[]
  priceStr: string
  stockAmountStr: string
  weightStr?: string
  volumeStr?: string
  openTypeStr: string
  previewPicInfo?: Picture | ''
}

/** Goods with so many SKUs that their editor shows how it copes. */
const MANY = 'many'
/**
 * Twenty colours by ten sizes make 200 SKUs, each a copy of the sample's first, which must exist.
 * They are numbered by position: '10' is the second colour in the first size, 150.
 */
function withMany(good: Good): Good {
  const colors = Array.from({ length: 20 }, (_, index) => `${index + 1}号色`)
  const sizes = Array.from({ length: 10 }, (_, index) => `${150 + index * 5}码`)
  const values = colors.flatMap((color) => sizes.map((size) => [color, size]))
  const specifications = [
    { name: '颜色', values: colors },
    { name: '尺码', values: sizes },
  ]
  return {
    ...good,
    specifications,
    skus: values.map((values, index) => ({ ...good.skus[0]!, number: `${index}`, values })),
  }
}

const NO_PICTURE = picture('goods/gift-wrap.svg')

const lookOf = ({ title, carouselFigureInfoList, detailPicInfoList, paramInfo }: Detail): Look => ({
  title,
  pictures: carouselFigureInfoList.map(({ url }) => url),
  details: detailPicInfoList.map(({ url }) => url),
  facts: Object.fromEntries(paramInfo.map(({ key, value }) => [key, value])),
})

const pictured = (urls: string[]) => urls.map((url) => ({ url }))
/**
 * The reverse of lookOf. Goods without details of their own show their pictures after the first
 * instead.
 */
const firstDetail = (good: Good) => ({
  title: good.title,
  carouselFigureInfoList: pictured(good.pictures),
  detailPicInfoList: pictured(good.details ?? good.pictures.slice(1)),
  paramInfo: Object.entries(good.facts).map(([key, value]) => ({ key, value })),
})

/** What sellers make of their goods: at once what customers see and buy. */
export default {
  serve(api, { goods, categories, entities, shops }) {
    // The order of the spread matters: the stored picture is a fallback for what was sent, while
    // number, price and stock of the SKU override the record, which may be out of date.
    const skuOf = ({ specifications }: Good, sku: Sku) => ({
      previewPicInfo: { url: sku.picture },
      ...sku.record,
      skuNoStr: sku.number,
      specificationParam: specifications.map(({ name }, index) => ({ key: name, value: sku.values[index] })),
      priceStr: sku.price,
      stockAmountStr: String(sku.stock),
      openTypeStr: sku.openType ?? '0',
    })

    api.get('/sellerEntity/getSellerProduct', ['productNo'], (call) => {
      const good = call.text('productNo') === MANY ? withMany(goods.sample) : goods.own(call, 'productNo')
      // Where the record names no owner, or there is no record, the owner comes from the shop. It
      // is taken out of the record to be answered as ownerEntityInfo. Below, fields before the
      // record are defaults that it can override, and those after it win.
      const { ownerEntityNo = entities.find(good.ownerNo ?? '')?.ownerNo, ...record } = good.record ?? {}
      return {
        mdata: {
          sellerProductDetailList: [firstDetail(good)],
          deliveryType: '0',
          freightTemplateNo: '430001',
          ...record,
          createTime: good.createTime,
          updateTime: good.updateTime,
          specificationEnumList: good.specifications.map(({ name, values }) => ({
            key: name,
            valueList: values.map((value) => ({ value })),
          })),
          sellerProductSkuDtoList: good.skus.map((sku) => skuOf(good, sku)),
          categoryInfoDto: { categoryNo: good.category, categoryName: categories.find(good.category)?.name },
          ownerEntityInfo: entities.infoOf(String(ownerEntityNo)),
          shopInfo: entities.nameOf(good.ownerNo),
          entityInfoDto: entities.infoOf(entities.above(good.ownerNo, '3')?.number ?? ''),
        },
      }
    })

    /** What a coupon makes of a price, as long as that is less. */
    const stillBelow = (price: string, discounted?: string) =>
      Number(discounted) < Number(price) ? discounted : undefined
    // The caller has to check that there is a first detail, as the list is taken for granted here.
    // One bad stock refuses the whole request before anything is stored.
    function skusOf({ json }: Call, number: string, known: Sku[]): Sku[] {
      const details = json<Detail[]>('sellerProductDetailList')!.slice(1)
      return (json<SkuSent[]>('sellerProductSkuDtoList') ?? []).map((sent, index) => {
        if (!/^\d+$/.test(sent.stockAmountStr)) throw new Refusal('请输入库存')
        const look = details.find((detail) =>
          detail.detailSkuDtoList?.some(({ skuStr }) => skuStr === sent.skuStr),
        )
        const { skuNoStr, priceStr, stockAmountStr, openTypeStr, previewPicInfo } = sent
        // A known SKU keeps its number, and its discount if that is still below the new price. A
        // new one gets the good's number, the time and its index, which tells apart SKUs made in
        // the same millisecond.
        const before = known.find((sku) => sku.number === skuNoStr)
        return {
          number: before?.number ?? `${number}${Date.now()}${index}`,
          discountPrice: stillBelow(priceStr, before?.discountPrice),
          values: sent.specificationParam.map(({ value }) => value),
          picture: (previewPicInfo && previewPicInfo.url) || '',
          price: priceStr && Number(priceStr).toFixed(2),
          stock: Number(stockAmountStr),
          openType: openTypeStr,
          look: look && lookOf(look),
          record: sent,
        }
      })
    }

    const needed = ['executionType', 'ownerEntityNo', 'shopNo', 'deliveryType', ...operator]
    api.post('/sellerEntity/insertOrUpdateSellerProduct', needed, (call) => {
      const { text, json, sent } = call
      const [detail] = json<Detail[]>('sellerProductDetailList') ?? []
      if (!detail?.title) throw new Refusal('请输入商品标题')
      const known = text('executionType') === '2' ? goods.own(call, 'numberStr') : undefined
      const { title, pictures, details, facts } = lookOf(detail)
      const shown = pictures.length ? pictures : [NO_PICTURE]
      const shop = shops.own(call, 'shopNo')
      if (shop.deleted) throw new Refusal('店铺已删除，不能发布商品')
      const skus = skusOf(call, known?.number ?? '66', known?.skus ?? [])
      if (!skus.length) throw new Refusal('必须添加一个规格')
      // Compared as numbers, since as text 10.00 would come before 9.90. The check for an empty
      // list above makes sure of a first entry.
      const price = skus.map((sku) => sku.price).sort((one, other) => Number(one) - Number(other))[0]!
      // A known discount of 15.00 stays with a price of 20.00 but is dropped at 12.00. Without a
      // discount the comparison with NaN fails, which gives undefined as well.
      const good = {
        title,
        details,
        facts,
        pictures: shown,
        ownerNo: shop.number,
        category: text('categoryNoStr'),
        price,
        discountPrice: stillBelow(price, known?.discountPrice),
        stock: skus.reduce((sum, { stock }) => sum + stock, 0),
        specifications: (
          json<{ key: string; valueList: { value: string }[] }[]>('specificationEnumList') ?? []
        ).map(({ key, valueList }) => ({ name: key, values: valueList.map(({ value }) => value) })),
        skus: skus.map((sku) => ({ ...sku, picture: sku.picture || shown[0]! })),
        record: { ...sent },
      }
      // Changes the known good in place, so what isn't among the new fields, such as its sales,
      // stays.
      if (known) Object.assign(known, good, { updateTime: now() })
      else goods.add({ subtitle: '', sales: 0, unit: '件', story: [], ...good })
    })

    api.get('/sellerEntity/getSellerProductSukList', ['sellerProductNo'], ({ text }) => ({
      mdata: choicesOf(goods.get(text('sellerProductNo'))),
    }))
  },
  examples: {
    'packageManager1/goods/publish': { handle: '2', numberStr: '668012024030101800' },
  },
} satisfies SampleFeature
