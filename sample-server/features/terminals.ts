import type { SampleFeature } from '..'
import { operator, owner } from '../api'
import { sentFields } from '../collection'

/** The programs through which people reach the apps. */
export default {
  serve(api, { terminals, entities }) {
    terminals.serve(api, {
      list: '/terminal/list',
      detail: '/terminal/detail',
      save: '/terminal/edit',
      delete: '/terminal/delete',
      needs: operator,
      required: ['name', 'type', ...owner],
      where({ number, ownerNo = '' }, { text }) {
        const sought = [number, ownerNo, entities.find(ownerNo)?.inviteCode][Number(text('searchType'))]
        return (sought ?? '').includes(text('searchContent'))
      },
      keep: (call) => ({ ...sentFields(call), entityInfo: entities.infoOf(call.text('ownerEntityNo')) }),
    })
  },
  examples: { 'packageManager1/app-manage/terminal-manage/detail': { number: '1' } },
} satisfies SampleFeature
