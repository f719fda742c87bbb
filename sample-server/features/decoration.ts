import type { SampleFeature } from '..'
import { operator, Refusal, type Call } from '../api'
import { sentFields } from '../collection'
import { pageTypes, targetTypes, templates } from '../data/decorationCodes'
import type { PageRecord } from '../data/decoration'
import { picture } from '../pictures'

const [operatorType, operatorNo] = operator as [string, string]

const pageFields = [
  ...['remark', 'title', 'type', 'templateType', 'style', 'terminalType', 'otherConfig', 'loginPageStyle'],
  ...['headerBlockNo', 'toolBlockNo', 'bodyBlockNoList', 'popupBlockNoList'],
  ...['pcHeaderBlockNo', 'topToolBlockNo', 'rightBodyBlockNoList', 'leftNavMenuBlockNo'],
  ...['backgroundType', 'backgroundColorCss', 'backgroundMaterialNo', 'backgroundImgTile'],
  ...['firstBackGroundColor', 'secondBackGroundColor', 'enableEntityTypeList', 'viewEntityTypeList'],
]
const targetFields = [
  ...['name', 'description', 'nameColor', 'iconMode', 'iconUrl', 'iconMaterialFileNo'],
  ...['targetType', 'targetParam', 'openMode', 'refreshInterval'],
]
/** These, and nothing else that came along; what wasn't sent is empty. */
const kept =
  (names: string[]) =>
  ({ sent }: Call) =>
    Object.fromEntries(names.map((name) => [name, sent[name]]))

/** Pages of these types can be there many times, and none is needed. */
const FREE_TYPES = ['0', '10002']
/** What an app finds its pages by. */
const PLACE = ['type', 'terminalType', 'ownerNo'] as const

const isForComputers = (code: string) => Number(code) >= 10000
const styleOf = (code: string) => (isForComputers(code) ? '1' : '0')

