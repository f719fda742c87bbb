/*
 * Exercises the sample server through its HTTP routes: what the console's edit routes store must
 * come back from the app's read routes in the shape the app draws. The helpers save blocks first,
 * since a page refers to its blocks by the numbers those saves return, and then read the page or
 * block back. The server is created anew before each test and shared through one variable.
 * Visibility cases vary the request's headers and query, because the same stored page can come out
 * differently for different visitors.
 */
import { beforeEach, expect, test } from 'vitest'
import { createSampleServer } from '.'
import type { ConditionRow } from './data/decoration'
import { templates } from './data/decorationCodes'
import { drawBlock } from './pictures/blocks'

/**
 * Lets a test walk into an answer without casts, since each property counts as object, list and
 * string at once. It checks nothing at run time, so a missing property shows only when the
 * assertion or the access fails.
 */
interface Fields {
  [name: string]: Fields & Fields[] & string
}

const seller = {
  operateEntityType: '3',
  operateEntityNo: '800001',
  operatedEntityType: '8',
  operatedEntityNo: '100001',
}
/**
 * Spread before a test's own fields in `save`, so a record can be given another owner, as the
 * seller's target does with '3' and '800001'.
 */
const owner = { ownerEntityType: '8', ownerEntityNo: '100001' }
const always = { useConditionFlag: '0', conditions: [] }

/**
 * The helpers look this up when called, so they work only inside a running test. Calling them in a
 * `test.each` table would find it still undefined.
 */
let app: ReturnType<typeof createSampleServer>
beforeEach(() => {
  app = createSampleServer()
})

/**
 * Sent by default, so a read as a guest has to pass `{}` for the headers explicitly; leaving them
 * out means being logged in.
 */
const manager = { token: 'sample-13900000000' }
/**
 * Query values become strings, so 1 is sent as '1' and an undefined value would be sent as the
 * text 'undefined'.
 */
async function read(path: string, query: object, headers: Record<string, string> = manager) {
  const answer = await app.request(`${path}?${new URLSearchParams({ ...query })}`, { headers })
  return (await answer.json()) as { mdata: Fields; ldata: Fields[]; message?: string }
}
/**
 * Later spreads win, so `fields` can replace executionType '1' or the owner. The HTTP status is
 * not looked at: an undefined `message` is what the tests take as success, and an answer without
 * `mdata` gives the number ''.
 */
async function save(path: string, fields: object) {
  const body = JSON.stringify({ executionType: '1', ...seller, ...owner, ...fields })
  const headers = { ...manager, 'content-type': 'application/json' }
  const answer = await app.request(path, { method: 'POST', headers, body })
  const { mdata, message } = (await answer.json()) as { mdata?: { number: string }; message?: string }
  return { number: mdata?.number ?? '', message }
}
/**
 * Drops the message, so a refused save surfaces only later, as an empty block number.
 */
const saveBlock = async (templateType: string, fields: object = {}) =>
  (await save('/appPageBlock/edit', { templateType, name: '页块', condition: always, ...fields })).number
const savePage = (fields: object) =>
  save('/page/edit', { remark: '新页面', title: '新页面', type: '0', templateType: '1', style: 0, ...fields })

/** One block as the app gets it. */
const drawn = async (templateType: string, fields: object) => {
  const number = await saveBlock(templateType, fields)
  return (await read('/appPageBlock/info', { number, _selectRealEstateNo: '1' })).mdata
}

