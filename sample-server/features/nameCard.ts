import type { SampleFeature } from '..'
import { owner } from '../api'
import type { Row } from '../collection'
import { picture } from '../pictures'
import { daysAgo } from '../time'

/** Electronic business cards. */
export default {
  serve(api, { owned, entities }) {
    const cards = [
      {
        number: '730001',
        ownerNo: '300001',
        usageType: '0',
        priority: 100,
        style: 1,
        name: '林小满',
        rankTitle: '首席品茶师',
        mobilePhone: '13800000000',
        weChatId: 'linxiaoman',
        email: 'xiaoman@shanwai.example',
        companyName: '杭州山外文化创意有限公司',
        address: '浙江省杭州市西湖区龙井路18号',
        avatarUrl: picture('avatar/1.svg'),
        createTime: daysAgo(50, '10:12'),
        updateTime: daysAgo(4, '09:30'),
      },
      {
        number: '730002',
        ownerNo: '100001',
        usageType: '0',
        priority: 100,
        style: 1,
        name: '叶知秋',
        rankTitle: '茶器顾问',
        mobilePhone: '13900000000',
        companyName: '杭州山外文化创意有限公司',
        address: '浙江省杭州市西湖区龙井路18号',
        createTime: daysAgo(90, '10:00'),
        updateTime: daysAgo(30, '10:00'),
      },
    ]
    owned('名片', cards, { seenBy: () => true }).serve(api, {
      list: '/businessCard/list',
      detail: ['/businessCard/info', '/businessCard/detail'],
      save: '/businessCard/edit',
      delete: '/businessCard/delete',
      required: ['name', 'mobilePhone', 'address', ...owner],
      same: ['usageType'],
      where: ({ ownerNo = '', makerNo = '' }: Row, call) =>
        entities.of(call).includes(ownerNo) || (!!makerNo && makerNo === call.text('operateEntityNo')),
    })
  },
  examples: {
    'packageCustomer1/name-card/detail': { cardNo: '730001' },
    'packageCustomer1/name-card/list': {
      operateEntityType: '7',
      operateEntityNo: '300001',
      operatedEntityType: '7',
      operatedEntityNo: '300001',
      type: 'user',
    },
    'packageCustomer1/name-card/add': { type: 'user', entityType: '7', entityNo: '300001' },
  },
} satisfies SampleFeature