/** Where managers put together the pages of an app. */
export default {
  serve(api, { pages, blocks, targets, materials, entities, apps }) {
    /* ---- pages ---- */

    const blockOf = (number = '') => {
      const block = blocks.find(number)
      return block && { name: block.name, number, type: block.templateType }
    }
    const blocksOf = (numbers: string[] = []) => numbers.map(blockOf).filter((block) => !!block)

    /** The app opens it by its type, and has no other of the type for all terminals. */
    const isNeeded = ({ number, type, ownerNo }: PageRecord) =>
      !FREE_TYPES.includes(type) &&
      !pages.rows.some(
        (page) =>
          page.number !== number && page.type === type && page.ownerNo === ownerNo && !page.terminalType,
      )

    const pageRecord = (page: PageRecord) => ({
      ...page,
      headerConfig: blockOf(page.headerBlockNo),
      toolConfig: blockOf(page.toolBlockNo),
      bodyConfigs: blocksOf(page.bodyBlockNoList),
      popupConfigs: blocksOf(page.popupBlockNoList),
      pcHeaderConfig: blockOf(page.pcHeaderBlockNo),
      topToolConfig: blockOf(page.topToolBlockNo),
      rightBodyConfigs: blocksOf(page.rightBodyBlockNoList),
      leftNavMenuConfig: blockOf(page.leftNavMenuBlockNo),
      backgroundMaterialUrl: materials.find(page.backgroundMaterialNo ?? '')?.url ?? '',
      canDeleteFlag: isNeeded(page) ? '0' : '1',
    })

    api.get(
      '/page/list',
      ['pageNo', 'pageSize', 'style', ...operator],
      pages.list({ same: ['style', 'type', 'templateType'], search: { 0: 'number' }, show: pageRecord }),
    )
    api.get('/page/detail', ['number', ...operator], pages.detail(pageRecord))
    api.get('/page/type', ['type'], ({ text }) => ({
      mdata: {
        data: Object.fromEntries((pageTypes[text('type')] ?? []).map(({ value, label }) => [value, label])),
      },
    }))
    api.post(
      '/page/edit',
      ['executionType', 'remark', 'type', 'templateType', 'style', ...operator],
      (call) => {
        const page = pages.find(call.text('number'))
        const needed = page && isNeeded(page) && { ...page }
        const answer = pages.save((call) => ({
          ...kept(pageFields)(call),
          type: call.text('type'),
          terminalType: call.text('terminalType'),
        }))(call)
        if (needed && PLACE.some((field) => (needed[field] ?? '') !== (page[field] ?? '')))
          throw new Refusal('应用需要该页面，不能更改其类型、终端或归属')
        return answer
      },
    )
    api.post('/page/delete', ['number', ...operator], (call) => {
      if (isNeeded(pages.get(call.text('number')))) throw new Refusal('应用需要该页面，不能删除')
      pages.delete()(call)
    })

    /* ---- blocks ---- */

    /** The templates for a place on a page, or for what a target can open. */
    const templatesFor = ({ text }: Call) =>
      templates.filter(
        ({ type, area }) =>
          (!text('style') || styleOf(type) === text('style')) &&
          ['pageConfigAreaType', 'targetConfigAreaType'].every((name) => !text(name) || text(name) === area),
      )

    api.get('/appPageBlock/selectTemplateList', ['style'], (call) => ({
      ldata: templatesFor(call).map(({ type, number, name }) => ({
        type: Number(type),
        number,
        name,
        previewImageUrl: picture(`block/${type}.svg`),
      })),
    }))
    api.get(
      '/appPageBlock/list',
      ['pageNo', 'pageSize', 'style', ...operator],
      blocks.list({
        search: { 0: 'number', 3: 'name' },
        where: ({ templateType }, call) =>
          (!call.text('type') || call.text('type') === templateType) &&
          templatesFor(call).some(({ type }) => type === templateType),
        show: (block) => ({
          ...block,
          type: block.templateType,
          templateText: `${block.templateType}-${String(block.templateName)}`,
        }),
      }),
    )
    api.get('/appPageBlock/detail', ['number', 'executionType', operatorType, operatorNo], blocks.detail())
    api.post(
      '/appPageBlock/edit',
      ['executionType', 'name', 'templateType', ...operator],
      blocks.save((call) => {
        /* What the editor has taken away isn't sent. */
        const known = sentFields({ ...call, sent: { ...blocks.find(call.text('number')) } })
        const gone = Object.fromEntries(Object.keys(known).map((name) => [name, undefined]))
        const { entityInfo: _, ...fields } = sentFields(call) as { entityInfo?: unknown }
        return { ...gone, ...fields, templateType: call.text('templateType') }
      }),
    )
    api.post('/appPageBlock/delete', ['number', operatorType, operatorNo], (call) => {
      blocks.delete()(call)
      if (pages.rows.some(({ toolBlockNo }) => toolBlockNo && !blocks.find(toolBlockNo)))
        throw new Refusal('页面正在使用该导航栏，不能删除')
    })

    /* ---- targets ---- */

    api.get('/appRenovationTarget/selectTargetTypeList', ['style'], ({ text }) => ({
      ldata: targetTypes[text('style')] ?? [],
    }))
    api.get(
      '/appRenovationTarget/list',
      ['pageNo', 'pageSize', 'style', ...operator],
      targets.list({
        same: ['targetType', 'openMode'],
        search: { 3: 'name', 4: 'description', 5: 'targetParam' },
        where: ({ targetType }, { text }) => styleOf(targetType) === text('style'),
        show: (target) => ({ ...target, targetJsonParam: target.targetParam }),
      }),
    )
    api.get('/appRenovationTarget/detail', ['number', operatorType, operatorNo], targets.detail())
    api.post(
      '/appRenovationTarget/edit',
      ['executionType', 'targetType', ...operator],
      targets.save((call) => ({
        ...kept(targetFields)(call),
        targetType: call.text('targetType'),
        iconText: call.json('iconText'),
        cornerParam: JSON.stringify(call.json('contentParam')),
      })),
    )
    api.post('/appRenovationTarget/delete', ['number', ...operator], targets.delete())

    /* ---- the app itself ---- */

    const appOf = (call: Call) => {
      const app = entities.of(call).find((number) => apps.find(number))
      if (!app) throw new Refusal('请选择应用')
      return apps.get(app)
    }
    api.get('/app/otherConfig/detail', operator, (call) => {
      const { number, switchBackgroundScope = '0', browserFavicon, logo } = appOf(call)
      return {
        mdata: {
          entityInfo: entities.infoOf(number),
          switchBackgroundScope,
          browserFavicon: browserFavicon ?? logo,
        },
      }
    })
    api.post('/app/otherConfig/edit', ['switchBackgroundScope', ...operator], (call) => {
      const { text } = call
      Object.assign(appOf(call), {
        switchBackgroundScope: text('switchBackgroundScope'),
        browserFavicon: text('browserFavicon'),
      })
    })
  },
  examples: {
    'packageManager1/app-decoration/page-manage/edit': { executionType: '2', number: '910001' },
    'packageManager1/app-decoration/page-block-manage/function-edit': {
      executionType: '2',
      number: '850009',
      type: '15',
    },
    'packageManager1/app-decoration/target-manage/edit': { executionType: '2', number: '860001' },
  },
} satisfies SampleFeature
