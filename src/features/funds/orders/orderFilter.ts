import { getRows } from '@/common/api/base'
import { isOn, optionsOf, sameCode, type Code, type CodeRow } from '@/common/codes'
import { party } from '@/common/tables'
import type { FilterField } from '@/components/znb-filter/fields'
import { useAnswer } from '@/composables/useRecord'
import { useOperator } from '@/store/acting'
import { orderPartyTypeInfo } from '../codes'
import { kindOf } from './order'

export const noOrderFilter = () => ({
  searchType: '2',
  searchContent: '',
  status: '',
  startCreateTime: '',
  endCreateTime: '',
  startFinishTime: '',
  endFinishTime: '',
  entityType: '',
  businessEntityNo: '',
})

/** With the type of the orders, which belongs to the page that lists them. */
type Values = ReturnType<typeof noOrderFilter> & { type: string }

interface Business {
  number: string
  name?: string
  inviteCode?: string
  withdrawPaymentType?: Code
}

const everything: CodeRow = { value: '', label: '全部' }
const types = [
  everything,
  ...['3', '5', '6', '2', '1'].map((value) => ({ value, label: kindOf(value)!.name })),
]
const format = 'YYYY-MM-DD HH:mm:ss'

const search: FilterField<Values> = {
  type: 'search',
  name: 'searchContent',
  kindName: 'searchType',
  kinds: [
    { value: '0', label: '充值申请编号' },
    { value: '1', label: '主体编号' },
    { value: '2', label: '邀请码', placeholder: '请输入主体邀请码' },
  ],
}
const created: FilterField<Values> = {
  type: 'range',
  label: '申请时间',
  format,
  name: 'startCreateTime',
  endName: 'endCreateTime',
}

/** Recharges can't be found by the time of their execution. */
const hasFinishRange = (type: string) => !!kindOf(type) && !sameCode(type, 1)

/** What all lists of fund orders can be filtered by. The system also chooses the type, and whose orders they are. */
export function useOrderFields(): (values: Values) => FilterField<Values>[] {
  const isSystem = useOperator().isRole(party.system)
  const { record: businesses, load } = useAnswer(async () => {
    const query = { pageNo: 1, pageSize: 100 }
    const rows = await getRows<Business>('/systemBackground/getBusinessEntityList', query)
    return rows.map(({ number, name = '', inviteCode = '', withdrawPaymentType }) => ({
      value: number,
      label: `${isOn(withdrawPaymentType) ? '(代付)' : ''}${name} (邀请码：${inviteCode})`,
    }))
  })

  return ({ type }) => {
    const kind = kindOf(type)
    const fields: FilterField<Values>[] = [search, created]
    if (kind && hasFinishRange(type)) {
      const names = { name: 'startFinishTime', endName: 'endFinishTime' } as const
      fields.push({ type: 'range', label: kind.finishLabel, format, ...names })
    }
    if (!isSystem) return fields
    fields.push({
      type: 'choice',
      name: 'type',
      label: '订单类型',
      options: types,
      changed(values) {
        values.status = ''
        if (!hasFinishRange(values.type)) values.startFinishTime = values.endFinishTime = ''
      },
    })
    if (kind)
      fields.push({ type: 'choice', name: 'status', label: '申请状态', options: kind.states, clears: true })
    return [
      ...fields,
      {
        type: 'choice',
        name: 'entityType',
        label: '主体类型',
        options: [everything, ...optionsOf(orderPartyTypeInfo)],
      },
      { type: 'select', name: 'businessEntityNo', label: '归属业务方', options: businesses.value, load },
    ]
  }
}
