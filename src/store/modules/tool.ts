import { defineStore } from 'pinia'
import { getRecord } from '@/common/api/base'
import { fact } from '../fact'
import { tenant } from '../owner'
import { field } from '../state'

/** The share domain, the last link that was made with it, and where a shared code leads. */
export const useToolStore = defineStore('tool', () => {
  const [domain, setDomainFunc] = field('')
  const [shareUrl, setShareUrl] = field('')
  const [formatParams, setFormatParams] = field('')
  const [currentRouter, setCurrentRouter] = field('')
  const [currentParams, setCurrentParams] = field<Record<string, unknown>>({})
  const [wxShare, setWxShareFunc] = field('')

  const { known: getDomainFunc } = fact({
    of: tenant,
    ask: (options) => getRecord<{ domain: string }>('/tool/getDomain', {}, options),
    hold: (answer) => setDomainFunc(answer.domain),
  })

  /** The route behind the number of a shared code. */
  async function getWxShareFunc(number?: string): Promise<void> {
    if (!number) return setWxShareFunc('')
    const { param } = await getRecord<{ param: string }>('/param/info', { number })
    setWxShareFunc(param)
  }

  return {
    domain,
    wxShare,
    setDomainFunc,
    getDomainFunc,
    getWxShareFunc,

    /* For others. */
    shareUrl,
    formatParams,
    currentRouter,
    currentParams,
    setShareUrl,
    setFormatParams,
    setCurrentRouter,
    setCurrentParams,
    setWxShareFunc,
  }
})