test('a page that was put together in the console is drawn with its blocks in their order', async () => {
  // Awaited from left to right, so `first` is stored before `second`. The page then lists them the
  // other way round, which tells the page's own order apart from the order of creation.
  const [header, first, second] = [await saveBlock('10'), await saveBlock('26'), await saveBlock('33')]
  const blocks = {
    headerBlockNo: header,
    toolBlockNo: '',
    bodyBlockNoList: [second, first],
    popupBlockNoList: [],
  }
  const { number } = await savePage({ ...blocks, backgroundType: '2', backgroundMaterialNo: '550601' })

  const { mdata: page } = await read('/page/config', { type: '', pageNo: number })
  expect(page).toMatchObject({ type: '0', pageNo: number, title: '新页面', headerConfig: { number: header } })
  expect(page.bodyConfigs.map((block) => block.number)).toEqual([second, first])
  expect(page.backgroundMaterialUrl).toContain('banner/')
  expect(page).not.toHaveProperty('toolConfig')

  /* A deleted block leaves its pages, in the console too. */
  await save('/appPageBlock/delete', { number: second })
  const { mdata: record } = await read('/page/detail', { number, ...seller })
  expect(record.bodyConfigs).toEqual([{ name: '页块', number: first, type: '26' }])
  expect((await read('/page/config', { pageNo: number })).mdata.bodyConfigs).toHaveLength(1)
})

// Each row has a title, a template type, the fields to save and a part of the expected block.
// Flags appear as numbers and as strings, and both must count: platforms '3' (flag 1) and '2'
// (flag '1') stay, '1' (flag '0') goes, leaving [3, 2] in saved order. For the chosen building the
// path 茶叶/绿茶 decides, giving 310101 and not the saved 310200.
test.each<[string, string, object, object]>([
  [
    'the platforms of a search',
    '11',
    {
      platformConfigs: [
        { type: '1', supportFlag: '0', defaultFlag: '0' },
        { type: '3', supportFlag: 1, defaultFlag: '1' },
        { type: '2', supportFlag: '1', defaultFlag: '0' },
      ],
    },
    { platformConfig: { defaultPlatformType: 3, platformTypes: [3, 2] } },
  ],
  [
    'the buttons of a tab bar that are on',
    '9',
    {
      buttons: [
        { text: '我的', pageNo: '910005', pageType: '5', iconMaterialUrl: '/me', enableFlag: 1 },
        { text: '购物车', pageNo: '910004', pageType: '4', enableFlag: '0' },
      ],
    },
    { buttons: [{ text: '我的', pageConfigType: '5', iconUrl: '/me' }] },
  ],
  [
    'the category of goods',
    '21',
    { targetType: '0', targetNo: '310100', showCurrentTarget: true },
    { specifyType: '0', categoryNo: '310100', showCurrentCategory: 1, productListShowType: '2' },
  ],
  [
    'the category of the chosen building',
    '21',
    { targetType: '3', targetNo: '310200', realEstateCategoryPath: '茶叶/绿茶' },
    { specifyType: '3', categoryNo: '310101' },
  ],
  [
    'a commission that is shown to all',
    '17',
    { specifiedCategoryNo: '310100', innerCondition: { useConditionFlag: '1', conditions: [] } },
    { bottomCategoryNo: '310100', showCommissionAmount: true },
  ],
])('%s', async (_, templateType, fields, expected) => {
  // Extra properties are ignored, but arrays must agree in length, so a button that is off and
  // still present would fail.
  expect(await drawn(templateType, fields)).toMatchObject(expected)
})

// JSON parameters are spread into the target, and text that is not JSON stays whole in `param`.
// The long category number is beyond what a JavaScript number holds exactly, so a plain
// `JSON.parse` would change its last digits. The name 'x' inside the parameters must not replace
// the target's own name.
test.each([
  ['0', '{"pageNo":"910005"}', { pageNo: '910005', pageConfigType: '5' }],
  ['1', '{"pageNo":1234567890123456789}', { shopCategoryNo: '1234567890123456789' }],
  ['10', '{"status":"1","name":"x"}', { status: '1', name: '目标' }],
  ['4', 'https://', { targetType: '4', param: 'https://' }],
])('a target of type %s has its parameters %s as fields', async (targetType, targetParam, expected) => {
  const target = { name: '目标', targetType, targetParam, condition: always }
  const block = await drawn('15', { imgTargets: [{ ...target, imgUrl: '/a.png' }] })
  expect(block.imgTargets[0]).toMatchObject({ imgUrl: '/a.png', ...expected })
})

