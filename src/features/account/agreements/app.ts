import { shallowRef, type ShallowRef } from 'vue'
import { getRecord, tenantKnown } from '@/common/api/base'
import { $storage } from '@/common/storage'
import { usePage } from '@/platform/usePage'
import type { AgreementApp } from './text'

/** The app whose agreement the page shows: the one it was opened for, else the current one. */
export function useAgreementApp(): ShallowRef<AgreementApp> {
  const { query } = usePage<{ appNumber: string }>()
  const app = shallowRef<AgreementApp>({})
  async function load() {
    await tenantKnown()
    app.value = await getRecord<AgreementApp>('/app/info', {
      number: query.appNumber || $storage.get('appNo'),
    })
  }
  void load()
  return app
}
