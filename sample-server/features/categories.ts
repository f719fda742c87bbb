import type { SampleFeature } from '..'
import { operator, owner, Refusal, type Call } from '../api'
import { treeOf, type Row } from '../collection'
import type { Relation, ShopCategory } from '../data/catalogue'
import { WORK_ORDERS } from '../data/workOrders'
import { SYSTEM } from '../entities'

const CONTENT = '1'
const ofApps = ''
/** The type of categories, by that of their owner. Estates have others, too, for their work orders. */
const kindOf: Record<string, string> = { 6: '2', 11: '4' }
const ESTATE = '11'

/** By their sort numbers, and the older ones first. */
export const inOrder = (categories: ShopCategory[]): ShopCategory[] =>
  [...categories].sort(
    (one, other) => Number(one.sort) - Number(other.sort) || Number(one.number) - Number(other.number),
  )

const platformKeys: Record<string, string> = { 0: 'taobao', 2: 'jingdong', 3: 'pinduoduo' }

/** The categories that managers file contents under, and those that the storefront shows. */
export default {
  serve(api, { contentCategories, shopCategories, goods, articles, entities }) {
    function categoriesFor({ text }: Call) {
      const isOfEstate = text('operatedEntityType') === ESTATE
      const type = text('type') || kindOf[text('entityType')] || (isOfEstate ? WORK_ORDERS : ofApps)
      if (type === CONTENT) return contentCategories.rows
      return inOrder(shopCategories.rows).filter((category) => category.type === type)
    }

    /* One entry for each owner; "entityNo" is the only one that is asked for. */
    api.get('/category/list', [...operator, 'pageNo', 'pageSize'], (call) => {
      const { text } = call
      const categories = categoriesFor(call)
      const sought = text('searchContent')
      const theirs = entities.of(call)
      /* Contents are filed under what the app of their owner has. */
      const isOf = text('type') === CONTENT ? entities.areInLine : Object.is
      const isShown = (ownerNo: string) => ownerNo === SYSTEM || theirs.some((one) => isOf(one, ownerNo))
      const isSought = (ownerNo: string) =>
        ['', ownerNo].includes(text('entityNo')) &&
        (!sought ||
          (text('searchType') === '1'
            ? isOf(ownerNo, sought)
            : categories.some((category) => category.ownerNo === ownerNo && category.number === sought)))
      const owners = [...new Set(categories.map(({ ownerNo = '' }) => ownerNo))].filter(
        (number) => isShown(number) && isSought(number),
      )
      return {
        ldata:
          text('pageNo') === '1'
            ? owners.map((owner) => ({
                ...entities.infoOf(owner),
                tree: treeOf(
                  categories.filter(({ ownerNo }) => ownerNo === owner),
                  'children',
                ),
              }))
            : [],
      }
    })
    api.post('/category/delete', ['number', ...operator], (call) => {
      const number = call.text('number')
      const categories = shopCategories.find(number) ? shopCategories : contentCategories
      const category = categories.own(call)
      if (('rootFlag' in category && category.rootFlag) || category.defaultFlag)
        throw new Refusal('默认类目不能删除')
      if (articles.rows.some(({ categoryNo }) => categoryNo === number)) throw new Refusal('类目下还有内容')
      categories.drop(number)
    })

    /* ---- of contents ---- */

    api.get(
      '/category/background/detail',
      ['number', ...operator],
      contentCategories.detail((category) => ({
        ...category,
        parentName: contentCategories.find(category.parentNo ?? '')?.name,
        entityInfo: entities.infoOf(category.ownerNo ?? ''),
      })),
    )
    api.post(
      '/category/background/edit',
      ['executionType', 'name', ...owner],
      contentCategories.save(({ text }) => ({ name: text('name'), parentNo: text('parentNo') })),
    )

    /* ---- of the storefront ---- */

    const parentsOf = (number = ''): string[] => {
      const parent = shopCategories.find(number)?.parentNo
      return parent ? [...parentsOf(parent), parent] : []
    }
    const basicInfo = ({ picture: iconUrl, ...category }: Row & { picture: string }) => ({
      ...category,
      iconUrl,
      parentNoList: parentsOf(category.number),
      entityInfo: entities.infoOf(category.ownerNo ?? ''),
    })
    api.get(
      '/category/foreground/detail',
      ['number', ...operator],
      shopCategories.detail(({ relations, selectedType, ...category }) => ({
        basicInfo: basicInfo(category),
        selectedType,
        relations: relations.map(({ extraConfig, ...relation }) => ({
          ...relation,
          algorithmParam: extraConfig,
        })),
      })),
    )
    /* The same for older editors, which know goods and materials only. */
    api.get(
      '/category/detail',
      ['number', ...operator],
      shopCategories.detail(({ relations, selectedType: _, ...category }) => {
        const related = (relatedType: string, platform?: string) =>
          relations
            .filter((one) => one.relatedType === relatedType && (!platform || one.allianceType === platform))
            .map(({ relatedNo }) => relatedNo)
        const material = relations.find(({ relatedType }) => relatedType === '4')
        return {
          basicInfo: basicInfo(category),
          relationsMap: {
            productRelation: {
              znb: {
                allProduct: related('2'),
                sellerProduct: related('1'),
                sellerProductCategory: related('0'),
              },
              ...Object.fromEntries(
                Object.entries(platformKeys).map(([code, key]) => [
                  key,
                  { allianceProduct: related('3', code) },
                ]),
              ),
            },
            externalMaterialRelation: material && {
              [platformKeys[String(material.allianceType)] ?? '']: {
                externalMaterial: [material.extraConfig],
              },
            },
          },
        }
      }),
    )
    api.get('/category/tree', operator, ({ text }) => ({
      ldata: treeOf(
        inOrder(shopCategories.rows).filter(({ ownerNo }) => ownerNo === text('operatedEntityNo')),
        'children',
      ),
    }))
    api.post(
      '/category/save',
      operator,
      shopCategories.save(({ text, json }) => {
        const [name, parentNo, ownerNo, sort, showFlag] = [
          'name',
          'parentNo',
          'ownerEntityNo',
          'sort',
          'showFlag',
        ].map(text)
        if (!name!.trim()) throw new Refusal('请输入类目名称')
        if (!ownerNo) throw new Refusal('请选择归属主体')
        const ownerType = entities.find(ownerNo)?.type ?? ''
        const type = ownerType === ESTATE && !text('type') ? WORK_ORDERS : (kindOf[ownerType] ?? ofApps)
        const root = shopCategories.rows.find(
          (one) => one.ownerNo === ownerNo && one.type === type && one.rootFlag,
        )
        return {
          name,
          parentNo: parentNo || root?.number,
          ownerNo,
          sort,
          showFlag,
          type,
          picture: text('iconUrl'),
          iconMaterialFileNo: text('iconMaterialFileNo'),
          selectedType: text('selectedType') || '0',
          relations: json<Relation[]>('relationList') ?? [],
        }
      }),
    )

    /* By its number, or by a text that has it somewhere. */
    api.post('/product/portal/singleSearch', ['shareContent', ...owner], ({ text }) => {
      const good = text('shareContent')
        .match(/\d+/g)
        ?.map(goods.find)
        .find((found) => found)
      return {
        mdata: good && {
          productNo: good.number,
          allianceType: '8',
          name: good.title,
          title: good.title,
          subTitle: good.subtitle,
          mainImageUrl: good.pictures[0],
          discountPrice: good.discountPrice ?? good.price,
        },
      }
    })
  },
  examples: {
    'packageManager1/product-category/edit': { type: 'update', number: '310101' },
    'packageManager1/demand/detail/category-detail': { type: 'update', number: '320100' },
    'packageManager1/front-category/front-edit': { number: '310101' },
    'packageManager1/demand/add/add-category': { number: '320100', operatedEntityNo: '200001' },
    'packageManager1/demand/list/category-list': { operatedEntityNo: '200001', operatedEntityType: '6' },
  },
} satisfies SampleFeature
