/*
 * Sample accounts that receive payments, and the schemes that choose among them. `account` fills
 * in what most rows have in common, and a scheme then names accounts by their number for each
 * method of payment. The link is a plain string, so a number changed in the first list has to be
 * changed in the second one too.
 */
import type { Row } from '../collection'
import { picture } from '../pictures'
import { daysAgo } from '../time'

/** Receives what is paid to its owner. */
export interface CollectionAccount extends Row {
  /** The owner. */
  entityNo: string
  /**
   * "1" unless a row says otherwise; the account marked as old has "0", and no scheme names it.
   */
  status: string
  defaultFlag: string
  /** "1" a platform, "0" a bank, "2" within the system, "3" cash. */
  baseAccountChannelType: string
  /** "2" Alipay, "3" WeChat, banks from "100". */
  accountChannelType: string
  /** "0" online, "1" by transfer. */
  paymentType: string
  personName?: string
  accountNo?: string
  accountsBank?: string
  qrCode?: string
  phone?: string
  remark?: string
  /**
   * Lets a channel bring fields of its own, such as `appId` or `mchId` for online payment.
   */
  [field: string]: unknown
}

const SELLER = '800001'
const payee = { personName: '一集山房（杭州）茶文化有限公司', phone: '0571-88001234' }
/**
 * The three codes of the tuple stand in the order base channel, channel, payment type. `fields`
 * comes last, so a row can replace any default: the cash desk, for instance, sets another
 * `entityNo`.
 */
const account = (
  number: string,
  [baseAccountChannelType, accountChannelType, paymentType]: [string, string, string],
  fields: Partial<CollectionAccount>,
): CollectionAccount => ({
  number,
  baseAccountChannelType,
  accountChannelType,
  paymentType,
  entityNo: SELLER,
  status: '1',
  defaultFlag: '0',
  remark: '',
  createTime: daysAgo(260),
  updateTime: daysAgo(31),
  ...fields,
})

export const collectionAccounts: CollectionAccount[] = [
  account('740101', ['1', '2', '0'], {
    appId: '2026000100010001',
    aliPayPublicKey: 'MIIBIjANBgkqhkiG9w0BAQEFAAOCAQ8A',
    appPrivateKey: 'sample',
    defaultFlag: '1',
    remark: '商城在线收款',
  }),
  account('740102', ['1', '3', '0'], { appId: 'wx0000000000000001', mchId: '1600000001' }),
  account('740103', ['1', '2', '1'], {
    ...payee,
    accountNo: 'pay@yiji.example',
    qrCode: picture('qr.svg'),
    remark: '小集',
  }),
  account('740104', ['0', '100', '1'], {
    ...payee,
    accountNo: '3555 0000 0000 8899',
    accountsBank: '杭州西湖支行',
    remark: '小集',
  }),
  account('740105', ['0', '104', '1'], {
    ...payee,
    accountNo: '5719 0000 0000 1022',
    accountsBank: '杭州武林支行',
    status: '0',
    remark: '旧账户',
  }),
  account('740106', ['3', '7', '3'], { entityNo: '200001', remark: '门店收银台' }),
]

/** Which account receives what is paid by each method, by the codes of the cashier. */
export interface CollectionScheme extends Row {
  title: string
  remark: string
  defaultFlag: string
  relatedTerminalNo: string
  /**
   * From the code of a method to the `number` of an account. The keys are written as numbers below
   * but are strings at run time; a method without a key has no account in that scheme.
   */
  accounts: Record<string, string>
  createTime: string
  updateTime: string
}

/**
 * Worked out once while the module loads, so the schemes carry the same two times.
 */
const times = { createTime: daysAgo(250), updateTime: daysAgo(30) }
export const collectionSchemes: CollectionScheme[] = [
  {
    number: '750001',
    ownerNo: SELLER,
    title: '商城收款',
    remark: '官网与小程序共用',
    defaultFlag: '1',
    relatedTerminalNo: '',
    ...times,
    accounts: { 1: '740101', 2: '740103', 3: '740102', 6: '740104' },
  },
  {
    number: '750002',
    ownerNo: SELLER,
    title: '仅限转账',
    remark: '',
    defaultFlag: '0',
    relatedTerminalNo: '3',
    ...times,
    accounts: { 6: '740104' },
  },
  {
    number: '750003',
    ownerNo: '-1',
    title: '平台代收',
    remark: '未设置方案的商家使用',
    defaultFlag: '1',
    relatedTerminalNo: '',
    ...times,
    accounts: { 1: '740101' },
  },
]
