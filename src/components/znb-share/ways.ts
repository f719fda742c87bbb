import WeChatMark from '@/components/we-chat-mark/we-chat-mark.vue'
import type { ShareScene } from '@/actions/weChatShare'
import MomentsMark from './moments-mark.vue'
import type { ShareWay } from './share-panel.vue'

export const weChatWays = (share: (scene: ShareScene) => unknown): ShareWay[] => [
  { name: 'chat', label: '微信好友', icon: WeChatMark, color: '#07c160', run: () => share('chat') },
  { name: 'moments', label: '朋友圈', icon: MomentsMark, color: '#07c160', run: () => share('moments') },
]