// The second save leaves out `configTarget`, and the exact comparison shows that an edit replaces
// the stored fields instead of merging into them.
test('what an editor has taken away from a block is gone', async () => {
  const number = await saveBlock('27', { configTarget: { name: '设置', targetType: '14', targetParam: '' } })
  await save('/appPageBlock/edit', { executionType: '2', number, templateType: '27', name: '信息' })
  expect((await read('/appPageBlock/info', { number })).mdata).toEqual({
    number,
    name: '信息',
    templateType: '27',
  })
})

const row = (secondType: string, ...selectedList: string[]): ConditionRow => ({
  secondType,
  judgeType: 0,
  selectedList,
})
/**
 * The codes run against intuition: '0' selects visitors who are logged in, '1' those who are not.
 */
const isLoggedIn = row('4', '0')
const isGuest = row('4', '1')
const hasBuilding = row('5', '1')
const wechat = { 'user-agent': 'MicroMessenger/8.0' }

// Groups are alternatives, while the rows within a group must all hold: guest or logged in passes,
// logged in with a building fails until one is chosen. judgeType '1' inverts a row and '2' matches
// a pattern. An unknown criterion fails even when inverted, and a broken pattern hides the block
// without failing the request.
test.each<[string, ConditionRow[][], Record<string, string>, object, boolean]>([
  ['logged in', [[isLoggedIn]], manager, {}, true],
  ['not logged in', [[isLoggedIn]], {}, {}, false],
  ['only one row holds', [[isLoggedIn, hasBuilding]], manager, {}, false],
  ['all rows hold', [[isLoggedIn, hasBuilding]], manager, { _selectRealEstateNo: '1' }, true],
  ['any group holds', [[isGuest], [isLoggedIn]], manager, {}, true],
  ['excluded', [[{ ...isLoggedIn, judgeType: '1' }]], manager, {}, false],
  ['in a container', [[row('1', '1')]], wechat, {}, true],
  ['by pattern', [[{ secondType: 1, judgeType: '2', regex: '^[12]$' }]], wechat, {}, true],
  ['a broken pattern', [[{ secondType: 1, judgeType: '2', regex: '(' }]], wechat, {}, false],
  ['manages the app', [[row('2', '2')]], { ...manager, 'app-no': '100001' }, {}, true],
  [
    'a customer of the app',
    [[row('2', '2')]],
    { token: 'sample-18600005528', 'app-no': '100001' },
    {},
    false,
  ],
  ['a criterion that nobody knows', [[{ ...row('99', '1'), judgeType: '1' }]], manager, {}, false],
  ['rows that ask for nothing', [[row('0'), isLoggedIn], [row('1')]], {}, {}, false],
])('who sees what has conditions: %s', async (_, conditions, headers, query, isShown) => {
  const condition = { useConditionFlag: '1', conditions }
  const target = { name: '目标', targetType: '14', targetParam: '' }
  const targets = {
    leftTargets: [
      { ...target, condition },
      { ...target, condition: always },
    ],
  }
  const block = { templateType: '11', name: '搜索', platformConfigs: [], ...targets }
  // The unconditional block comes last, so `at(-1)` finds it whether or not the first is shown.
  // Its own two targets then test the same condition one level down.
  const bodyBlockNoList = [await saveBlock('11', { ...block, condition }), await saveBlock('11', block)]
  const { number } = await savePage({ bodyBlockNoList })

  const { mdata } = await read('/page/config', { pageNo: number, ...query }, headers)
  expect(mdata.bodyConfigs).toHaveLength(isShown ? 2 : 1)
  expect(mdata.bodyConfigs.at(-1)!.leftTargets).toHaveLength(isShown ? 2 : 1)
})

test('pages that the app opens by their type stay until there is another', async () => {
  const { mdata } = await read('/page/detail', { number: '910024', ...seller })
  expect(mdata.canDeleteFlag).toBe('0')
  // Tries three ways to leave type '24' without this page: another type, another terminal type,
  // deletion. Deletion comes last because, once allowed, it removes the record the other two need.
  const lose = async () => [
    (await savePage({ number: '910024', type: '0' })).message,
    (await savePage({ number: '910024', type: '24', terminalType: '1' })).message,
    (await save('/page/delete', { number: '910024' })).message,
  ]
  expect(await lose()).not.toContain(undefined)
  expect((await savePage({ number: '910024', type: '24' })).message).toBeUndefined()

  // With a second page of the type in place, the later one is opened by type and the old one may
  // go.
  const { number } = await savePage({ type: '24' })
  expect((await read('/page/config', { type: '24' })).mdata.pageNo).toBe(number)
  expect(await lose()).toEqual([undefined, undefined, undefined])
})

