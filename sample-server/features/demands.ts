import type { SampleFeature } from '..'
import { operator, Refusal, type Call } from '../api'
import { Collection, sentFields } from '../collection'
import { dossiers, proposedFees, waiting, type Demand, type Dossier, type Task } from '../data/demands'

/** The list's own codes for the states of a demand. */
const searched: Record<string, (demand: Demand) => boolean> = {
  0: ({ orderReceiveStatus }) => !orderReceiveStatus,
  1: ({ orderReceiveStatus }) => !!orderReceiveStatus,
  2: ({ distributeStatus }) => distributeStatus === 0,
  3: ({ distributeStatus, orderReceiveStatus }) => distributeStatus === 1 && !orderReceiveStatus,
  4: ({ distributeStatus }) => distributeStatus === 2,
  5: ({ incomingStatus }) => incomingStatus === 3,
}

/** Customers ask for money, distributors hand that to shops as tasks, shops take them, auditors check the papers. */
export default {
  serve(api, sample) {
    const { demands, demandTasks: tasks, demandHandlers: handlers } = sample
    const { entities, people, shops, providers, goods, urlOf } = sample
    const files = new Collection<Dossier>('进件单', dossiers)

    const image = (imgNo: string) => ({ imgNo, imgUrl: urlOf(imgNo) })
    const handler = (customerNo: string, type: string) =>
      handlers.rows.find((one) => one.type === type && one.relatedCustomerNo === customerNo)
    const isHandler = (customerNo: string, type: string) => !!handler(customerNo, type)
    /** Distributors of the second rank see what those of the first have left to them, and nobody what they have ignored. */
    const isForDistributor = ({ visibleLevel, isIgnored }: Demand, { text }: Call) =>
      text('operatedEntityType') !== '7' ||
      (!isIgnored && Number(handler(text('operatedEntityNo'), '0')?.rank ?? Infinity) <= visibleLevel + 1)

    /** Customers see their own, unless they are there to look after those of others. */
    const isShown = (customerNo: string, call: Call, helper: string) =>
      call.text('operatedEntityType') !== '7' ||
      customerNo === call.text('operatedEntityNo') ||
      isHandler(call.text('operatedEntityNo'), helper)

    /* ---- demands ---- */

    const takenTask = ({ number }: Demand) =>
      tasks.rows.find(({ demandNo, status }) => demandNo === number && status === 2)
    const dossierOf = ({ number }: Demand) => files.rows.find(({ demandNo }) => demandNo === number)

    const show = ({ imgNoList, settings: _, ...demand }: Demand) => ({
      ...demand,
      entityInfo: entities.infoOf(demand.customerNo),
      imgUrl: imgNoList[0] && image(imgNoList[0]).imgUrl,
      deliveryOrderNo: files.rows
        .filter(({ demandNo }) => demandNo === demand.number)
        .map(({ number }) => number),
    })
    function showDetail(demand: Demand) {
      const { rateInfo, sellerShopNo = '', updateTime } = takenTask(demand) ?? {}
      return {
        ...show(demand),
        imgInfoList: demand.imgNoList.map(image),
        expenseInfo: rateInfo && {
          ...rateInfo.basicInfoFee,
          ...rateInfo.applyForFee,
          shopInfo: entities.nameOf(sellerShopNo),
          orderReceivingTime: updateTime,
          serviceChargeStatus: demand.serviceChargeStatus,
        },
      }
    }

    demands.serve(api, {
      list: '/demand/list',
      needs: [],
      where: (demand, call) =>
        (call.text('isDistributor') === 'true'
          ? isForDistributor(demand, call)
          : isShown(demand.customerNo, call, '')) &&
        (searched[call.text('searchStatusType')]?.(demand) ?? true),
      contains: ['number'],
      same: ['type'],
      time: 'createTime',
      show,
      detail: '/demand/detail',
      showDetail,
    })
    api.post(
      '/demand/save',
      ['type', 'expectedPrice', 'phone', 'operateEntityNo'],
      demands.save((call) => ({ ...sentFields(call), type: call.text('type') }), 'number', waiting),
    )

    /** Nobody in particular gets it then: whoever is quick. */
    function free(demand: Demand) {
      const rateInfo = { basicInfoFee: { amount: demand.expectedPrice }, ...proposedFees }
      tasks.add({ demandNo: demand.number, status: 0, rateInfo })
      return { distributeStatus: 2, isIgnored: true }
    }
    api.get(
      '/demand/updateVisibilityLevel',
      ['number', ...operator],
      demands.change((demand, { text }) =>
        text('visibleLevel') ? { visibleLevel: Number(text('visibleLevel')) } : free(demand),
      ),
    )

    /* ---- handing them out ---- */

    const choices = ({ text }: Call) =>
      shops.rows
        .filter(({ name, deleted }) => !deleted && name.includes(text('name')))
        .map(({ number, name }) => ({ shopNo: number, shopName: name }))

    api.get('/demand/rateInfo', ['infoType', 'number'], () => ({ mdata: proposedFees }))
    /* Distributors have shops of their own. */
    api.get('/demand/getDistributeShopList', ['type', 'demandNo', ...operator], (call) => {
      const own = handler(call.text('operatedEntityNo'), '0')?.handlerShopNoList
      return { ldata: choices(call).filter(({ shopNo }) => !own?.length || own.includes(shopNo)) }
    })
    api.get('/sellerShop/v2/queryForSelect', operator, (call) => ({ ldata: choices(call) }))

    api.post(
      '/demandTask/distribute',
      ['rateInfo', 'sellerShopNoList', 'demandNo', 'ownerEntityNo'],
      (call) => {
        const demand = demands.own(call, 'demandNo')
        if (demand.distributeStatus) throw new Refusal('该需求已分发，请刷新后查看')
        for (const sellerShopNo of call.json<string[]>('sellerShopNoList') ?? [])
          tasks.add({
            demandNo: demand.number,
            status: 1,
            sellerShopNo,
            rateInfo: call.json<Task['rateInfo']>('rateInfo'),
          })
        demands.set(demand, { distributeStatus: 1 })
      },
    )
    api.post(
      '/demandTask/cancelDistribute',
      ['number', ...operator],
      demands.change((demand) => {
        if (demand.orderReceiveStatus) throw new Refusal('店铺已接单，不能撤销')
        for (const task of tasks.rows)
          if (task.demandNo === demand.number && task.status === 1) tasks.set(task, { status: 3 })
        return { distributeStatus: 0 }
      }),
    )

    /* ---- tasks ---- */

    /** Also that of a shop whose seller the customer is. */
    function isOf({ sellerShopNo, status }: Task, call: Call): boolean {
      if (call.text('operatedEntityType') === '7')
        return status > 0 && entities.theirs(call).includes(sellerShopNo ?? '')
      return !sellerShopNo || entities.of(call).includes(sellerShopNo)
    }
    const showTask = ({ rateInfo: _, ...task }: Task) => {
      const { type, title, expectedPrice, incomingStatus, loanStatus, customerNo } = demands.get(
        task.demandNo,
      )
      return {
        ...task,
        type,
        title,
        expectedPrice,
        incomingStatus,
        loanStatus,
        customerInfo: entities.infoOf(customerNo),
        sellerShopInfo: task.status === 2 ? entities.infoOf(task.sellerShopNo ?? '') : undefined,
        deliveryOrderNo: dossierOf(demands.get(task.demandNo))?.number,
        sellerProductNo: goods.rows.find(({ record }) => record?.relatedNo === task.demandNo)?.number,
      }
    }
    tasks.serve(api, {
      list: '/demandTask/list',
      where: (task, call) =>
        isOf(task, call) &&
        (!call.text('status') || String(Math.min(task.status, 3)) === call.text('status')) &&
        (!call.text('type') || demands.get(task.demandNo).type === call.text('type')),
      contains: ['demandNo'],
      time: 'updateTime',
      show: showTask,
      detail: '/demandTask/detail',
      showDetail: (task) => ({
        ...showTask(task),
        rateInfo: task.rateInfo,
        demand: showDetail(demands.get(task.demandNo)),
      }),
    })
    /* What is free is for the shop that is quick enough. */
    api.post('/demandTask/receiveOrder', ['number', 'sellerShopNo', ...operator], (call) => {
      const task = tasks.own(call)
      tasks.set(task, { status: 2, sellerShopNo: shops.get(call.text('sellerShopNo')).number })
      demands.set(demands.get(task.demandNo), { orderReceiveStatus: 1, distributeStatus: 1 })
      for (const other of tasks.rows)
        if (other.demandNo === task.demandNo && other.status < 2) tasks.set(other, { status: 5 })
    })
    api.post(
      '/demandTask/cancelCancel',
      ['number', ...operator],
      tasks.change(({ demandNo }) => {
        const demand = demands.get(demandNo)
        if (demand.orderReceiveStatus) throw new Refusal('该需求已被其他店铺接单')
        demands.set(demand, { distributeStatus: 1 })
        return { status: 1 }
      }),
    )
    api.post('/demandTask/editLoanStatus', ['number', 'loanStatus', ...operator], (call) => {
      demands.set(demands.get(tasks.own(call).demandNo), { loanStatus: Number(call.text('loanStatus')) })
    })

    /* What was left for it, as goods. */
    api.post('/demandTask/loadPawnProductInfo', ['number'], (call) => {
      const { title, content, expectedPrice: price, imgNoList } = demands.own(call)
      return {
        mdata: { title, price, stock: '1', specification: content, imgInfoList: imgNoList.map(image) },
      }
    })

    /* ---- dossiers ---- */

    api.post('/demandTask/saveSetting', ['number', 'demandNo', 'settingList', ...operator], (call) => {
      demands.set(demands.own(call, 'demandNo'), {
        settings: call.json('settingList'),
        incomingStatus: 1,
      })
    })
    api.get('/deliveryOrder/settingInfo', ['number'], (call) => ({
      ldata: demands.own(call).settings ?? [],
    }))
    api.get('/deliveryOrder/detail', ['number'], (call) => ({
      mdata: { deliveryOrderList: dossierOf(demands.own(call))?.deliveryOrderList ?? [] },
    }))
    api.post(
      '/deliveryOrder/save',
      ['saveDtoList', 'relatedDemandNo', 'auditStatus', 'ownerEntityNo'],
      (call) => {
        const demand = demands.own(call, 'relatedDemandNo')
        if (demand.incomingStatus !== 1) throw new Refusal('进件单已提交，请刷新后查看')
        const images = (numbers: unknown) => (numbers as string[]).map(image)
        const deliveryOrderList = call.json<Record<string, unknown>[]>('saveDtoList')!.map((borrower) => ({
          ...borrower,
          houseCertificateList: images(borrower.houseCertificateNoList),
          vehicleCertificateList: images(borrower.vehicleCertificateNoList),
          marriageCertificateList: images(borrower.marriageCertificateNoList),
          portraitImgUrl: image(String(borrower.portraitImgNo)).imgUrl,
          nationalEmblemImgUrl: image(String(borrower.nationalEmblemImgNo)).imgUrl,
        }))
        const known = dossierOf(demand)
        if (known) Object.assign(known, { deliveryOrderList })
        else files.add({ demandNo: demand.number, deliveryOrderList })
        demands.set(demand, { incomingStatus: Number(call.text('auditStatus')) })
      },
    )
    api.get('/deliveryOrder/list', ['pageNo', ...operator], (call) => {
      const audited = new Collection(
        '进件单',
        demands
          .shownTo(call)
          .filter(
            ({ orderReceiveStatus, customerNo }) => orderReceiveStatus && isShown(customerNo, call, '1'),
          )
          .map((demand) => {
            const dossier = dossierOf(demand)
            return {
              number: dossier?.number ?? `96${demand.number.slice(2)}`,
              deliveryOrderNo: dossier?.number,
              relatedDemandNo: demand.number,
              relatedDemandType: demand.type,
              auditStatus: String(demand.incomingStatus),
              title: demand.title,
              name: dossier?.deliveryOrderList[0]?.name ?? people.ofCustomer(demand.customerNo)?.nickname,
              expectedPrice: demand.expectedPrice,
              createTime: dossier?.createTime ?? demand.updateTime,
              sellerShopName: shops.find(takenTask(demand)?.sellerShopNo ?? '')?.name,
            }
          }),
      )
      const contains = { relatedDemandNo: 'number' }
      return audited.list({ same: ['auditStatus', 'relatedDemandType'], contains, time: 'createTime' })(call)
    })
    api.get('/deliveryOrder/audit', ['relatedDemandNo', 'auditStatus', ...operator], (call) => {
      const { text } = call
      if (text('operatedEntityType') === '7' && !isHandler(text('operatedEntityNo'), '1'))
        throw new Refusal('只有审核员可以审核')
      demands.set(demands.own(call, 'relatedDemandNo'), { incomingStatus: Number(text('auditStatus')) })
    })

    /* ---- the people who see to it ---- */

    handlers.serve(api, {
      list: '/demandHandler/list',
      same: ['type', 'rank', 'relatedServiceProviderNo'],
      contains: ['number'],
      show: ({ handlerShopNoList, ...handler }) => {
        const person = people.ofCustomer(handler.relatedCustomerNo)
        return {
          ...handler,
          relatedCustomerUserName: person?.nickname,
          relatedCustomerInviteCode: person?.inviteCode,
          relatedServiceProviderName: providers.find(handler.relatedServiceProviderNo)?.name,
          handlerShopList: handlerShopNoList.map((shopNo) => ({
            shopNo,
            shopName: shops.find(shopNo)?.name,
          })),
        }
      },
      save: ['/demandHandler/create', '/demandHandler/update'],
      delete: '/demandHandler/delete',
      needs: operator,
      required: ['type'],
    })
    api.get('/serviceProvider/queryForSelect', operator, () => ({
      ldata: providers.rows.map(({ number, name }) => ({
        serviceProviderNo: number,
        serviceProviderName: name,
      })),
    }))
  },
  examples: {
    'packageManager1/demand/detail/need-detail': { number: '980005' },
    'packageManager1/demand/detail/task-detail': { number: '970005' },
    'packageManager1/demand/add/add-pawn': { number: '980007', type: '0' },
    'packageManager1/demand/add/distribute-first': { number: '980007', type: '0' },
    'packageManager1/demand/add/distribute-sen': { demandNo: '980007', type: '0' },
    'packageManager1/demand/add/set-delivery': { number: '970002', demandNo: '980002' },
    'packageManager1/demand/add/add-delivery': { relatedDemandNo: '980005', auditStatus: '1', type: 'add' },
    'packageManager1/demand/list/shop-list': { number: '970003', demandNo: '980003' },
    'packageManager1/demand-management/edit': { type: '0', number: '950001' },
  },
} satisfies SampleFeature
