/*
 * Lists sample providers made by one helper, which fills in owner, logo, place and status, so that
 * entries differ by number, name and age. The first entry adds a customer with registration and
 * store details; the others leave these out, so readers have to cope with both shapes.
 */
import type { Row } from '../collection'
import { picture } from '../pictures'
import { daysAgo } from '../time'

/** Who serves shops. */
export interface Provider extends Row {
  name: string
  logoNo: string
  logoUrl: string
  createTime: string
  placeOfAttri: string
  status: string | number
  orgInfoRegister?: object
  storeInfo?: object
}

const logoUrl = picture('logo.svg')

const provider = (number: string, name: string, createTime: string): Provider => ({
  number,
  name,
  createTime,
  logoUrl,
  ownerNo: '100001',
  logoNo: '550000',
  placeOfAttri: '杭州',
  status: 2,
})

/**
 * The generated ones run from 940010, created 60 days ago, to 9400110, created 70 days ago, with
 * names counted from 1 to 11.
 */
export const providers: Provider[] = [
  {
    ...provider('940001', '湖畔鉴定服务中心', daysAgo(3)),
    customerNo: '300108',
    orgInfoRegister: {
      name: '杭州湖畔鉴定有限公司',
      uniformCreditCode: '91330100MA00000X0X',
      realName: '赵一诺',
      idNumber: '11010519491231002X',
      businessLicenseImgNo: '550000',
      businessLicenseImgUrl: logoUrl,
      portraitImgNo: '550000',
      portraitImgUrl: logoUrl,
      nationalEmblemImgNo: '550000',
      nationalEmblemImgUrl: logoUrl,
    },
    storeInfo: {
      name: '湖畔鉴定·龙井路店',
      mobilePhone: '0571-00000826',
      address: '龙井路 18 号',
      imgNoList: ['550000'],
      imgUrlList: [logoUrl],
      certificateNo: '550000',
      certificateUrl: logoUrl,
    },
  },
  provider('940002', '满觉陇仓配', daysAgo(40)),
  ...Array.from({ length: 11 }, (_, at) => provider(`94001${at}`, `城西服务站${at + 1}`, daysAgo(60 + at))),
]
