/*
 * Checks, through the calls that the app and the consoles make, that what one feature promises
 * holds in the others too. Each test starts a server on records that it also holds itself, so it
 * can prepare a state directly in the rows and then look at the answers. Most of the steps depend
 * on their order: a value is read before, something is done, and the same question is asked again.
 */
import { expect, test } from 'vitest'
import { createSampleServer } from '.'
import { createRecords } from './records'
import { client, manager } from './testing'

function setUp() {
  // The server gets this very object, so a row changed by a test is changed for the calls that
  // follow.
  const records = createRecords()
  const app = createSampleServer(records)
  return { records, app, ask: client(app) }
}

test('a deleted code does nothing any more, in the app either', async () => {
  const { records, app, ask } = setUp()
  const { number, code } = records.codes.rows.find(({ remark }) => remark === '茶壶吊牌')!
  const scan = async () => (await ask(`/qrCode/analyzeQRCodeScanContent?content=/q/${code}`)).mdata
  expect(await scan()).toMatchObject({ handleType: 15 })
  await ask('/qrCode/updateRecycleFlag', { number, recycleFlag: '1' }, manager)
  expect(await scan()).not.toHaveProperty('handleType')
  // The page behind the code is asked for directly, since it answers with HTML and not with the
  // fields that `ask` unpacks.
  expect(await (await app.request(`/q/${code}`)).text()).toContain('二维码已失效')
})

test('a contact is shown to as many people as it has room for', async () => {
  const { records, app, ask } = setUp()
  const { number, code, configurationList } = records.codes.rows.find(
    ({ remark }) => remark === '加店员微信',
  )!
  // With room for one person each, the two contacts are used up after two scans, and a third has
  // to be turned away.
  for (const contact of configurationList[0]!.accountList as object[])
    Object.assign(contact, { maxScanUserCount: '1' })
  // The header makes the request look like one from WeChat's own browser; the heading of the page
  // names the contact shown.
  const scan = async () =>
    /<h1>(.*)<\/h1>/.exec(
      await (await app.request(`/q/${code}`, { headers: { 'user-agent': 'MicroMessenger' } })).text(),
    )![1]
  const shown = [await scan(), await scan()]
  // Sorted, because it doesn't matter here which contact is shown first.
  expect(shown.sort()).toEqual(['周叙白', '林小满'])
  expect(await scan()).toBe('暂时不能添加')
  const { ldata } = await ask(`/qrCode/getQRCodeDetail?number=${number}`, undefined, manager)
  // One each, so the scan that was turned away has not been counted.
  expect(ldata[0]!.accountList.map(({ scanQRCodeRecordCount }) => scanQRCodeRecordCount)).toEqual([1, 1])
})

// 2030-01-07 is a Monday. From 14:00, four hours end at 18:00 and fit, while five would end at
// 19:00. An early start is refused even if the end fits, and so is the Sunday before.
test.each([
  ['2030-01-07 14:00:00', 4, 1],
  ['2030-01-07 14:00:00', 5, 0],
  ['2030-01-07 11:00:00', 4, 0],
  ['2030-01-06 14:00:00', 4, 0],
])(
  'a talent who works on weekdays until six is booked at %s for %i hours: %i',
  async (startTime, duration, result) => {
    const { records, ask } = setUp()
    const { customerNo, offers } = records.people.rows.find(({ serviceStatus }) => serviceStatus === '1')!
    const { labelNo } = offers![0]!
    const booking = { startTime, duration, quantity: duration, mobilePhone: '1', labelNo, customerNo }
    expect(await ask('/abilityLabel/placeOrder', booking, manager)).toMatchObject({ result })
  },
)

test('who is taken offline is logged out there, and nowhere else', async () => {
  const { records, ask } = setUp()
  const { people } = records
  // The same user logs in twice and gets two tokens, which stand for two devices.
  const [here, there] = [people.logIn(people.get('400001')), people.logIn(people.get('400001'))]
  const list = async () =>
    (await ask('/systemBackground/loginDeviceManagement?visitType=0&status=1', undefined, here)).ldata
  const [other, own] = await list()
  // The later login is listed first, so the device that asks comes second.
  expect([other!.currentDeviceFlag, own!.currentDeviceFlag]).toEqual([false, true])
  expect(JSON.stringify([other, own])).not.toContain('session-')
  await ask('/systemBackground/loginDeviceOffline', { number: other!.number }, here)
  const isIn = async (token: string) => (await ask('/getLoginStatus', undefined, token)).mdata.loginStatus
  expect([await isIn(here), await isIn(there)]).toEqual([1, 0])
  await ask('/logout', undefined, here)
  expect(await isIn(here)).toBe(0)
})

test('who has brought a friend is more popular by twenty', async () => {
  const { records, ask } = setUp()
  const { people } = records
  const ranked = async () =>
    (await ask('/vostrelPopularity/getRanking?pageNo=1&pageSize=50')).mdata.rankingList
  const [first] = await ranked()
  const { inviteCode } = people.ofCustomer(first!.customerNo)!
  await ask('/user/bindInvitationCode', { invitationCode: inviteCode }, people.logIn(people.register('')))
  // Ranked first already, they stay first with twenty more, so the first row can be compared
  // again.
  expect((await ranked())[0]!.popularity).toBe(Number(first!.popularity) + 20)
})

test('a level has the name that it was given last', async () => {
  const { records, ask } = setUp()
  records.saleLevels.rows.find(({ ownerNo }) => ownerNo === '100001')!.levelInfo['1'] = '茶友'
  expect((await ask('/user/getInformation')).mdata.user).toMatchObject({ saleUnitLevelLabel: '茶友' })
})

test('what a seller has counts against their packages, and what is used up is said', async () => {
  const { records, ask } = setUp()
  const query = 'sellerEntityNo=800001&backgroundType=3'
  const left = async () =>
    (await ask(`/resourcePackage/list?${query}`, undefined, manager)).mdata.availableProductHoldQuantity
  const isUsedUp = async () =>
    (await ask(`/resourcePackage/getResourcePackInfo?${query}`, undefined, manager)).mdata
      .productQuantityReachLimit
  // Read before anything is thrown away, as the check compares with one more than this.
  const before = Number(await left())
  records.goods.throwAway(records.goods.rows[0]!)
  expect([await left(), await isUsedUp()]).toEqual([before + 1, false])
  // The goods that are left already fill a quota of 1, so nothing remains and the limit is
  // reported.
  records.resourcePackages.get('986001').quotas.productHoldQuantity = 1
  expect([await left(), await isUsedUp()]).toEqual([0, true])
})

test('a distributor doesn’t see again what they have ignored', async () => {
  const { ask } = setUp()
  // The number narrows the list to a single demand, so its length tells whether that one is seen.
  const theirs = new URLSearchParams({
    operateEntityType: '7',
    operateEntityNo: '300102',
    operatedEntityType: '7',
    operatedEntityNo: '300102',
    number: '980007',
  })
  const seen = async () =>
    (await ask(`/demand/list?${theirs}&isDistributor=true`, undefined, manager)).ldata.length
  expect(await seen()).toBe(1)
  await ask(`/demand/updateVisibilityLevel?${theirs}`, undefined, manager)
  expect(await seen()).toBe(0)
})
