import type { SampleFeature } from '..'
import { Collection, isWithin, type Row } from '../collection'
import { daysAgo } from '../time'

interface ResourcePackage extends Row {
  ownerNo: string
  type: string
  subType: string
  displayName: string
  isValid: boolean
  validityStartTime: string
  validityEndTime: string
  resourceMap: Record<string, { totalQuantity: number; availableQuantity: number }>
}

const quota = (totalQuantity: number, availableQuantity: number) => ({ totalQuantity, availableQuantity })

const packages: ResourcePackage[] = [
  {
    number: '986001',
    ownerNo: '800001',
    type: '1',
    subType: '12',
    displayName: '独立店年套餐（高级包）',
    isValid: true,
    validityStartTime: daysAgo(40),
    validityEndTime: daysAgo(-325),
    resourceMap: { productHoldQuantity: quota(500, 462), shopOrderQuantity: quota(10000, 9318) },
  },
  {
    number: '986002',
    ownerNo: '800001',
    type: '0',
    subType: '1',
    displayName: '灵活码月套餐（高级包）',
    isValid: true,
    validityStartTime: daysAgo(12),
    validityEndTime: daysAgo(-18),
    resourceMap: { qrCodeHoldQuantity: quota(50, 41), qrCodeScanTimes: quota(5000, 3874) },
  },
  {
    number: '986003',
    ownerNo: '800002',
    type: '0',
    subType: '0',
    displayName: '灵活码月套餐（免费包）',
    isValid: false,
    validityStartTime: daysAgo(75),
    validityEndTime: daysAgo(45),
    resourceMap: { qrCodeHoldQuantity: quota(3, 1), qrCodeScanTimes: quota(300, 0) },
  },
]

/** In the totals of a seller, each kind of quota has names of its own. */
const totals = {
  qrCodeHoldQuantity: ['totalQRCodeHoldQuantity', 'availableQRCodeHoldQuantity'],
  qrCodeScanTimes: ['totalQRCodeScanTimeQuantity', 'availableQRCodeScanTimes'],
  productHoldQuantity: ['totalProductHoldQuantity', 'availableProductHoldQuantity'],
  shopOrderQuantity: ['totalProductScanTimeQuantity', 'availableProductScanTimes'],
}

/** What sellers may use, and for how long. */
export default {
  serve(api, { entities }) {
    const all = new Collection('权益包', packages)
    const inviteCodeOf = ({ ownerNo }: ResourcePackage) => entities.find(ownerNo)?.inviteCode

    api.get(
      '/resourcePackage/list',
      ['backgroundType'],
      all.list({
        same: { type: 'type', subType: 'subType', ownerNo: 'sellerEntityNo' },
        where: (row, call) =>
          entities.theirs(call).includes(row.ownerNo) &&
          (!call.text('conditionValue') || inviteCodeOf(row) === call.text('conditionValue')) &&
          isWithin(row.validityStartTime, call.text('sendStartTime'), call.text('sendEndTime')) &&
          isWithin(row.validityEndTime, call.text('invalidStartTime'), call.text('invalidEndTime')),
        show: ({ ownerNo, ...row }) => ({
          ...row,
          entityInviteCode: inviteCodeOf({ ownerNo, ...row }),
          entityOwner: entities.find(ownerNo)?.name,
        }),
        beside: (rows) =>
          Object.fromEntries(
            Object.entries(totals).flatMap(([kind, [total, available]]) => {
              const held = rows.filter(({ isValid }) => isValid).flatMap((row) => row.resourceMap[kind] ?? [])
              return [
                [total, held.reduce((sum, { totalQuantity }) => sum + totalQuantity, 0)],
                [available, held.reduce((sum, { availableQuantity }) => sum + availableQuantity, 0)],
              ]
            }),
          ),
      }),
    )
  },
  examples: {
    'packageManager1/equityPackage/listForSeller': { sellerEntityNo: '800001', backgroundType: '3' },
  },
} satisfies SampleFeature
