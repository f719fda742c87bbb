import { Refusal, type Call } from './api'
import type { Row } from './collection'
import { WHOLE_SHOP } from './data/catalogue'
import type { BlockRecord, Condition, PageRecord } from './data/decoration'
import type { Records } from './records'
import { createViewer, type Viewer } from './viewer'

/* Consoles edit pages, blocks and targets as records of their own, with names of their own. The app gets whole pages,
   without what this viewer may not see. */

type Fields = Record<string, unknown>
type List = Fields[]

const DEFAULT_APP = '100001'

const isRecord = (value: unknown): value is Fields => typeof value === 'object' && value !== null
const isOn = (flag: unknown) => flag === true || String(flag) === '1'

/** The parameters of a target. Numbers that are too long for JavaScript stay as they are written. */
function paramsOf(json: unknown): Fields {
  const safe = String(json ?? '').replace(/"(?:\\.|[^"\\])*"|-?[\d.eE+-]+/g, (part) =>
    /^\d{16,}$/.test(part) ? `"${part}"` : part,
  )
  try {
    const params: unknown = JSON.parse(safe)
    return isRecord(params) ? params : {}
  } catch {
    return {}
  }
}

/** Which goods platforms can be searched, and the first. */
function platformsOf(rows: List = []) {
  const supported = rows.filter(({ supportFlag }) => isOn(supportFlag))
  return {
    defaultPlatformType: Number(supported.find(({ defaultFlag }) => isOn(defaultFlag))?.type ?? 1),
    platformTypes: supported.map(({ type }) => Number(type)),
  }
}

/** The record under a path of names: "茶叶/绿茶". */
function at<R extends Row & { name: string }>(rows: R[], path: unknown): R | undefined {
  const names = String(path ?? '')
    .split('/')
    .filter(Boolean)
  return names.reduce<R | undefined>(
    (above, name, depth) =>
      depth && !above
        ? undefined
        : rows.find((row) => row.name === name && (row.parentNo ?? '') === (above?.number ?? '')),
    undefined,
  )
}

/** Of what consoles know of a block, the app needs no more than these leave. */
const CONSOLE_ONLY = [
  'ownerNo',
  'makerNo',
  'description',
  'templateNo',
  'templateName',
  'condition',
  'innerCondition',
  'targetTypeList',
  'platformConfigs',
  'createTime',
  'updateTime',
]

/** Their kinds in the ledger. */
const shopAccounts: Record<string, string> = {
  店铺基本账户: '0',
  店铺待结账户: '6',
  店铺积分卡: '1',
  店铺消费卡: '2',
  店铺佣金: '7',
}

