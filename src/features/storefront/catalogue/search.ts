import { $nRouter } from '@/common/tools/router'
import { platformsOf, type BlockPlatforms } from '@/actions/allianceBuying'

/** Opens the search over the platforms that a block names. */
export function openSearch(platforms?: BlockPlatforms): void {
  if (!platforms) return
  void $nRouter.push('/packageCustomer2/shopping/index', {
    shopImgSearch: true,
    defaultPlatform: platforms.defaultPlatformType,
    platformTypesList: platformsOf(platforms).codes,
  })
}
