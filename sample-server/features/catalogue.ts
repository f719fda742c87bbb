import type { SampleFeature } from '..'
import { page, type Call } from '../api'
import { treeOf } from '../collection'
import type { Article, Category, Relation } from '../data/catalogue'
import type { Good } from '../goods'
import type { Person } from '../people'
import { characterOf, isSought } from '../profile'
import { daysAgo } from '../time'
import { allianceGoods } from './alliance'
import { APP_NO } from './app'
import { inOrder } from './categories'

/** A category with so many goods that lists show how they cope. */
const MANY = 'many'

/** Goods as the lists of the app know them. */
const entryOf = (good: Good) => ({
  type: '0',
  allianceType: '8',
  number: good.number,
  productNo: good.number,
  title: good.title,
  subTitle: good.subtitle,
  mainImageUrl: good.pictures[0],
  originalPrice: good.price,
  discountPrice: good.discountPrice ?? good.price,
  couponAmount: good.discountPrice ? (Number(good.price) - Number(good.discountPrice)).toFixed(2) : '',
  monthlySales: good.sales,
  monthlySaleShowFlag: 1,
})

const storyOf = (article: Article) => ({
  type: '1',
  number: article.number,
  title: article.title,
  subTitle: article.subTitle,
  mainImageUrl: article.mainImgUrl,
  monthlySales: article.views,
})

/** 0 as they stand, 1 by sales, 2 by price, 3 the newest. */
function sorted<Goods extends Pick<Good, 'number' | 'sales' | 'price' | 'discountPrice'>>(
  found: Goods[],
  strategy: string,
  direction: string,
): Goods[] {
  const turn = direction === '1' ? -1 : 1
  const shown = ({ price, discountPrice = price }: Goods) => Number(discountPrice)
  const order: Record<string, (one: Goods, other: Goods) => number> = {
    1: (one, other) => other.sales - one.sales,
    2: (one, other) => turn * (shown(one) - shown(other)),
    3: (one, other) => other.number.localeCompare(one.number),
  }
  return order[strategy] ? [...found].sort(order[strategy]) : found
}

const says = (keyword: string) => (good: Good) => `${good.title}${good.subtitle}`.includes(keyword)

const node = ({ number, name, picture: iconUrl }: Category) => ({ number, name, iconUrl })

