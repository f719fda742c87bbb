import { getRows } from '@/common/api/base'
import type { NamedEntity } from '@/common/tools/entityText'
import type { Operator } from '@/store/acting'

export interface Named {
  number: string
  name: string
}
export type Tag = Named

export interface TagCategory extends Named {
  /** Smaller numbers stand higher. */
  sort?: string | number
  children?: TagCategory[]
  /** Only where tags were asked for. */
  labelList?: Tag[]
}

/** The tag categories of one owner. */
export interface TagLibrary {
  entity?: NamedEntity
  treeList?: TagCategory[]
}

export const named = ({ number, name }: Named): Named => ({ number, name })

export const LIBRARIES = '/label/category/list'

/** What an owner has. */
export async function getLibrary(
  { entityType, entityNo }: NamedEntity,
  includeLabel: boolean,
  { asRole }: Operator,
): Promise<TagLibrary> {
  const asked = { ...asRole(), entityType, entityNo, includeLabel }
  const [library] = await getRows<TagLibrary>(LIBRARIES, asked)
  return library ?? {}
}

/** All tags that the user may give, in their categories. */
export async function getTagTree({ asRole }: Operator): Promise<TagCategory[]> {
  const everything = { pageNo: '', pageSize: '', entityType: '', entityNo: '', includeLabel: true }
  const libraries = await getRows<TagLibrary>(LIBRARIES, { ...asRole(), ...everything })
  return libraries.flatMap(({ treeList = [] }) => treeList)
}

/** The categories without one of them and what is below it. */
export const without = (number: string, categories: TagCategory[]): TagCategory[] =>
  categories
    .filter((category) => category.number !== number)
    .map((category) => ({ ...category, children: without(number, category.children ?? []) }))

/** What an entity is tagged with. */
export interface TaggedEntity {
  entity?: NamedEntity
  labelList?: Tag[]
}
