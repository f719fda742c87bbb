import { baseHeaders, chosenOrigin, sessionHeaders, TENANT_PATH } from '@/common/installation'
import { manifest } from '@/common/manifest'
import { $storage } from '@/common/storage'
import { findRoute } from '@/pages/routeTable'
import { askAhead } from '@/platform/ahead'
import { parseUrl } from '@/platform/query'

/* Small, so that it runs while the app itself is on its way. What the first page will wait for starts here. */

void import('./main').catch(reportError)

if (!$storage.get('appNo')) {
  const url = `${chosenOrigin()}${TENANT_PATH}?_selectRealEstateNo=`
  askAhead({ url, headers: { ...baseHeaders(), ...sessionHeaders($storage.get('token') ?? '') } })
}

/** Its failure is the app's to tell, when it opens the page. */
const { route } = parseUrl(location.pathname.slice(manifest.base.length))
void findRoute(route)
  .then((page) => page?.load?.())
  .catch(() => {})
