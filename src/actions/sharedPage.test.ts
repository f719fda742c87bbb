import { expect, it } from 'vitest'
import { standOn, startTestApp } from '@/testing'
import { useInfoStore } from '@/store/selfShop/info'
import { $miniShareInfo, renewShareInfo, setMiniProgramShareInfo } from './sharedPage'

it('names tenant, shop and inviter in the shared path', () => {
  startTestApp()
  const info = useInfoStore()
  info.setAppNo('A')
  info.setShopInfo({ number: 'S' })
  info.setUserInfoForSeller({ inviteCode: 'C' })
  standOn('/a/b')
  renewShareInfo()
  expect($miniShareInfo.mpShare).toEqual({
    title: '',
    imageUrl: '',
    path: '/a/b?appNo=A&shopNumber=S&sourceInviteCode=C',
  })

  setMiniProgramShareInfo({ path: '/c/d?x=1', query: { y: '茶&水' }, title: 'T' })
  expect($miniShareInfo.mpShare.path).toBe(
    `/c/d?appNo=A&shopNumber=S&x=1&y=${encodeURIComponent('茶&水')}&sourceInviteCode=C`,
  )
})
