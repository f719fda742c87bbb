import { $nRouter } from '@/common/tools/router'

/** Codes of blocks: 1 goods of the platform, 2 Taobao, 3 JD, 4 Pinduoduo. */
export interface SearchPlatforms {
  defaultPlatformType?: string | number
  platformTypes?: (string | number)[]
}

/** Opens the search over the platforms that a block names. */
export function openSearch(platforms?: SearchPlatforms): void {
  if (!platforms) return
  const { defaultPlatformType, platformTypes = [] } = platforms
  const all = [defaultPlatformType, ...platformTypes].filter((code) => code !== undefined).map(Number)
  void $nRouter.push('/packageCustomer2/shopping/index', {
    shopImgSearch: true,
    defaultPlatform: defaultPlatformType,
    platformTypesList: [...new Set(all)].sort((one, other) => one - other),
  })
}
