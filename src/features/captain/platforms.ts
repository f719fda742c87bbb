import { ref, type Ref } from 'vue'
import { getRows } from '@/common/api/base'
import type { Code, CodeRow } from '@/common/codes'

export type Platform = CodeRow & { iconUrl?: string }

/** The outside platforms on which commissions are earned. */
export async function getPlatforms(): Promise<Platform[]> {
  const rows = await getRows<{ code: Code; label: string; iconUrl?: string }>('/productOrder/getAllianceList')
  return rows.map(({ code, ...platform }) => ({ ...platform, value: String(code) }))
}

/**
 * The platforms as tabs of a list. Its source asks for the one that was chosen, or else for the first; without any there
 * is nothing to ask for: `const allianceType = await platformOf(query)`
 */
export function usePlatforms(chosen: Ref<string>) {
  const platforms = ref<Platform[]>([])

  async function platformOf({ allianceType }: Record<string, unknown>): Promise<string> {
    if (!platforms.value.length) platforms.value = await getPlatforms()
    return String(allianceType || (chosen.value ||= platforms.value[0]?.value ?? ''))
  }

  return { platforms, platformOf }
}
