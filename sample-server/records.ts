import { Chats } from './chats'
import { Collection, type Row } from './collection'
import * as data from './data/catalogue'
import { Entities } from './entities'
import { Goods } from './goods'
import { People } from './people'

/** What more than one feature knows. A record is in one place only: changed here, it is changed everywhere. */
export function createRecords() {
  const people = new People()
  const sellers = new Collection('商家', data.sellers)
  const apps = new Collection('应用', data.apps)
  const shops = new Collection('店铺', data.shops)
  const businesses = new Collection('业务方', data.businesses)
  const entities = new Entities(people, { 1: businesses, 3: sellers, 8: apps, 6: shops })

  /** Records that belong to somebody: their `ownerNo` says to whom, and nobody else sees them. */
  const owned = <R extends Row>(name: string, rows: R[]) => new Collection<R>(name, rows, entities)

  return {
    people,
    entities,
    owned,
    sellers,
    apps,
    shops,
    businesses,
    goods: new Goods(),
    categories: new Collection('类目', data.categories),
    articles: new Collection('文章', data.articles),
    chats: new Chats(),
    addresses: owned('地址', data.addresses),
  }
}

export type Records = ReturnType<typeof createRecords>
