import { baseHeaders, chosenOrigin, sessionHeaders, TENANT_PATH } from '@/common/installation'
import { manifest } from '@/common/manifest'
import { $storage } from '@/common/storage'
import { banner } from '@/common/tools/picture'
import { findRoute } from '@/pages/routeTable'
import { askAhead } from '@/platform/ahead'
import { parseUrl } from '@/platform/query'

/* Small, so that it runs while the app itself is on its way. What the first page will wait for starts here. */

const { route } = parseUrl(location.pathname.slice(manifest.base.length))

/** The answer tells the home page, too: the picture at its head needn't wait until the app draws it. */
async function fetchPicture(answer: Response): Promise<void> {
  const [, url] = /"imgUrl":("(?:[^"\\]|\\.)+")/.exec(await answer.clone().text()) ?? []
  if (url) new Image().src = banner(JSON.parse(url))
}

if (!$storage.get('appNo')) {
  const url = `${chosenOrigin()}${TENANT_PATH}?_selectRealEstateNo=`
  const headers = { ...baseHeaders(), ...sessionHeaders($storage.get('token') ?? '') }
  const answer = askAhead({ url, headers })
  if (!route || route === manifest.homePath) void answer.then(fetchPicture).catch(() => {})
}

/* The app needs the table of its pages at once. What is amiss with a page is told when it opens it. */
void findRoute(route)
  .then((page) => void page?.load?.().catch(() => {}))
  .catch(() => {})
  .then(() => import('./main'))
  .catch(reportError)