/** Makes of pages, blocks and targets, as consoles edit them, what the app draws. */
export function createStorefront(sample: Records) {
  const { pages, blocks, apps, shops, sellers, people, materials, shopCategories, ledger } = sample

  /* ---- targets ---- */

  /** The orders that somebody takes are their own. */
  function ownParty({ call }: Viewer): Fields {
    const person = people.of(call)
    if (!person) return {}
    const [number, type] = [person.customerNo, '7']
    return {
      operateEntityNo: number,
      operateEntityType: type,
      operatedEntityNo: number,
      operatedEntityType: type,
    }
  }

  function targetOf(entry: Fields, viewer: Viewer): Fields {
    const { building } = viewer
    const { number, name, nameColor, targetType, targetParam, iconMode, iconUrl, iconText } = entry
    const params = paramsOf(targetParam)
    const type = String(targetType)
    const ofBuilding =
      building && isOn(entry.selectRealEstate) && at(materials.rows, entry.realEstateSpecifyFilePath)
    return {
      ...(type === '72' && ownParty(viewer)),
      ...params,
      ...(type === '0' && { pageConfigType: pages.find(String(params.pageNo))?.type }),
      ...(type === '1' && { pageNo: undefined, shopCategoryNo: String(params.pageNo ?? '') }),
      number,
      name: entry.rewriteName || name,
      rewriteName: entry.rewriteName || undefined,
      nameColor,
      targetType,
      param: targetParam || undefined,
      ...(entry.rewriteLogoUrl
        ? { iconMode: '0', iconUrl: entry.rewriteLogoUrl }
        : { iconMode, iconUrl, ...(String(iconMode) === '1' && { iconText }) }),
      ...('imgUrl' in entry && { imgUrl: (ofBuilding && ofBuilding.url) || entry.imgUrl }),
      ...('text' in entry && { text: entry.text }),
    }
  }

  /** Whatever stands in a block: the targets as the app knows them, and none that this viewer may not see. */
  function visible(value: unknown, viewer: Viewer): unknown {
    if (Array.isArray(value))
      return value.map((entry) => visible(entry, viewer)).filter((entry) => entry !== undefined)
    if (!isRecord(value)) return value
    if (!viewer.meets(value.condition as Condition | undefined)) return undefined
    if ('targetType' in value) return targetOf(value, viewer)
    return Object.fromEntries(Object.entries(value).map(([name, field]) => [name, visible(field, viewer)]))
  }

  /* ---- blocks: what the app calls otherwise, by type ---- */

  const commission = ({ innerCondition }: BlockRecord, { meets }: Viewer) => ({
    showCommissionAmount: isOn(innerCondition?.useConditionFlag) && meets(innerCondition),
  })
  const search = ({ platformConfigs }: BlockRecord) => ({
    platformConfig: platformsOf(platformConfigs as List),
  })
  const goodsBelow = ({ bottomCategoryNo, specifiedCategoryNo }: BlockRecord) => ({
    bottomCategoryNo: bottomCategoryNo || specifiedCategoryNo,
    specifiedCategoryNo: specifiedCategoryNo || bottomCategoryNo,
  })

  /** The account of the viewer's own shop, where they have one. */
  function accountOf(card: Fields, { call }: Viewer): Fields {
    const code = shopAccounts[String(card.title)]
    const person = people.of(call)
    if (!code || !person || !(card.specifiedMode1 as string[] | undefined)?.length) return card
    const isOfThisApp = (card.specifiedMode2 as string[] | undefined)?.map(String).includes('0')
    const shop = shops.rows.find(
      ({ ownerNo = '' }) =>
        (!isOfThisApp || ownerNo === (call.appNo || DEFAULT_APP)) &&
        sellers.find(apps.find(ownerNo)?.ownerNo ?? '')?.managers.includes(person.number),
    )
    if (!shop) return card
    return {
      ...card,
      sellerShopNo: shop.number,
      sellerEntityNo: apps.find(shop.ownerNo ?? '')?.ownerNo,
      accountBalance: ledger.of(shop.number, code).amount,
    }
  }

  /** What a type of block calls otherwise in the app. A new type also needs a template and a sketch of its own. */
  const renamed: Record<string, (block: BlockRecord, viewer: Viewer) => Fields> = {
    9: ({ buttons }) => ({
      buttons: (buttons as List)
        .filter(({ enableFlag }) => isOn(enableFlag))
        .map((button) => ({
          text: button.text,
          pageConfigType: pages.find(String(button.pageNo))?.type ?? button.pageType,
          iconUrl: button.iconMaterialUrl,
          selectedIconUrl: button.selectedIconMaterialUrl,
        })),
    }),
    11: search,
    12: search,
    13: search,
    16: ({ categoryTargetConfig }, viewer) => {
      if (!isRecord(categoryTargetConfig)) return {}
      const { categoryTargets, ...looks } = categoryTargetConfig
      const offered = ((categoryTargets ?? []) as List)
        .map((category) => ({
          ...category,
          targets: ((category.targets ?? []) as List).filter(viewer.may),
        }))
        .filter(({ targets }) => targets.length)
      return { categoryTargetConfig: visible({ ...looks, categoryTargets: offered }, viewer) }
    },
    17: (block, viewer) => ({
      ...goodsBelow(block),
      ...commission(block, viewer),
      productListShowType: block.productListShowType || '3',
    }),
    21: (block, viewer) => {
      const { targetType, targetNo, realEstateCategoryPath, showCurrentTarget, filterEnableStatus } = block
      const ofBuilding =
        String(targetType) === '3' && viewer.building && at(shopCategories.rows, realEstateCategoryPath)
      return {
        ...commission(block, viewer),
        targetType: undefined,
        targetNo: undefined,
        specifyType: targetType,
        categoryNo: (ofBuilding && ofBuilding.number) || (targetNo === WHOLE_SHOP ? '' : targetNo),
        showCurrentCategory: isOn(showCurrentTarget) ? 1 : 0,
        filterTypes: String(filterEnableStatus) === '2' ? [] : block.filterTypes,
        productListShowType: block.productListShowType || '2',
      }
    },
    22: (block, viewer) => ({
      ...commission(block, viewer),
      productListShowType: block.productListShowType || '2',
    }),
    28: ({ assetsAccountList }, viewer) => ({
      assetsAccountList: ((assetsAccountList ?? []) as List).map((card) => accountOf(card, viewer)),
    }),
    32: commission,
    56: ({ shopDesignatedType, sellerShopNo }) => ({
      sellerShopNo: String(shopDesignatedType) === '0' ? sellerShopNo : '',
    }),
    64: goodsBelow,
    65: goodsBelow,
    66: goodsBelow,
  }

  /** A block as the app draws it; nothing, if there is none for this viewer. */
  function blockFor(viewer: Viewer, number = ''): Fields | undefined {
    const block = blocks.find(number)
    if (!block || !viewer.meets(block.condition)) return undefined
    const fields = Object.entries(block)
      .filter(([name]) => !CONSOLE_ONLY.includes(name))
      .map(([name, value]) => [name, visible(value, viewer)])
    return { ...Object.fromEntries(fields), ...renamed[block.templateType]?.(block, viewer) }
  }

  /* ---- pages ---- */

  /** The pages that the tab bars of an app lead to: it opens them by their types. */
  const inTabs = (appNo: string) =>
    pages.rows
      .filter(({ ownerNo }) => ownerNo === appNo)
      .flatMap(({ toolBlockNo = '' }) => (blocks.find(toolBlockNo)?.buttons as List | undefined) ?? [])
      .filter(({ enableFlag }) => isOn(enableFlag))
      .map(({ pageNo }) => String(pageNo))

  /**
   * The page of a type, the one for this terminal before the one for all. What the tab bar names counts, or else the
   * latest.
   */
  function pageOfType(type: string, { call, terminal }: Viewer): PageRecord | undefined {
    const ofApp = (appNo: string) => {
      const all = pages.rows.filter((page) => page.type === type && page.ownerNo === appNo)
      const named = all.filter(({ number }) => inTabs(appNo).includes(number))
      return [...named, ...all]
    }
    const own = ofApp(call.appNo)
    const offered = own.length ? own : ofApp(DEFAULT_APP)
    const isFor = (wanted: string) => (page: PageRecord) => (page.terminalType ?? '') === wanted
    return offered.find(isFor(terminal)) ?? offered.find(isFor(''))
  }

  function pageFor(call: Call, type: string, pageNo = ''): Fields {
    const page = pageNo ? pages.find(pageNo) : pageOfType(type, createViewer(sample, call))
    if (!page) throw new Refusal('页面尚未配置')
    const viewer = createViewer(sample, call, page.viewEntityTypeList)
    const inOrder = (numbers: string[] = []) =>
      numbers.map((number) => blockFor(viewer, number)).filter((block) => !!block)
    return {
      type: page.type,
      pageNo: page.number,
      title: page.title,
      otherConfig: page.otherConfig ?? '',
      backgroundType: page.backgroundType,
      backgroundColorCss: page.backgroundColorCss,
      backgroundMaterialUrl: materials.find(page.backgroundMaterialNo ?? '')?.url,
      backgroundImgTile: page.backgroundImgTile,
      firstBackGroundColor: page.firstBackGroundColor,
      secondBackGroundColor: page.secondBackGroundColor,
      loginPageStyle: page.loginPageStyle,
      headerConfig: blockFor(viewer, page.headerBlockNo),
      toolConfig: blockFor(viewer, page.toolBlockNo),
      bodyConfigs: inOrder(page.bodyBlockNoList),
      popupConfigs: inOrder(page.popupBlockNoList),
    }
  }

  return {
    pageFor,
    popupFor: (call: Call, number: string) => blockFor(createViewer(sample, call), number),
  }
}
