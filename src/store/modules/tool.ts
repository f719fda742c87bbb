import { defineStore } from 'pinia'
import { get } from '@/common/api/base'
import { field } from '../state'

/** The share domain, and what the share pages hand to each other. */
export const useToolStore = defineStore('tool', () => {
  const [domain, setDomainFunc] = field('')
  const [shareUrl, setShareUrl] = field('')
  const [formatParams, setFormatParams] = field('')
  const [currentRouter, setCurrentRouter] = field('')
  const [currentParams, setCurrentParams] = field<Record<string, unknown>>({})
  const [wxShare, setWxShareFunc] = field('')
  /** Only its changes mean something. */
  const [showTab, setShowTab] = field(true)

  async function getDomainFunc(): Promise<void> {
    if (domain.value) return
    const { mdata } = await get<{ mdata: { domain: string } }>('/tool/getDomain')
    setDomainFunc(mdata?.domain)
  }

  /** The route behind the number of a shared code. */
  async function getWxShareFunc(number?: string): Promise<void> {
    if (!number) return setWxShareFunc('')
    const { mdata } = await get<{ mdata: { param: string } }>('/param/info', { number })
    setWxShareFunc(mdata?.param)
  }

  return {
    domain,
    shareUrl,
    formatParams,
    currentRouter,
    currentParams,
    wxShare,
    showTab,
    setDomainFunc,
    setShareUrl,
    setFormatParams,
    setCurrentRouter,
    setCurrentParams,
    setWxShareFunc,
    setShowTab,
    getDomainFunc,
    getWxShareFunc,
  }
})
