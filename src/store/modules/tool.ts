import { defineStore } from 'pinia'
import { getRecord } from '@/common/api/base'
import { fact } from '../fact'
import { tenant } from '../owner'
import { field } from '../state'

/** The share domain, and what the share pages hand to each other. */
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
    shareUrl,
    formatParams,
    currentRouter,
    currentParams,
    wxShare,
    setDomainFunc,
    setShareUrl,
    setFormatParams,
    setCurrentRouter,
    setCurrentParams,
    setWxShareFunc,
    getDomainFunc,
    getWxShareFunc,
  }
})
