/** What a shop can promise its buyers. */
export const guaranteeGroups = [
  {
    label: '发货保证',
    guarantees: [
      { value: '10001', label: '全场包邮', text: '所有商品提供包邮，除偏远地区外。' },
      { value: '10002', label: '预约配送', text: '支付成功后，消费者可预约30天内的配送时间' },
    ],
  },
  {
    label: '售后无忧保障',
    guarantees: [
      { value: '20001', label: '七天退换', text: '满足相应条件时，消费者可申请7天无理由退换货。' },
      {
        value: '20002',
        label: '退货包运费',
        text: '订单发货后90天内如果申请退货退款或换货，收货后如不满意，可以免费退货',
      },
      { value: '20003', label: '送货入户并安装', text: '商家承诺“送货入户并安装”服务。' },
      { value: '20004', label: '送货入户', text: '商家承诺“送货入户”服务' },
      {
        value: '20005',
        label: '坏果包赔',
        text: '若签收时发现商品有变质、腐烂、破损等情况，可在24小时内申请退款。',
      },
      { value: '20006', label: '全国联保', text: '品牌方售后电话报修，直达品牌售后' },
      {
        value: '20007',
        label: '缺重包退',
        text: '若发现商品有缺斤少两的情况，可在快递签收24小时内提供有效凭证申请售后。',
      },
    ],
  },
  {
    label: '其他保障',
    guarantees: [
      { value: '30001', label: '免税费（包税费）', text: '此商品的海关税费由商家承担。' },
      { value: '30002', label: '正品发票', text: '购买成功后，商家承诺为您开具正品发票。' },
    ],
  },
]

export const guaranteeNames = (codes: string[]): string =>
  guaranteeGroups
    .flatMap(({ guarantees }) => guarantees)
    .filter(({ value }) => codes.includes(value))
    .map(({ label }) => label)
    .join('、')
