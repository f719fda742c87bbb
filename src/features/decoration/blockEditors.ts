import type { BlockEditorTable } from './registry'

const white = 'rgba(255,255,255,1)'

export default {
  10: {
    load: () => import('./editors/PageHeader.vue'),
    empty: { firstBackGroundColor: white, secondBackGroundColor: white },
  },
} satisfies BlockEditorTable
