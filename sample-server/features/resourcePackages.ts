/*
 * Lists the quota packages of sellers and tells what is left of them. Use is never written down
 * here: `usedOf` counts codes, visits, goods and orders on each request, `quotaOf` subtracts that
 * from one package, and `leftOf` sums up the valid packages. Both handlers build on these, so
 * their figures follow any change in the underlying collections.
 */
import type { SampleFeature } from '..'
import { isWithin, type Row } from '../collection'
import { isValid, type Resource, type ResourcePackage } from '../data/resourcePackages'

/** In the totals of a seller, each kind of quota has names of its own. */
const totals: Record<Resource, [total: string, available: string]> = {
  qrCodeHoldQuantity: ['totalQRCodeHoldQuantity', 'availableQRCodeHoldQuantity'],
  qrCodeScanTimes: ['totalQRCodeScanTimeQuantity', 'availableQRCodeScanTimes'],
  productHoldQuantity: ['totalProductHoldQuantity', 'availableProductHoldQuantity'],
  shopOrderQuantity: ['totalProductScanTimeQuantity', 'availableProductScanTimes'],
}
/**
 * Derived from `totals`, so the package details and the totals cover the same kinds in the same
 * order.
 */
const kinds = Object.keys(totals) as Resource[]

/** What sellers may use, for how long, and what is left of it. */
export default {
  serve(api, { entities, resourcePackages, codes, goods, orders }) {
    const inviteCodeOf = ({ ownerNo }: ResourcePackage) => entities.find(ownerNo)?.inviteCode

    function usedOf(
      { ownerNo, validityStartTime, validityEndTime }: ResourcePackage,
      kind: Resource,
    ): number {
      // Rows are attributed to the entity of type `'3'` that `above` finds for their owner, so a
      // row need not name the seller itself to count.
      const isTheirs = (row: Row) => entities.above(row.ownerNo, '3')?.number === ownerNo
      const isMeanwhile = (time: string) => isWithin(time, validityStartTime, validityEndTime)
      const flexible = () => codes.rows.filter((code) => code.type === '0' && isTheirs(code))
      // Functions rather than lists, so only the kind asked for is counted. Codes and goods are
      // counted as they stand now, whatever the period of the package, while scans and orders
      // count only if they fall within it. Sub-codes do not use up the number of codes held, but
      // their scans do count.
      const used: Record<Resource, () => unknown[]> = {
        qrCodeHoldQuantity: () => flexible().filter((code) => !code.parentNo && !codes.isDeleted(code)),
        qrCodeScanTimes: () =>
          flexible()
            .flatMap(codes.visitsOf)
            .filter(({ createTime }) => isMeanwhile(createTime)),
        productHoldQuantity: () => goods.rows.filter(isTheirs),
        shopOrderQuantity: () =>
          orders.rows.filter((order) => isMeanwhile(order.orderTime) && isTheirs(order)),
      }
      return used[kind]().length
    }
    const quotaOf = (row: ResourcePackage, kind: Resource) => {
      // A kind that the package does not mention has a total of 0. Use beyond the quota is cut off
      // at 0: with a total of 100 and 130 used, 0 is available, not -30.
      const totalQuantity = row.quotas[kind] ?? 0
      return { totalQuantity, availableQuantity: Math.max(totalQuantity - usedOf(row, kind), 0) }
    }
    /** Of all packages that are valid. */
    const leftOf = (rows: ResourcePackage[], kind: Resource) =>
      rows
        .filter((row) => isValid(row) && row.quotas[kind])
        .map((row) => quotaOf(row, kind))
        .reduce(
          ([total, available], quota) => [total + quota.totalQuantity, available + quota.availableQuantity],
          [0, 0],
        )

    api.get(
      '/resourcePackage/list',
      ['backgroundType'],
      resourcePackages.list({
        same: { type: 'type', subType: 'subType', ownerNo: 'sellerEntityNo' },
        // Each condition that is left empty is skipped, except the first, which limits the list to
        // packages of the caller's entities.
        where: (row, call) =>
          entities.theirs(call).includes(row.ownerNo) &&
          (!call.text('conditionValue') || inviteCodeOf(row) === call.text('conditionValue')) &&
          isWithin(row.validityStartTime, call.text('sendStartTime'), call.text('sendEndTime')) &&
          isWithin(row.validityEndTime, call.text('invalidStartTime'), call.text('invalidEndTime')),
        // The resource map omits kinds without a quota, so a reader must not expect all four.
        show: (row) => ({
          ...row,
          isValid: isValid(row),
          entityInviteCode: inviteCodeOf(row),
          entityOwner: entities.find(row.ownerNo)?.name,
          resourceMap: Object.fromEntries(
            kinds.filter((kind) => row.quotas[kind]).map((kind) => [kind, quotaOf(row, kind)]),
          ),
        }),
        // `leftOf` returns the total and then the available amount, the same order as the names in
        // `totals`, so the position links them. For `productHoldQuantity`, `[100, 40]` becomes
        // `totalProductHoldQuantity: 100` and `availableProductHoldQuantity: 40`.
        beside: (rows) =>
          Object.fromEntries(
            kinds.flatMap((kind) => leftOf(rows, kind).map((amount, at) => [totals[kind][at], amount])),
          ),
      }),
    )
    api.get('/resourcePackage/getResourcePackInfo', [], ({ text }) => {
      const rows = resourcePackages.rows.filter(({ ownerNo }) => ownerNo === text('sellerEntityNo'))
      // Needs a total above 0, so a seller without a valid package of this kind is not reported as
      // having reached a limit: `[100, 0]` is used up, `[0, 0]` is not.
      const isUsedUp = (kind: Resource) => {
        const [total, available] = leftOf(rows, kind)
        return !!total && !available
      }
      return {
        mdata: {
          shopOrderReachLimit: isUsedUp('shopOrderQuantity'),
          productQuantityReachLimit: isUsedUp('productHoldQuantity'),
          holdQuantityReachLimit: isUsedUp('qrCodeHoldQuantity'),
          camBePurchased: true,
          productResourcePackageProductNo: goods.sample.number,
        },
      }
    })
  },
  examples: {
    'packageManager1/equityPackage/listForSeller': { sellerEntityNo: '800001', backgroundType: '3' },
  },
} satisfies SampleFeature
