import type { SampleFeature } from '..'
import { page, Refusal, type Call } from '../api'
import { sentFields, treeOf } from '../collection'
import {
  units,
  WORK_ORDERS,
  workOrderCategories,
  workOrderFields,
  workOrders,
  type Unit,
  type WorkOrder,
} from '../data/workOrders'
import { daysAgo } from '../time'

const ROOT = '/buildingSystem/itemWorkOrder'

/** Residents report what is to be done, the dispatcher hands it out, one carries it out and another accepts it. */
export default {
  serve(api, { owned, estates, shopCategories, people, entities, files }) {
    const orders = owned<WorkOrder>('工单', workOrders, {
      parties: ['demanderCustomerNo', 'executorCustomerNo', 'acceptorCustomerNo'],
      changedBy: ({ ownerNo }, call) => entities.theirs(call).includes(ownerNo),
    })
    shopCategories.rows.push(...structuredClone(workOrderCategories))

    const nameOf = (customerNo = '') => people.ofCustomer(customerNo)?.nickname
    const show = (order: WorkOrder) => ({
      ...order,
      entityInfo: entities.infoOf(order.ownerNo),
      executorCustomerName: nameOf(order.executorCustomerNo),
      acceptorCustomerName: nameOf(order.acceptorCustomerNo),
    })

    /* ---- what there is ---- */

    api.get(
      `${ROOT}/mobileList`,
      ['pageNo', 'viewType'],
      orders.list({
        contains: ['number'],
        same: { executeStatus: 'executeStatus', acceptStatus: 'acceptStatus', ownerNo: 'entityNo' },
        where(order, call) {
          const { demanderCustomerNo, executorCustomerNo, acceptorCustomerNo, executeStatus } = order
          const { customerNo } = people.loggedIn(call)
          const isMine = [demanderCustomerNo, executorCustomerNo, acceptorCustomerNo].includes(customerNo)
          const views: Record<string, boolean> = {
            // Who looks after several sellers is in the console of one.
            0: [undefined, entities.above(order.ownerNo, '3')?.number].includes(
              call.text('_selectSellerNo') || undefined,
            ),
            2: acceptorCustomerNo === customerNo,
            3: executorCustomerNo === customerNo && executeStatus < 4,
          }
          return views[call.text('viewType')] ?? isMine
        },
        show(order, call) {
          const { customerNo } = people.loggedIn(call)
          const executes = order.executorCustomerNo === customerNo
          const accepts = order.acceptorCustomerNo === customerNo
          return {
            ...show(order),
            showExecuteReceiveOrderButton: Number(executes && order.executeStatus === 1),
            showAcceptReceiveOrderButton: Number(
              accepts && order.executeStatus === 4 && order.acceptStatus === 1,
            ),
            showAcceptButton: Number(accepts && [2, 3].includes(order.acceptStatus)),
          }
        },
      }),
    )
    api.get(`${ROOT}/detail`, ['number', 'viewType'], orders.detail(show))
    api.get(`${ROOT}/setting`, ['viewType', 'categoryNo'], () => ({ ldata: workOrderFields }))

    api.get('/buildingSystem/realEstate/getEntityByCustomer', [], (call) => {
      people.loggedIn(call)
      return { ldata: estates.rows.map(({ number }) => entities.infoOf(number)!) }
    })
    api.get(`${ROOT}/defaultCategoryNo`, ['queryOwnerEntityNo', 'queryOwnerEntityType'], ({ text }) => ({
      mdata: {
        categoryNo: shopCategories.rows.find(
          ({ type, ownerNo, parentNo }) =>
            type === WORK_ORDERS && ownerNo === text('queryOwnerEntityNo') && !parentNo,
        )?.number,
      },
    }))
    api.get(`${ROOT}/categoryTree`, ['categoryNo'], ({ text }) => ({
      ldata: treeOf(
        shopCategories.rows.filter(({ type }) => type === WORK_ORDERS),
        'children',
        ({ number, name }) => ({ number, name }),
        text('categoryNo'),
      ),
    }))

    /* ---- what is done ---- */

    const MOVED_ON = '工单状态已变化，请刷新后查看'
    const addressed = (number: string) => ({ url: `/api/upload/file/${number}` })
    const annexOf = (images?: string[], videos?: string[], others?: string[]) => ({
      ...(images && { imageInfo: images.map(addressed) }),
      ...(videos && { videoInfo: videos.map(addressed) }),
      ...(others && {
        fileInfo: others.map((number) => ({ ...addressed(number), name: files.get(number)?.name ?? '附件' })),
      }),
    })

    api.post(`${ROOT}/save`, [], (call) => {
      const { text, json } = call
      const missing = { entityNo: '归属主体', categoryNo: '事项分类', description: '事项简述' }
      for (const [field, name] of Object.entries(missing))
        if (!text(field).trim()) throw new Refusal(`${name}不能为空`)
      const annex = json<Record<string, string[]>>('demandAnnex') ?? {}
      orders.add({
        ...sentFields(call),
        ownerNo: text('entityNo'),
        executeStatus: 0,
        acceptStatus: 0,
        demanderCustomerNo: people.loggedIn(call).customerNo,
        demandAnnex: annexOf(annex.imageNoList, annex.videoNoList, annex.fileNoList),
        executeAnnex: undefined,
        acceptAnnex: undefined,
      })
    })
    api.post(
      `${ROOT}/allocate`,
      ['number'],
      orders.change((order, { text }) => {
        const [executorCustomerNo, acceptorCustomerNo] = ['executorCustomerNo', 'acceptorCustomerNo'].map(
          text,
        )
        if (!executorCustomerNo || !acceptorCustomerNo) throw new Refusal('请选择实施方和验收方')
        if (order.executorCustomerNo) throw new Refusal('该工单已分配')
        return {
          executorCustomerNo,
          acceptorCustomerNo,
          executeStatus: 1,
          acceptStatus: 1,
          plannedDuration: text('plannedDuration'),
          distributionRemark: text('distributionRemark'),
        }
      }),
    )
    api.post(
      `${ROOT}/receiveOrder`,
      ['number', 'viewType', 'executeStatus|acceptStatus'],
      orders.change((order, { text }) => {
        const track = text('viewType') === '2' ? 'accept' : 'execute'
        if (order[`${track}Status`] !== 1) throw new Refusal('该工单已被接单')
        const time = text(`${track}Time`)
        return time
          ? { [`${track}Status`]: 2, [`${track}StartTime`]: time }
          : { [`${track}Status`]: 3, [`${track}StartTime`]: daysAgo(0, '23:59') }
      }),
    )
    /* What fails its acceptance is being carried out again, and accepted again after that. */
    api.post(`${ROOT}/execute`, ['number', 'executeStatus', 'viewType'], (call) => {
      const order = orders.own(call)
      const status = Number(call.text('executeStatus'))
      if (!order.executorCustomerNo) throw new Refusal('该工单还未分配')
      orders.allow(call, order, 'executorCustomerNo')
      if (order.acceptStatus === 4 && status !== order.executeStatus) throw new Refusal(MOVED_ON)
      report(order, 'execute', call)
      if (status === 4 && order.acceptStatus === 5) orders.set(order, { acceptStatus: 2 })
    })
    api.post(`${ROOT}/accept`, ['number', 'acceptStatus', 'viewType'], (call) => {
      const order = orders.own(call, 'number', 'acceptorCustomerNo')
      if (order.executeStatus !== 4) throw new Refusal(MOVED_ON)
      report(order, 'accept', call)
      if (order.acceptStatus === 5) orders.set(order, { executeStatus: 3 })
    })
    function report(order: WorkOrder, track: 'execute' | 'accept', { text, json }: Call) {
      const [images, videos, others] = ['Image', 'Video', 'File'].map((kind) =>
        json<string[]>(`${track}${kind}NoList`),
      )
      // What has been done adds up, an acceptance takes the place of the one before.
      const before: Partial<WorkOrder> = track === 'execute' ? order : {}
      orders.set(order, {
        [`${track}Status`]: Number(text(`${track}Status`)),
        [`${track}Remark`]: text(`${track}Remark`) || before.executeRemark,
        [`${track}Annex`]: { ...before.executeAnnex, ...annexOf(images, videos, others) },
      })
    }

    /* ---- who can do it ---- */

    const nodeOf = ({ organizationMemberNo, name, children }: Unit): object => ({
      organizationMemberNo,
      name,
      children: children.map(nodeOf),
    })
    api.get('/organization/tree', ['ownerEntityType', 'ownerEntityNo'], () => ({ ldata: units.map(nodeOf) }))

    const find = (number: string, among: Unit[]): Unit | undefined =>
      among
        .flatMap((unit) => [unit, find(number, unit.children)])
        .find((unit) => unit?.organizationMemberNo === number)
    const needs = ['ownerEntityType', 'ownerEntityNo', 'belongOrganizationMemberNo', 'pageNo']
    api.get('/organization/member/list', needs, (call: Call) => ({
      ldata: page(call, find(call.text('belongOrganizationMemberNo'), units)?.people ?? []).map(
        (customerNo) => ({ customerNo, customerName: nameOf(customerNo) }),
      ),
    }))
  },
  examples: {
    'packageCustomer3/building/matter-category/add': { viewType: '1' },
    'packageCustomer3/building/matter-category/detail': {
      number: '650002',
      categoryNo: '640113',
      viewType: '1',
    },
    'packageCustomer3/building/matter-category/doMatter': {
      type: '1',
      number: '650003',
      categoryNo: '640122',
      viewType: '1',
    },
    'packageCustomer3/building/matter-category/distribution': { number: '650007' },
  },
} satisfies SampleFeature
