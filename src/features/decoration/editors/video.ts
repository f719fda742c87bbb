import type { Code } from '@/common/codes'
import type { Checks } from '@/composables/checks'
import { isEmpty } from '@/common/tools/utils'
import type { AppPageBlock } from '../block'

export interface VideoBlock extends AppPageBlock {
  videoUrl?: string
  videoMaterialFileNo?: string
  playStart?: Code
  playTime?: Code
  /** Of the screen: 1 is all of it, as is no height. */
  widthRatio?: Code
  heightRatio?: Code
  displaySizeModel?: Code
  rotationDirection?: Code
}

/** The switches of a player, and how they stand at first. */
export const switches = {
  operateButton: ['显示操作按钮', '1'],
  closeVideoButton: ['视频关闭按钮', '1'],
  muteStart: ['初始静音', '1'],
  loopPlay: ['循环播放', '0'],
  fullScreen: ['初始全屏', '0'],
  autoPlay: ['自动开始', '1'],
  autoCloseAtTheEnd: ['播放结束自动关闭', '1'],
  autoCloseWhenExitFullScreen: ['退出全屏自动关闭', '0'],
  frontDisplay: ['前置显示', '1'],
} as const

export const firstSettings = {
  displaySizeModel: '0',
  rotationDirection: '0',
  displayMode: '',
  ...Object.fromEntries(Object.entries(switches).map(([field, [, value]]) => [field, value])),
}

const isNumber = (value: unknown) => isEmpty(value) || Number.isFinite(Number(value))

export const videoChecks = ({ videoUrl, playStart, playTime, widthRatio }: VideoBlock): Checks => [
  [!videoUrl, '请选择视频'],
  [!isNumber(playStart), '播放起始位置必须为数字'],
  [!isNumber(playTime), '播放时长必须为数字'],
  [!Number(widthRatio), '请输入视频宽度'],
]
