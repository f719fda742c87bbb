import type { Checks } from '@/composables/checks'

/** A search for a kind of number needs the number. */
export const numberMissing = ({
  searchNo,
  searchNoType,
}: {
  searchNo: string
  searchNoType: string
}): Checks => [[searchNoType && !searchNo, '请输入编号']]
