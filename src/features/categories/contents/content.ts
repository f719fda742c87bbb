/*
 * Turns the relations that the server keeps for a category into a `Content` to edit, and a
 * `Content` back into the flat list that is saved. `readContent` starts from `noContent`, so that
 * what is absent comes out empty, and lets material win over goods; `relationList` then writes one
 * or the other, by `kind`. Both walk `outsidePlatforms`, so its order decides which material is
 * taken and in what order outside goods are saved.
 */
import { rowOf, type Code, type CodeRow } from '@/common/codes'
import { readGoodsRelations, type GoodsRelation, type RelatedGoods } from '@/features/goods/goodsRelations'

/** Where goods come from; `key` names it in the details of a category. */
export const platforms: (CodeRow & { key: string })[] = [
  { value: '8', label: '平台内', key: 'znb' },
  { value: '0', label: '淘宝', key: 'taobao' },
  { value: '2', label: '京东', key: 'jingdong' },
  { value: '3', label: '拼多多', key: 'pinduoduo' },
]
export const OWN = '8'
export const outsidePlatforms = platforms.filter(({ value }) => value !== OWN)

export const contentKinds: CodeRow[] = [
  { value: '0', label: '选择商品' },
  { value: '1', label: '选择外部物料' },
]
export const MATERIAL = '1'

/** What a category shows: goods, or what a platform makes of some parameters. */
export interface Content {
  kind: string
  platform: string
  goods: GoodsRelation[]
  /** Numbers, by platform. */
  outsideGoods: Record<string, string[]>
  /** JSON. */
  material: string
}

export const noContent = (): Content => ({
  kind: '0',
  platform: OWN,
  goods: [],
  outsideGoods: {},
  material: '',
})

export interface RelationsMap {
  productRelation?: Record<string, RelatedGoods & { allianceProduct?: Code[] }>
  externalMaterialRelation?: Record<string, { externalMaterial?: string[] }>
}

export function readContent({
  productRelation = {},
  externalMaterialRelation = {},
}: RelationsMap = {}): Content {
  const content = noContent()
  content.goods = readGoodsRelations(productRelation.znb)
  // Each outside platform gets a list, if only an empty one, and its numbers become strings: 71 is
  // kept as '71'.
  for (const { value, key } of outsidePlatforms)
    content.outsideGoods[value] = (productRelation[key]?.allianceProduct ?? []).map(String)
  // The first platform in table order with a non-empty list wins: with material for both taobao
  // and jingdong, `platform` becomes '0'. Of its list only the first entry is kept.
  const source = outsidePlatforms.find(({ key }) => externalMaterialRelation[key]?.externalMaterial?.length)
  if (!source) return content
  const [material = ''] = externalMaterialRelation[source.key]!.externalMaterial!
  return { ...content, kind: MATERIAL, platform: source.value, material }
}

export function relationList({ kind, platform, goods, outsideGoods, material }: Content): object[] {
  // One row, even when `material` is empty; goods that are still in the content are left out.
  if (kind === MATERIAL)
    return [{ type: kind, allianceType: platform, relatedType: '4', relatedNo: '', extraConfig: material }]
  return [
    ...goods.map((relation) => ({ type: kind, allianceType: OWN, ...relation })),
    ...outsidePlatforms.flatMap(({ value }) =>
      (outsideGoods[value] ?? []).map((relatedNo) => ({
        type: kind,
        allianceType: value,
        relatedType: '3',
        relatedNo,
      })),
    ),
  ]
}

/**
 * Any JSON value passes, `1` and `null` too; an empty text does not.
 */
export function isJson(text: string): boolean {
  try {
    JSON.parse(text)
    return true
  } catch {
    return false
  }
}

export const platformName = (code: unknown): string | undefined => rowOf(platforms, code)?.label
