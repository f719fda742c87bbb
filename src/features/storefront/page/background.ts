import type { CSSProperties } from 'vue'
import { sameCode, isOn } from '@/common/codes'
import { isOnTheWeb } from '@/common/tools/webView'
import { gradient } from '../blocks/look'
import type { ConfiguredPage, Ground } from './records'

const picture = (url: unknown): string | undefined =>
  isOnTheWeb(url) ? `url(${JSON.stringify(url)})` : undefined

/** Colours and gradients only: nothing that loads anything. */
export const isHarmlessBackground = (css?: string | null): boolean =>
  !/url|image-set|[;{}\\]/i.test(css ?? '')

/** The background of a configured page. It stays while the content scrolls, unless it is tiled. */
export function backgroundOf(config: Partial<ConfiguredPage> | undefined): {
  style: CSSProperties
  scrolls: boolean
} {
  const typed = sameCode(config?.backgroundType, 1) ? config?.backgroundColorCss : undefined
  const css = isHarmlessBackground(typed) ? typed : undefined
  const image = sameCode(config?.backgroundType, 2) ? picture(config?.backgroundMaterialUrl) : undefined
  const own = picture(config?.otherConfigInfo?.backgroundUrl)
  const tiled = !!image && isOn(config?.backgroundImgTile)
  if (css && !own) return { style: { background: css, backgroundSize: '100% 100%' }, scrolls: false }
  if (!image && !own) return { style: {}, scrolls: false }
  return {
    style: {
      backgroundImage: own ?? image,
      backgroundRepeat: tiled ? 'repeat' : String(config?.['background-repeat'] ?? 'no-repeat'),
      backgroundSize: tiled
        ? '100% auto'
        : image
          ? '100% 100%'
          : String(config?.['background-size'] ?? 'cover'),
    },
    scrolls: tiled,
  }
}

/** What stands behind a block, where its tenant has set something: two colours or a picture. */
export function groundOf(block: Ground): string | undefined {
  if (sameCode(block.groundColorType, 1))
    return gradient(180, block.firstBackGroundColor, block.secondBackGroundColor)
  const image = sameCode(block.groundColorType, 2) && picture(block.backGroundColorUrl)
  return image ? `center / cover ${image}` : undefined
}
