/*
 * Serves sales organisations as a tree of nodes and works out who may see which part of it. Nodes
 * point to their parent, their guider and their income scheme by number, and the helpers at the
 * top resolve these links anew for each answer, so lists, tree and detail share one way of reading
 * them. Saving a node may first create a scheme for it, which the shared set `dedicated`
 * remembers, so that the scheme list can keep it from other nodes. Level names, assessment schemes
 * and consultant settings are kept per owner, with fallbacks where an owner has none.
 */
import type { SampleFeature } from '..'
import { operator, owner, page, type Call } from '../api'
import {
  assessment,
  defaultScheme,
  saleAssessments,
  type Assessment,
  type SaleScheme,
  type SaleUnit,
} from '../data/sales'
import type { Person } from '../people'

/** How many below a node come with the tree; the others stand in lists. */
const SHOWN = 8

/** Sales organisations: their nodes, the names of the levels, and who has a share in what they earn. */
export default {
  serve(api, { saleUnits, saleSchemes, saleLevels, people, entities, owned }) {
    // An owner without names of its own gets those of the first row, so `saleLevels` must hold at
    // least one row; with none, reading `levelInfo` throws.
    const namesOf = (ownerNo = '') =>
      (saleLevels.rows.find((names) => names.ownerNo === ownerNo) ?? saleLevels.rows[0]!).levelInfo

    /* ---- nodes ---- */

    const earnerOf = ({ customerNo = '' }: SaleUnit) => {
      const person = people.ofCustomer(customerNo)
      return {
        adminCustomerNo: customerNo,
        adminCustomerInviteCode: person?.inviteCode,
        adminCustomerNickname: person?.nickname,
        adminCustomerAvatarUrl: person?.avatarUrl,
      }
    }
    // Passes undefined through, so a node without a parent or guider simply gets no such record.
    const shortRecord = (unit?: SaleUnit) =>
      unit && {
        number: unit.number,
        level: unit.level,
        levelName: namesOf(unit.ownerNo)[unit.level],
        ...earnerOf(unit),
      }
    // `dedicated` is declared further down. That works because this runs only while a request is
    // answered, when `serve` has reached its end; a call during the set-up above that declaration
    // would throw. Schemes that were there from the start are not in the set and count as public.
    const isPublic = ({ schemeNo }: SaleUnit) => !dedicated.has(schemeNo)
    const record = (unit: SaleUnit) => ({
      ...unit,
      ...shortRecord(unit),
      entityInfo: entities.infoOf(unit.ownerNo ?? ''),
      parent: shortRecord(saleUnits.find(unit.parentNo ?? '')),
      guider: shortRecord(saleUnits.find(unit.guiderNo ?? '')),
      incomeDistributionSchemeNo: unit.schemeNo,
      incomeDistributionSchemeDisplayName: isPublic(unit) ? '公共算法' : '专用算法',
      incomeDistributionSchemeType: '0',
      salesConsultantConfigList: unit.salesConsultantConfigList.map((consultant) => ({
        ...consultant,
        entityInfo: entities.infoOf((consultant as { memberNo?: string }).memberNo ?? ''),
      })),
    })

    // Two separate links join nodes: `parentNo` makes the tree, `guiderNo` makes students. Only
    // the first one decides what is below a node and who may see it.
    const managedBy = (unit: SaleUnit) => saleUnits.rows.filter(({ parentNo }) => parentNo === unit.number)
    const trainedBy = (unit: SaleUnit) => saleUnits.rows.filter(({ guiderNo }) => guiderNo === unit.number)
    /** Managers see all of an organisation, others the nodes by which they earn and what is below those. */
    function shownTo(call: Call): SaleUnit[] {
      // Takes the node itself and then, level by level, what it manages. This ends only as long as
      // the parent links form no loop.
      const below = (unit: SaleUnit): SaleUnit[] => [unit, ...managedBy(unit).flatMap(below)]
      // Someone may earn by a node and also by one below it, so the same node can be reached
      // twice. The set counts it once, and filtering the rows by it restores their stored order.
      const shown = new Set(saleUnits.shownTo(call).flatMap(below))
      return saleUnits.rows.filter((unit) => shown.has(unit))
    }
    /** What a search is for, by `conditionType`. */
    const sought = (unit: SaleUnit): Record<string, unknown> => ({
      1: unit.number,
      2: unit.customerNo,
      3: earnerOf(unit).adminCustomerInviteCode,
      4: unit.ownerNo,
      5: entities.find(unit.ownerNo ?? '')?.inviteCode,
    })
    function found(call: Call): SaleUnit[] {
      // A value without a matching `conditionType` finds nothing, because `sought` then gives
      // undefined, which equals no text.
      const [type, value, levels] = ['conditionType', 'conditionValue', 'levels'].map(call.text)
      // Only '0' sorts upwards; anything else, a missing parameter included, sorts downwards.
      // Levels are compared first, and the creation time decides just between nodes of one level,
      // as a result of zero falls through the `||`. The sort works on the filtered copy and leaves
      // the stored rows in place.
      const direction = (name: string) => (call.text(name) === '0' ? 1 : -1)
      return shownTo(call)
        .filter(
          (unit) =>
            (!levels || levels.split(',').includes(unit.level)) && (!value || sought(unit)[type!] === value),
        )
        .sort(
          (one, other) =>
            one.level.localeCompare(other.level) * direction('levelSortType') ||
            one.createTime.localeCompare(other.createTime) * direction('createTimeSortType'),
        )
    }

    api.get('/saleUnit/list', [], (call) => {
      const all = found(call)
      // Without a `pageNo` the answer holds the whole result instead of one page.
      return { ldata: (call.text('pageNo') ? page(call, all) : all).map(record) }
    })
    // A node that the caller sees through the tree passes at once. For others the decision is left
    // to `allow`, so routes that read a single node should fetch it here rather than by
    // `saleUnits.get`.
    const seen = (call: Call, by = 'number'): SaleUnit => {
      const unit = saleUnits.get(call.text(by))
      return shownTo(call).includes(unit) ? unit : saleUnits.allow(call, unit)
    }
    api.get('/saleUnit/detail', ['number'], (call) => ({ mdata: record(seen(call)) }))

    const customersOf = (unit: SaleUnit) => {
      const { adminCustomerInviteCode } = earnerOf(unit)
      // The check for an empty `invitedBy` matters when the earner has no invite code: undefined
      // would equal undefined, and everyone who came without an invitation would count as a
      // customer of this node.
      return people.rows.filter(({ invitedBy }) => invitedBy && invitedBy === adminCustomerInviteCode)
    }
    const customer = ({ customerNo, inviteCode, nickname, avatarUrl, registerTime }: Person) => ({
      number: customerNo,
      isCustomer: true,
      inviteCode,
      nickname,
      adminCustomerAvatarUrl: avatarUrl,
      adminCustomerCreateTime: registerTime,
    })
    // Level '0' is the bottom of the tree: below such a node stand the customers invited by its
    // earner, not further nodes.
    const leaf = (unit: SaleUnit) => unit.level === '0'
    const ownerOf = ({ ownerNo = '' }: SaleUnit) => {
      const { inviteCode, name } = entities.above(ownerNo, '3') ?? {}
      return { entityInviteCode: inviteCode, entityName: name }
    }
    // Builds a node with what is below it by calling itself for each managed node, so `SHOWN`
    // limits the width at each level but not the depth. With 9 managed nodes, 8 are sent and
    // `hasMoreChildren` is true; with exactly 8 it is false. Students come as short records
    // without branches of their own, which keeps the guider links from being followed further.
    const branch = (unit: SaleUnit): object => {
      const below = leaf(unit) ? customersOf(unit) : managedBy(unit)
      const students = trainedBy(unit)
      return {
        ...shortRecord(unit),
        belongEntity: ownerOf(unit),
        children: leaf(unit)
          ? customersOf(unit).slice(0, SHOWN).map(customer)
          : managedBy(unit).slice(0, SHOWN).map(branch),
        hasMoreChildren: below.length > SHOWN,
        students: students.slice(0, SHOWN).map(shortRecord),
        hasMoreStudents: students.length > SHOWN,
      }
    }
    api.get('/saleUnit/framework', ['pageNo'], (call) => {
      const all = found(call)
      // In a search each hit becomes a root of its own. Otherwise the roots are the nodes whose
      // parent is not among those shown, so somebody who sees only part of an organisation starts
      // at the upper end of that part. Pages and `total` count roots, not nodes.
      const tops =
        call.text('conditionValue') || call.text('levels')
          ? all
          : all.filter(({ parentNo }) => !all.some(({ number }) => number === parentNo))
      return { ldata: page(call, tops).map(branch), mdata: { total: tops.length } }
    })
    api.get('/saleUnit/relatedList', ['conditionType', 'conditionValue', 'pageNo', ...operator], (call) => {
      const unit = seen(call, 'conditionValue')
      // Type '1' asks for what is below the node, any other type for its students. `isCustomer`
      // tells the page which kind of record the rows are, since a leaf answers with people and not
      // with nodes.
      const isCustomer = call.text('conditionType') === '1' && leaf(unit)
      const rows = isCustomer
        ? customersOf(unit).map(customer)
        : (call.text('conditionType') === '1' ? managedBy(unit) : trainedBy(unit)).map(shortRecord)
      return {
        ldata: page<object | undefined>(call, rows) as object[],
        mdata: { isCustomer, total: rows.length },
      }
    })

    api.post('/saleUnit/save', ['adminCustomerNo', 'level', ...operator, ...owner], (call) => {
      const chosen = call.json<Partial<SaleScheme>>('distributionSchemeInfo') ?? {}
      const isChanged = Object.keys(chosen.costTypeConfig ?? {}).length > 0
      // A node shares an existing scheme only if a number was chosen and no costs were sent along.
      // Choosing '780001' with empty costs refers to that scheme; choosing it with changed costs
      // adds a new scheme, so other nodes that use '780001' keep their shares. Without a number a
      // new scheme is added too, with the default costs if none were sent.
      const isOwn = !chosen.number || isChanged
      const scheme = isOwn
        ? saleSchemes.add({
            ...chosen,
            costTypeConfig: isChanged ? chosen.costTypeConfig : defaultScheme,
            ownerNo: call.text('ownerEntityNo'),
          })
        : saleSchemes.get(chosen.number!)
      // Has to follow the `add`, which is where the number comes from. From now on `record` calls
      // the scheme a dedicated one, and the scheme list offers it to no other node.
      if (isOwn) dedicated.add(scheme.number)
      // The scheme comes first because the node stores its number. An empty parent or guider is
      // stored as undefined, so a top node carries no link at all.
      const answer = saleUnits.save((call) => ({
        level: call.text('level'),
        customerNo: call.text('adminCustomerNo'),
        parentNo: call.text('parentNo') || undefined,
        guiderNo: call.text('guiderUnitNo') || undefined,
        schemeNo: scheme.number,
        assessSchemeType: call.text('assessSchemeType'),
        priority: call.text('priority'),
        salesConsultantConfigList: call.json('salesConsultantConfigList') ?? [],
      }))(call)
      return { mdata: { data: (answer.mdata as { number: string }).number } }
    })

    /* ---- levels ---- */

    api.get('/saleUnit/level/list', operator, (call) => ({
      ldata: Object.entries(
        namesOf(['entityNo', 'operatedEntityNo'].map(call.text).find((number) => entities.find(number))),
      ).map(([level, name]) => ({ level, name })),
    }))
    saleLevels.serve(api, { needs: operator })
    api.get('/saleUnitLevel/list', ['pageNo', ...operator], (call) => {
      const { ldata = [], mdata } = saleLevels.list({ search: { 1: 'ownerNo', 2: 'ownerNo' } })(call)
      const { total } = mdata as { total: number }
      // Counts with ten rows to a page: with 25 rows in total, page 2 gives 20 < 25 and there is a
      // next page, while page 3 gives 30 < 25 and there is none. A different page size in `list`
      // would need a change here as well.
      return { ldata, mdata: { nextPage: Number(call.text('pageNo')) * 10 < total } }
    })
    api.post('/saleUnitLevel/save', ['config', ...operator, ...owner], (call) => {
      const levelInfo = call.json<Record<string, string>>('config')!
      // Keeps one row per owner, which `namesOf` relies on as it takes the first match. The sent
      // names replace the former ones as a whole, so a level left out of `config` loses its name.
      const known = saleLevels.rows.find(({ ownerNo }) => ownerNo === call.text('ownerEntityNo'))
      if (known) Object.assign(known, { levelInfo })
      else saleLevels.add({ levelInfo, ownerNo: call.text('ownerEntityNo') })
    })

    /* ---- when nodes rise ---- */

    const assessments = owned('考核算法', saleAssessments)
    // The levels come from the names of the owner, not from the scheme: a named level without
    // settings still appears with an empty `configTypeInfo`, and settings for a level without a
    // name are left out. If two settings share level and type, the later one wins.
    const told = (scheme: Assessment) => ({
      ...scheme,
      entityInfo: entities.infoOf(scheme.ownerNo ?? ''),
      configLevelInfo: Object.fromEntries(
        Object.entries(namesOf(scheme.ownerNo)).map(([level, levelName]) => [
          level,
          {
            level,
            levelName,
            configTypeInfo: Object.fromEntries(
              scheme.configList.filter((one) => one.level === level).map((one) => [one.type, one]),
            ),
          },
        ]),
      ),
    })
    api.get(
      '/saleUnitLevel/schemeList',
      ['pageNo', ...operator],
      assessments.list({ search: { 1: 'ownerNo' } }),
    )
    api.get('/saleUnitLevel/schemeDetail', operator, (call) => {
      const number = call.text('schemeNo')
      // Without a `schemeNo` the first scheme shown to the caller is told. If there is none, the
      // default builds one for the first of the caller's entities; it is only sent, not added to
      // the rows.
      const [own = assessment('', entities.of(call)[0]!, [])] = assessments.shownTo(call)
      return { mdata: { detail: told(number ? assessments.own(call, 'schemeNo') : own) } }
    })
    api.post('/saleUnitLevel/schemeSave', ['saveDto', ...operator], (call) => {
      const sent = call.json<Assessment & { schemeNo: string; ownerEntityNo: string }>('saveDto')!
      const { configList, salesConsultantConfigList, ownerEntityNo: ownerNo } = sent
      // Picks just these three fields, so that what `told` adds for display does not end up in the
      // stored scheme. A new scheme starts from the plain assessment, and the sent fields are laid
      // over it.
      const saved = { configList, salesConsultantConfigList, ownerNo }
      if (sent.schemeNo) assessments.set(assessments.allow(call, assessments.get(sent.schemeNo)), saved)
      else assessments.add({ ...assessment('', ownerNo), ...saved })
    })

    /* ---- algorithms ---- */

    const dedicated = new Set<string>()
    const costNames = ['货款', '采购', '运输', '配送', '上门', '安装']
    // The team is read from the nodes that use the scheme right now: two nodes of level 0 and one
    // of level 1 give '0级、1级共3个节点'. The parameters are spelled out per cost and side, so cost type
    // 0 with scheme type 1 becomes '货款基础'. Both arrays go by index, and their order must not
    // change.
    const listed = (scheme: SaleScheme) => {
      const users = saleUnits.rows.filter(({ schemeNo }) => schemeNo === scheme.number)
      const levels = [...new Set(users.map(({ level }) => `${level}级`))].sort()
      const entity = entities.find(scheme.ownerNo ?? '')
      return {
        ...scheme,
        team: levels.length ? `${levels.join('、')}共${users.length}个节点` : '暂无节点',
        algorithmParam: Object.entries(scheme.costTypeConfig)
          .flatMap(([type, sides]) =>
            Object.values(sides).map(
              ({ schemeType }) => `${costNames[Number(type)]}${['高级', '基础', '无'][Number(schemeType)]}`,
            ),
          )
          .join('、'),
        entityType: entity?.type,
        entityInviteCode: entity?.inviteCode ?? entity?.number,
        entityName: entity?.name,
      }
    }
    api.get('/incomeDistributionScheme/list', ['pageNo', ...operator], (call) => {
      const [type, text] = ['type', 'searchContent'].map(call.text)
      const isForNode = call.text('entryType') === '1'
      // When the list is opened for a node, `searchContent` holds the number of that node and is
      // not used as a search text. Its present scheme is looked up so that a dedicated one stays
      // in the list for this node alone.
      const own = isForNode ? saleUnits.find(text!)?.schemeNo : undefined
      const rows = saleSchemes
        .shownTo(call)
        .filter(
          ({ number, costTypeConfig }) =>
            (isForNode || !text || number.includes(text)) &&
            (!dedicated.has(number) || number === own) &&
            (!type ||
              Object.values(costTypeConfig)
                .flatMap((sides) => Object.values(sides))
                .some(({ schemeType }) => schemeType === type)),
        )
        .map(listed)
      // Offered last when choosing for a node. Its number is empty, which `/saleUnit/save` takes
      // as no scheme chosen, and so it creates one for the node.
      const ownOne = { number: '', team: '仅此节点', algorithmParam: '按默认参数，可以修改' }
      return { ldata: page<object>(call, isForNode ? [...rows, ownOne] : rows) }
    })
    api.get('/incomeDistributionScheme/detail', ['number', ...operator], (call) => {
      const scheme = saleSchemes.own(call)
      // The costs are stored as nested objects keyed by cost type, side and parameter type. The
      // page gets a list at each of these depths, with the keys turned back into numbers, since
      // object keys are text.
      return {
        mdata: {
          unitMaxIncomeAmount: scheme.unitMaxIncomeAmount,
          unitMinIncomeAmount: scheme.unitMinIncomeAmount,
          team: listed(scheme).team,
          entityInfo: entities.infoOf(scheme.ownerNo ?? ''),
          costList: Object.entries(scheme.costTypeConfig).map(([costType, sides]) => ({
            costType: Number(costType),
            incomeSideList: Object.entries(sides).map(([incomeSide, { schemeType, incomeSideConfig }]) => ({
              incomeSide: Number(incomeSide),
              schemeType: Number(schemeType),
              costConfigList: Object.entries(incomeSideConfig).map(([type, configInfo]) => ({
                type: Number(type),
                configInfo,
              })),
            })),
          })),
        },
      }
    })
    api.get('/incomeDistributionScheme/getDefaultParam', operator, () => ({
      mdata: { costTypeConfig: defaultScheme },
    }))
    // Nodes refer to a scheme by its number, so a change made here counts for each node that uses
    // it. To change the shares of one node only, changed costs go through `/saleUnit/save`.
    api.post(
      '/incomeDistributionScheme/edit',
      ['number', 'costTypeConfig', ...operator, ...owner],
      saleSchemes.change((_, call) => ({
        costTypeConfig: call.json('costTypeConfig'),
        unitMaxIncomeAmount: call.text('unitMaxIncomeAmount'),
        unitMinIncomeAmount: call.text('unitMinIncomeAmount'),
      })),
    )

    /* ---- consultants ---- */

    const consulting = owned<{
      number: string
      ownerNo?: string
      useUnitSalesConsultantConfig: string
      salesConsultantConfigList: object[]
    }>('销售顾问', [])
    // Adds a default setting the first time an entity is asked for, so even the reading route can
    // create a row. Both routes below go through this and never meet a missing setting.
    const consultingOf = (call: Call) =>
      consulting.rows.find(({ ownerNo }) => ownerNo === call.text('operatedEntityNo')) ??
      consulting.add({
        ownerNo: call.text('operatedEntityNo'),
        useUnitSalesConsultantConfig: '1',
        salesConsultantConfigList: [{ memberType: '0' }],
      })
    api.get('/app/getSalesConsultantConfig', operator, (call) => {
      const setting = consultingOf(call)
      return {
        mdata: {
          ...setting,
          salesConsultantConfigList: setting.salesConsultantConfigList.map((consultant) => ({
            ...consultant,
            entityInfo: entities.infoOf((consultant as { memberNo?: string }).memberNo ?? ''),
          })),
        },
      }
    })
    api.post('/app/editSalesConsultantConfig', [...operator, ...owner], (call) => {
      // A missing list is stored as an empty one, because the reading route maps over it.
      Object.assign(consultingOf(call), {
        useUnitSalesConsultantConfig: call.text('useUnitSalesConsultantConfig'),
        salesConsultantConfigList: call.json('salesConsultantConfigList') ?? [],
      })
    })
  },
  examples: {
    'packageManager1/sale/organizational-structure/detail': { number: '770001' },
    'packageManager1/sale/organizational-structure/add': { number: '770008' },
    'packageManager1/sale/organizational-structure/member-list': {
      conditionType: '1',
      conditionValue: '770001',
    },
    'packageManager1/sale/earnings-algorithm/detail': { number: '780001' },
    'packageManager1/sale/examine-algorithm/examine-detail': { number: '776001' },
    'packageManager1/sale/counselor/index': { entityType: '3', entityNo: '800001' },
  },
} satisfies SampleFeature
