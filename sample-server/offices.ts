import { SELLER_ITSELF } from './data/permissions'

/* Whose a path is: everybody's, a user's, or that of who acts for a party of one of these types. */
export const [EVERYBODY, USERS] = ['everybody', 'users'] as const
export const [BUSINESS, SHOP] = ['1', '6'] as const
const [SYSTEM, SELLER, PROVIDER] = ['2', '3', '10'] as const
/** Where users name others: whom they write to or book, whose building needs repairs, in whose app they like something. */
export const OTHERS = 'others'

/** Any function will do. */
export const ANY = 'any'

/**
 * Whose these paths are, with all below them that has no row of its own: "/user" is "/user/getInformation", too. What users
 * may call tells them by its records what is theirs. The codes are the functions by which sellers let others act for them
 * there.
 */
const rows: [whose: string[], functions: string, paths: string][] = [
  [
    [EVERYBODY],
    '',
    `/administrativeDivision /allianceType /app/chatDisplayConfig /app/info /app/isVostrelApp /appPageBlock/info
    /bindDataConfig /businessCard/detail /businessCard/info /category/portal /content/info /customerInfo/detail
    /entity/getEnableEntityList /entity/getViewEntity /freightTemplate/detail /frontEndError /getLoginStatus
    /inviteAppointment /label/category/getListByLoginApp /loginConfig/bindDataConfig /loginConfig/config
    /loginForAllPlatform /logout /metadata /page/config /pageBlock/getProductListPage
    /pageBlock/getProductListPageMsg /pageBlock/getTakeOutSharePicPageBlock /param /payment/notify /product
    /productOrder/getAllianceList /productOrder/getChildAreaInfo /productOrder/getNotice
    /publish/getCategoryList /qrCode/analyzeQRCodeScanContent /record /sellerShop/getDefaultSellerShopInfo
    /sellerShop/getSellerShopInfo /session /shareContent/addShareQuantity
    /shareContent/getShareContentDetailList /terminal/config /tool /user/checkSmsValidateCode
    /user/getAgreementAndPolicy /user/getBindMobilePhoneStatus /user/getEncodeCodeForNewRegister
    /user/getImageValidateCode /user/sendSmsValidateCode /version /vostrelPopularity /weChat`,
  ],
  [
    [USERS],
    SELLER_ITSELF,
    `/abilityLabel /accountBalance/list /accountBalanceRecord /buildingSystem /businessCard
    /businessEntity/addBusinessEntity /businessEntity/getBusinessBalance /businessEntity/getProductOrderDetail
    /chat /content/batchDeleteOrRestore /content/edit /customer /customerInfo /deliveryOrder /demand /demandTask
    /device /faceVerify /help /organization /payChannelAccount /payment/applyWithdrawal
    /payment/getAccountBalance /payment/getPaymentOrderDetail /payment/getRechargeDetail
    /payment/getRecordDetail /payment/getRecordDetailList /payment/rechargePay /product/convertPromoteUrl
    /productOrder/getProductOrderQueryList /resourcePackage /servicePeriod /serviceProvider /shoppingCar
    /subAccountBalance /systemBackground/getLoginDeviceDetail /systemBackground/loginDeviceManagement
    /systemBackground/loginDeviceOffline /systemBackground/updateLoginControlFlag
    /systemBackground/updateMaxRegisterNum /talentAuthAudit /user`,
  ],
  [
    [USERS, OTHERS],
    SELLER_ITSELF,
    '/abilityLabel/placeOrder /buildingSystem/itemWorkOrder /chat/createChatRoom /interactiveRecord',
  ],
  [
    [USERS],
    ANY,
    `/appRenovationTarget/appManageTarget /appRenovationTarget/realEstateManageTarget
    /appRenovationTarget/serviceProviderManageTarget /appRenovationTarget/shopManageTarget /materialManage
    /sellerEntity/defaultInfo /sellerEntity/switchList /upload`,
  ],
  [
    [USERS, BUSINESS],
    SELLER_ITSELF,
    '/businessEntity/getTeamRelations /businessEntity/getUserDetails /user/newTeamManagement',
  ],
  [
    [USERS],
    '8005',
    `/globalSetting/settingInfo /globalSetting/typeInfo /sellerShop/v2/createOrUpdate /sellerShop/v2/detail`,
  ],
  [[USERS], '8006', '/afterSalesOrder /expressOrder /goodsTradeOrder /userTradeOrder'],
  [[USERS], '8006 8007', '/goodsTradeOrder/list'],
  [[USERS], '8007 8009', '/sellerShop/getCustomerDetail'],
  [[USERS, BUSINESS], '8005 8007 8008 8009', '/sellerShop/getCustomerList'],
  [[USERS], '3000 8005', '/serviceProvider/list'],
  [
    [USERS],
    '8007 8009',
    '/incomeRecord /saleUnit/detail /saleUnit/framework /saleUnit/level/list /saleUnit/list /saleUnit/relatedList',
  ],
  [[USERS], '3007', '/materialManage/delete /materialManage/move'],
  [[USERS], '8012', '/dataMonitor/dealEvent /dataMonitor/getEventList /dataMonitor/getNoticeList'],
  [[USERS], '8001 8004 8006 8013', '/productOrder'],
  [[USERS], '3005', '/qrCode /qrCodeScanRecord'],

  [
    [BUSINESS, SELLER, SHOP, PROVIDER],
    ANY,
    `/app/list /category/getSellerProductCategory /entity /sellerShop/v2/getForSelect
    /sellerShop/v2/queryForSelect /systemBackground/getEntityInfo /systemBackground/getEntityInfoByCode
    /terminal/previewList /terminal/selectList /user/getCustomerInfo`,
  ],
  [[BUSINESS, SHOP], '8001', '/sellerEntity /sellerProduct /sellerShop/getSelectInfoForPreviewProduct'],
  [[BUSINESS, SHOP], '8001 8002', '/sellerProduct/categoryList'],
  [[BUSINESS, SHOP], '8001 8004', '/freightTemplate'],
  [[BUSINESS, SHOP], '8003 8010', '/category'],
  [[BUSINESS, SHOP], '8005', '/sellerShop/v2'],
  [[SELLER, PROVIDER], SELLER_ITSELF, '/demandHandler'],
  [[SELLER, PROVIDER], `${SELLER_ITSELF} 8007`, '/infoCollect'],
  [[SELLER], '3001 8000', '/app'],
  [[SELLER], '3006', '/permission'],
  [[SELLER], '8002', '/sellerEntity/deleteProductCategory /sellerEntity/insertOrUpdateCategory'],
  [[SELLER], '8005', '/globalSetting /sellerShop/v2/delete'],
  [[SELLER], '8010', '/app/otherConfig /appPageBlock /appRenovationTarget /page'],
  [[SELLER], '8011', '/publish /shareContent /marketingProductScheme'],
  [[SELLER], '8012', '/dataMonitor'],
  [
    [SELLER],
    SELLER_ITSELF,
    '/alliance /allianceProduct /content /loginConfig /pushTask /talentAuthAudit/auditStatus',
  ],
  [[BUSINESS, SELLER], '3003 3004', '/article /collectionScheme/getList /weChatAccount'],
  [[BUSINESS, SELLER], '3003 3004 8005', '/weChatAccount/getPublicAccountManageList'],
  [[BUSINESS, SELLER], '8007', '/user/getUserPortrait'],
  [
    [BUSINESS, SELLER],
    '8008 8009',
    '/commissionPlan /incomeDistributionScheme /saleUnit /saleUnitLevel /app/getSalesConsultantConfig /app/editSalesConsultantConfig',
  ],
  [
    [BUSINESS, SELLER],
    SELLER_ITSELF,
    `/label /payment /systemBackground/getDomainDetail /systemBackground/getDomainList
    /systemBackground/getEnableDomainList /systemBackground/insertOrUpdateDomain`,
  ],
  [
    [BUSINESS],
    '',
    `/businessEntity /distribution /payment/collectionAccountToBaseAccountRequest
    /payment/getCollectionToBaseRecordInfo /preSetDistRole /systemBackground/batchEditBill
    /systemBackground/getAllPlatformBill /systemBackground/getBillManageList /systemBackground/getEditBillList`,
  ],
  [
    [SYSTEM],
    '',
    `/accountBalanceConfig /accountOrder /collectionScheme /distribution/getSettlementSummaryInfo
    /distribution/settlement /externalPayRecord /help/getAgencyToken /help/getAgencyUserInfo /navNode
    /operationalResources /pageBlock /payment/carryOver /payment/getCarryOverSummaryInfo
    /payment/getPaymentOrderRecord /payment/getPaymentOrderRecordCount
    /preSetDistRole/updateNegotiationNumForGoldenCapt /systemBackground /terminal`,
  ],
]

const offices = new Map(
  rows.flatMap(([whose, functions, paths]) =>
    paths.split(/\s+/).map((path) => [path, { whose, functions: functions.split(' ') }]),
  ),
)

/** Whose a path is, and what it is for: nobody's, if it stands nowhere. */
export function officeOf(path: string): { whose: readonly string[]; functions: string[] } {
  for (let known = path; known; known = known.slice(0, known.lastIndexOf('/'))) {
    const office = offices.get(known)
    if (office) return office
  }
  return { whose: [], functions: [] }
}
