import { postJson } from '@/common/api/base'
import type { Code, Flag } from '@/common/codes'
import type { NamedEntity } from '@/common/tools/entityText'
import type { OperateEntity } from '@/store/entities'

/** A category of the storefront, as its editors have it. What it holds is each editor's own. */
export interface ShopCategory {
  number: string
  name: string
  sort: Code
  showFlag: Code
  /** The owner's default category stays where it is. */
  defaultFlag?: Flag
  /** Of the first and the second level; either may be empty. */
  parentNoList: string[]
  /** Empty once the icon has been taken away: left out, it would stay. */
  iconUrl?: string
  iconMaterialFileNo?: string
  /** The owner. */
  entityInfo?: NamedEntity
}

export const newShopCategory = (): ShopCategory => ({
  number: '',
  name: '',
  sort: '',
  showFlag: '1',
  parentNoList: [],
})

/** `content` is what the category holds: its `relationList`, and what goes with it. */
export function saveShopCategory(
  category: Partial<ShopCategory>,
  acting: OperateEntity,
  content: object,
): Promise<unknown> {
  const { number, name, sort, showFlag, parentNoList, iconUrl, iconMaterialFileNo, entityInfo } = category
  return postJson('/category/save', {
    number,
    name,
    sort,
    showFlag,
    parentNo: parentNoList?.filter(Boolean).at(-1) ?? '',
    ...acting,
    ownerEntityType: entityInfo?.entityType,
    ownerEntityNo: entityInfo?.entityNo,
    iconUrl,
    iconMaterialFileNo,
    ...content,
  })
}