/** What the shop sells, as customers find it. */
export default {
  serve(
    api,
    { people, goods, shops, categories, shopCategories, contentCategories, articles, posts, trade },
  ) {
    const shownTo = (person?: Person) => (good: Good) => ({
      ...entryOf(good),
      // There may be thousands, of which a page is told.
      get incomeAmount() {
        return trade.shareOf(good, person)
      },
    })

    function childrenOf(parentNo: string, owner = '') {
      const shown = shopCategories.rows.filter(
        ({ ownerNo, showFlag }) => ownerNo === (owner || APP_NO) && showFlag !== '0',
      )
      return treeOf(inOrder(shown), 'childCategoryList', node, parentNo)
    }

    /** A person of the club, with what they have posted last. */
    const guestOf = (person: Person) => ({
      type: '2',
      customerNo: person.customerNo,
      nickName: person.nickname,
      avatarUrl: person.avatarUrl,
      timeOnline: person.lastActiveTime >= daysAgo(1, '00:00') ? '在线' : '',
      isAcceptOrders: person.serviceStatus === '1' ? 1 : 0,
      dynamicPictureUrlList: posts.picturesOf(person.customerNo).slice(0, 3),
      ...characterOf(person),
      position: person.city,
      // Of those who live elsewhere, their city says enough.
      distance: person.city === '杭州' && (1.2 + (Number(person.customerNo) % 100) * 0.7).toFixed(1),
    })

    const holds = {
      goods: ({ relatedType, relatedNo }: Relation, { number, category }: Good) =>
        (relatedType === '0' && categories.isIn(category, relatedNo)) ||
        (relatedType === '1' && number === relatedNo) ||
        ['2', '5'].includes(relatedType),
      article: ({ relatedType, relatedNo }: Relation, { number, categoryNo }: Article) =>
        (relatedType === '6' && contentCategories.isIn(categoryNo, relatedNo)) ||
        (relatedType === '7' && number === relatedNo),
    }
    const relationsIn = (categoryNo: string) =>
      shopCategories.rows
        .filter(({ number, showFlag }) => showFlag !== '0' && shopCategories.isIn(number, categoryNo))
        .flatMap(({ relations }) => relations)

    /** What shops have in their categories is their own; the number of a shop stands for all that it sells. */
    function goodsIn(categoryNo: string): Good[] {
      const { rows } = goods
      if (categoryNo === MANY) return Array.from({ length: 2000 }, (_, index) => rows[index % rows.length]!)
      const shop = shops.find(shopCategories.find(categoryNo)?.ownerNo ?? categoryNo)
      const sold = shop ? rows.filter(({ ownerNo }) => ownerNo === shop.number) : rows
      if (['', shop?.number].includes(categoryNo)) return sold
      const relations = relationsIn(categoryNo)
      return sold.filter((good) => relations.some((relation) => holds.goods(relation, good)))
    }
    function articlesIn(categoryNo: string): Article[] {
      const relations = relationsIn(categoryNo)
      return articles.rows.filter((article) => relations.some((relation) => holds.article(relation, article)))
    }

    /** Goods of an outside platform; a copied link names them, too. */
    function outside(text: Call['text']): object[] {
      const word = text('keyword')
      const found = allianceGoods
        .filter(({ allianceType }) => ['10000', String(allianceType)].includes(text('allianceType')))
        .filter(({ title, itemId }) => title.includes(word) || word.includes(itemId))
        .map((item) => ({
          ...item,
          number: item.itemId,
          sales: item.monthlySales,
          price: item.originalPrice,
        }))
      return sorted(found, text('sortStrategy'), text('sortType'))
    }

    function search(call: Call): object[] {
      const { text } = call
      // Only walls of posts are searched without a word.
      if ('displayMode' in call.sent && !('keyword' in call.sent)) return posts.wall(call)
      if (['0', '2', '3', '10000'].includes(text('allianceType'))) return outside(text)
      const shows = (kind: string) => (text('filterTypes') || '0,1').split(',').includes(kind)
      const found = goodsIn(text('categoryNo')).filter(says(text('keyword')))
      const members = people.rows.filter(
        (person) => person.customerInfo && person !== people.of(call) && isSought(person, call),
      )
      return [
        ...(shows('0')
          ? sorted(found, text('sortStrategy'), text('sortType')).map(shownTo(people.of(call)))
          : []),
        ...(shows('1') ? articlesIn(text('categoryNo')).map(storyOf) : []),
        ...(shows('2') ? members.map(guestOf) : []),
      ]
    }

    api.get('/product/portal/search', ['pageNo', 'pageSize'], (call) => ({
      ldata: page(call, search(call)),
      mdata: {},
    }))
    api.get('/product/portal/guessYouLike', ['allianceType', 'pageNo', 'pageSize'], (call) => ({
      ldata: page(call, search(call)),
    }))
    api.get('/category/portal/listChildren', [], ({ text }) => {
      const asked = shopCategories.find(text('categoryNo'))
      const owner = text('categoryEntityNo')
      const children = childrenOf(asked?.number ?? '', asked?.ownerNo ?? owner)
      const parent = asked ?? (owner ? { number: owner, name: '全部商品', picture: '' } : undefined)
      return {
        ldata: asked || !text('categoryNo') ? children : [],
        mdata: { parent: parent && { ...node(parent), childCategoryList: children } },
      }
    })
    api.get('/product/getCategory', [], () => ({ ldata: childrenOf(''), mdata: {} }))

    api.get('/product/searchSellerShopProduct', ['pageNo', 'pageSize', 'showStyle'], (call) => {
      const rows = goods.rows.filter(says(call.text('keyword'))).flatMap((good) =>
        (call.text('showStyle') === '1' ? good.skus : good.skus.slice(0, 1)).map((sku) => ({
          number: good.number,
          sellerProductNo: good.number,
          skuNo: sku.number,
          title: [good.title, ...(call.text('showStyle') === '1' ? sku.values : [])].join(' '),
          imageUrl: sku.picture || good.pictures[0],
          price: sku.discountPrice ?? sku.price,
          sales: good.sales,
          requireIntegral: good.points ? 1 : 0,
          integralAmount: good.points ? String(good.points) : '',
          showIncomeAmount: 1,
          get incomeAmount() {
            return trade.shareOf(good, people.of(call), sku)
          },
        })),
      )
      return { ldata: page(call, sorted(rows, call.text('sortType'), call.text('direction'))) }
    })
  },
  examples: {
    'packageCustomer1/category/index': { categoryNo: '310300' },
    'packageCustomer1/home/appoint-category': { categoryNo: '310100' },
    'packageCustomer1/search/index': { searchValue: '' },
  },
} satisfies SampleFeature
