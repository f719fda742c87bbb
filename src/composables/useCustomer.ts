import { computed } from 'vue'
import { usePage } from '@/platform/usePage'
import { useInfoStore } from '@/store/modules/info'

/**
 * The user's own record, for what shows it. Others change it, too, such as its balances: it is asked for again, in silence,
 * whenever the page comes on screen and it is older than a few seconds.
 */
export function useCustomer() {
  const info = useInfoStore()
  const { page, onShow } = usePage()
  const update = () => info.customerKnown({ background: true, maxAge: 5000 })
  onShow(update)
  if (page.shown) void update() // a part that has come later
  return computed(() => info.userInfoForSeller)
}