test('who may not hand out repairs still finds their own', async () => {
  const { mdata } = await read('/page/config', { pageNo: '900006' }, { token: 'sample-15000005297' })
  expect(JSON.stringify(mdata.bodyConfigs)).toContain('待我验收')
})

test('a tab bar stays while pages have it', async () => {
  // Pages without a tab bar are skipped, so this is the first bar that some page uses.
  const { ldata } = await read('/page/list', { pageNo: 1, pageSize: 50, style: 0, ...seller })
  const number = ldata.map(({ toolBlockNo }) => toolBlockNo).find(Boolean)!
  expect((await save('/appPageBlock/delete', { number })).message).toContain('正在使用')
  expect((await read('/page/config', { type: '3' })).mdata.toolConfig).toMatchObject({ number })
  expect((await save('/appPageBlock/delete', { number: await saveBlock('9') })).message).toBeUndefined()
})

// Both pages have type '0' and the second is saved later, so the button's page number must
// outweigh the rule that the latest page wins.
test('a tab opens the page that its button names, though there are later ones of its type', async () => {
  const { number } = await savePage({ type: '0' })
  const buttons = [{ text: '活动', pageNo: number, pageType: '0', iconMaterialUrl: '/new', enableFlag: '1' }]
  await savePage({ type: '0', toolBlockNo: await saveBlock('9', { buttons }) })
  expect((await read('/page/config', { type: '0' })).mdata.pageNo).toBe(number)
})

test.each([
  ['/page/list', { style: 1, type: '10016' }, ['920016']],
  ['/page/list', { style: 0, searchType: '0', searchContent: '910024' }, ['910024']],
  ['/appPageBlock/list', { style: 0, pageConfigAreaType: '3', type: '13' }, ['13']],
  ['/appPageBlock/list', { style: 0, targetConfigAreaType: '3', type: '36' }, ['36']],
  ['/appPageBlock/list', { style: 1, pageConfigAreaType: '4' }, ['10002']],
  ['/appRenovationTarget/list', { style: 0, searchType: '5', searchContent: '850001' }, ['46']],
  ['/appRenovationTarget/list', { style: 1 }, ['10001', '10001']],
])('%s with %o', async (path, filter, expected) => {
  // Here `pageNo` is the position in the list, whereas /page/config takes a page's number under
  // the same name.
  const { ldata } = await read(path, { pageNo: 1, pageSize: 10, ...seller, ...filter })
  const code =
    path === '/page/list' ? 'number' : path === '/appPageBlock/list' ? 'templateType' : 'targetType'
  expect(ldata.map((record) => record[code])).toEqual(expected)
})

test('a target that belongs to the seller is there for its apps', async () => {
  const { number } = await save('/appRenovationTarget/edit', {
    name: '设置',
    targetType: '14',
    iconText: '{"text":"设"}',
    contentParam: { cornerMarkType: 0 },
    isSelect: 'true',
    ownerEntityType: '3',
    ownerEntityNo: '800001',
  })
  // With a page size of 1, the target just saved has to come first.
  const { ldata } = await read('/appRenovationTarget/list', { pageNo: 1, pageSize: 1, style: 0, ...seller })
  expect(ldata[0]).toMatchObject({
    number,
    name: '设置',
    iconText: { text: '设' },
    cornerParam: '{"cornerMarkType":0}',
  })
  expect(ldata[0]).not.toHaveProperty('isSelect')
})

test('every template has a picture', () => {
  // Comparing with an empty list makes a failure print the templates that lack a picture.
  expect(templates.filter(({ type }) => !drawBlock(type))).toEqual([])
})
