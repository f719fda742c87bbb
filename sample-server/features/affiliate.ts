/*
 * Answers what the shopping pages for outside platforms ask: the tiles of platforms, the kinds and
 * pages of goods, and links to pass on. Goods come from the shared allianceGoods table, are
 * narrowed by allianceType and then by kind, and are cut into pages last. Tiles are built once at
 * load, links per request, and no handler here writes anything.
 */
import type { SampleFeature } from '..'
import { page } from '../api'
import { picture } from '../pictures'
import { allianceGoods } from './alliance'

/**
 * The inner map gives the two take-out entries their common skipType 2 and path. The outer one
 * uses up name for the logo and leaves it out of the answer: 'jd' becomes platform/jd.svg.
 */
const applications = [
  { label: '淘宝', name: 'taobao', skipType: 0, allianceType: 0 },
  { label: '京东', name: 'jd', skipType: 0, allianceType: 2 },
  { label: '拼多多', name: 'pdd', skipType: 0, allianceType: 3 },
  ...[
    { label: '美团外卖', name: 'meituan', allianceType: 5 },
    { label: '饿了么', name: 'ele', allianceType: 6 },
  ].map((one) => ({ ...one, skipType: 2, path: '/packageCustomer2/shopping/meituan-ele' })),
].map(({ name, ...one }) => ({ ...one, showType: 1, imageUrl: picture(`platform/${name}.svg`) }))

/** Finding goods of outside platforms, and passing them on. */
export default {
  serve(api, { people }) {
    // Requests carry text while the goods hold numbers, hence String: '2' finds the goods with 2.
    // A platform without goods, such as '5', gives an empty list.
    const on = (platform: string) =>
      allianceGoods.filter(({ allianceType }) => String(allianceType) === platform)

    // A Set keeps the order of first appearance, so '0' answers 居家, 厨房, 食品, following the rows of
    // the table.
    api.get('/allianceType/getClassification', ['allianceType'], ({ text }) => ({
      ldata: [...new Set(on(text('allianceType')).map(({ kind }) => kind))],
    }))
    /* The sample tenant's settings name this path. */
    api.get('/allianceType/getApplications', ['allianceType'], () => ({ ldata: applications }))
    // Filtering comes before page, so that pages are cut from matching goods. An empty
    // classification lets every kind through.
    api.get('/product/getAllProductList', ['allianceType', 'pageNo', 'pageSize'], (call) => ({
      ldata: page(
        call,
        on(call.text('allianceType')).filter(
          ({ kind }) => !call.text('classification') || kind === call.text('classification'),
        ),
      ),
    }))

    api.get('/product/getChannelLink', ['allianceType'], ({ text }) => {
      // Whatever isn't '6' is given the meituan address.
      const address = `https://${text('allianceType') === '6' ? 'ele' : 'meituan'}.example/coupon`
      return { mdata: { linkUrl: address, h5PageUrl: address } }
    })
    api.get('/product/getTakeOutSharePicDetail', [], (call) => ({
      mdata: {
        qrCodeUrl: people.linkTo(call, 'packageCustomer2/shopping/meituan-ele', { allianceType: '5' }),
        picRebateTipWord: '点外卖先领券，还能返现金',
        picNotRebateTipWord: '每天都能领的外卖红包，分享给你',
        takeOutTipWord: '每日可领，下单再返4.8%',
      },
    }))
  },
  examples: {
    'packageCustomer2/shopping/index': {
      shopImgSearch: 'true',
      defaultPlatform: '2',
      platformTypesList: '[1,2,3,4]',
    },
    'packageCustomer2/shopping/result': {
      value: '家',
      platformTypes: '1,2,3,4',
      shopImgSearchList: JSON.stringify([
        { value: '8', label: '平台内' },
        { value: '0', label: '淘宝' },
        { value: '2', label: '京东' },
        { value: '3', label: '拼多多' },
      ]),
      allianceType: '2',
    },
    'packageCustomer2/shopping/goods-detail': { allianceType: '0', itemId: '683920175542' },
    'packageCustomer2/shopping/shop': { allianceType: '0', name: '淘宝好物' },
    'packageCustomer2/shopping/taobao-jd-pdd': { allianceType: '3' },
    'packageCustomer2/shopping/page-block': { allianceType: '870001' },
    'packageCustomer2/shopping/meituan-ele': { allianceType: '5' },
    'packageCustomer2/shopping/meituan-ele-share': { allianceType: '5' },
    'packageCustomer2/shopping/share': {
      allianceType: '0',
      itemId: '683920175542',
      productUrl: 'https://item.example/683920175542',
    },
    'packageCustomer2/shopping/share-product': { allianceType: '0', itemId: '683920175542' },
  },
} satisfies SampleFeature
