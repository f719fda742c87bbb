/*
 * Serves the feed of contents to share, both to the managers who edit it and to the customers who
 * read it. A content names its channels, its publisher and perhaps a good by number, and the
 * routes look these up for each answer, so a renamed channel shows at once and a deleted one drops
 * out. Customers get only contents whose expected time has come. Goods of outside platforms are
 * found by their number, or by a link that contains it, and pass through the same helper that adds
 * the promotion texts.
 */
import type { SampleFeature } from '..'
import { operator, owner, page, Refusal, type Call } from '../api'
import { treeOf } from '../collection'
import type { Channel, ShareContent } from '../data/shareFeed'
import { now } from '../time'
import { allianceGoods, linkToGoods, type SampleAllianceGoods } from './alliance'

/** What people pass on to their friends: channels, publishers and contents, as managers make them and customers see them. */
export default {
  serve(api, { channels, publishers, shareContents, entities, people }) {
    const ownerNo = (call: Call) => call.text('ownerEntityNo')

    /** A good of an outside platform with the words and pictures that it is promoted with. */
    const promoted = (call: Call, found: (item: SampleAllianceGoods) => boolean) => {
      // Takes the first good that fits. With none the result is undefined, and the routes answer
      // without a product instead of failing.
      const item = allianceGoods.find(found)
      return (
        item && {
          ...item,
          totalCommission: 12,
          commission: 9,
          pldCommission: 3,
          commonShowWords: `${item.title}\n`,
          recommendationReason: `券后${item.discountPriceNoRebate}元，月销${item.monthlySales}件`,
          shareMsg: item.couponShareUrl
            ? '復制這段話 ￥Xk3d2QpL9wT￥ 打开手机淘宝，即可领券购买'
            : `领券下单：${linkToGoods(people, call, item.allianceType, item.itemId)}`,
          ...(item.couponShareUrl && { titlePreSymbol: 9 }),
          returnedCommission: item.redEnvelope,
          commentWordList: ['先领券再下单，更划算', '复制这段话，打开对应的 App 就能看到'],
          bindPddPidStatus: 1,
        }
      )
    }

    /* ---- channels: `type` 0 asks for a customer, 1 for a manager ---- */

    api.get('/publish/getCategoryList', ['type'], ({ text }) => {
      // Type '1' also gets hidden channels. Priorities are compared as numbers, since as text '10'
      // would come before '9'; the filter has made a new array, so sorting it does not reorder the
      // stored rows.
      const rows = channels.rows
        .filter(({ hiddenFlag }) => text('type') === '1' || !hiddenFlag)
        .sort((one, other) => Number(one.priority) - Number(other.priority))
      // Looks for children among all channels and not just the listed ones, so a channel whose
      // only child is hidden is not marked as deletable.
      const told = (channel: Channel) => ({
        ...channel,
        deleteMarker: !channels.rows.some(({ parentNo }) => parentNo === channel.number),
        entityInfo: entities.infoOf(channel.ownerNo ?? ''),
      })
      return { ldata: treeOf(rows, 'childNodeList', told) }
    })
    api.post(
      '/publish/insertOrUpdateCategory',
      ['type', 'name', 'hiddenFlag', ...operator, ...owner],
      (call) => {
        const [number, name, parentNo, priority] = ['number', 'name', 'superCategoryNo', 'priority'].map(
          call.text,
        ) as [string, string, string, string]
        // Two checks keep the tree at two levels: the chosen parent must be a top channel itself,
        // and a channel that already has children may not move below another one. They run before
        // anything is written, so a refusal changes nothing.
        if (parentNo && channels.get(parentNo).parentNo) throw new Refusal('频道最多两级')
        // The number is empty for a new channel, and top channels are stored with an empty
        // `parentNo`. Without the last condition the two would match, and no new channel could be
        // put below another.
        if (parentNo && channels.rows.some((channel) => channel.parentNo === number && number))
          throw new Refusal('该频道下还有频道')
        if (parentNo && parentNo === number) throw new Refusal('父级频道不能是自身')
        const fields = { name, parentNo, priority, hiddenFlag: Number(call.text('hiddenFlag')) }
        // Only type '2' edits, and it writes into the stored row; any other type adds a channel.
        if (call.text('type') === '2') Object.assign(channels.own(call), fields, { ownerNo: ownerNo(call) })
        else channels.add({ ...fields, ownerNo: ownerNo(call) })
      },
    )
    api.post('/publish/deleteCategory', ['number', ...operator], channels.delete('number'))

    /* ---- publishers ---- */

    api.get('/publish/getPublishEntityList', [], publishers.list())
    api.post(
      '/publish/insertOrUpdatePublishEntity',
      ['type', 'name', ...operator, ...owner],
      publishers.save((call) => ({
        name: call.text('name'),
        avatarUrl: call.text('avatarUrl'),
        ownerNo: ownerNo(call),
      })),
    )
    api.post('/publish/deletePublishEntity', ['number', ...operator], (call) => {
      // Contents keep only the number of their publisher, so dropping one still in use would leave
      // them without a name and picture.
      if (shareContents.rows.some(({ publishEntityNo }) => publishEntityNo === call.text('number')))
        throw new Refusal('该主体已发布内容，不能删除')
      publishers.drop(publishers.own(call).number)
    })

    /* ---- contents, for managers ---- */

    const nameOf = (channelNo: string) => channels.find(channelNo)?.name
    // The times are compared as text, which is right only while both have the same layout with the
    // largest unit first. An empty time sorts before any other, so a content without one is out at
    // once.
    const isOut = ({ expectPublishTimeStr }: ShareContent) => expectPublishTimeStr <= now()
    api.get(
      '/shareContent/getShareContentList',
      ['pageNo', 'pageSize'],
      shareContents.list({
        // Channels may have been deleted since the content was saved. The status is '1' while at
        // least one of them still has a name, and `categoryText` leaves out the others.
        show: (content) => ({
          numberStr: content.number,
          name: content.name,
          publishEntityName: publishers.find(content.publishEntityNo)?.name,
          statusStr: content.channels.some(nameOf) ? '1' : '0',
          categoryText: content.channels.map(nameOf).filter(Boolean).join('、'),
          publishUserNickname: content.publishUserNickname,
        }),
      }),
    )
    api.get(
      '/shareContent/getShareContentDetail',
      ['number'],
      shareContents.detail((content, call) => {
        // Groups the chosen channels by their parents, as the form picks them. If '11' and '12'
        // both belong to '1', the result is one group '1' with both numbers. Top channels and
        // deleted ones have no parent here and appear in no group.
        const parents = [...new Set(content.channels.map((number) => channels.find(number)?.parentNo))]
        return {
          ...content,
          numberStr: content.number,
          publishEntityNoStr: content.publishEntityNo,
          categoryList: parents.filter(Boolean).map((parentNo) => ({
            categoryNumberStr: parentNo,
            childrenNumberStrList: content.channels.filter(
              (number) => channels.find(number)?.parentNo === parentNo,
            ),
          })),
          shareProductDto: promoted(call, ({ itemId }) => itemId === content.itemId),
          createTimeStr: content.createTime,
          updateTimeStr: content.updateTime,
          publishTimeStr: content.publishTime,
        }
      }),
    )
    api.post(
      '/shareContent/insertOrUpdateShareContent',
      ['executionType', 'type', ...operator, ...owner],
      (call) => {
        const { text, json } = call
        // The checks follow one another, so only the first missing entry is reported. A good is
        // required for type '0' alone.
        if (!text('categoryListStr')) throw new Refusal('请选择发布频道')
        if (!text('publishEntityNo')) throw new Refusal('请选择发布主体')
        if (!text('name').trim()) throw new Refusal('请输入内容名称')
        if (text('type') === '0' && !text('itemId')) throw new Refusal('请选择分享商品')
        // Missing fields are stored as 0, because `Number` of an empty text is 0.
        const number = (name: string) => Number(text(name))
        const expectPublishTimeStr = text('expectPublishTimeStr')
        // The spreads at the end decide what an edit may touch. An expected time also becomes the
        // publishing time; without one, a new content gets the present time, while an edit sends
        // no `publishTime` at all. The nickname and the count of 0 are sent only for a new
        // content, so an edit does not bring a count of, say, 12 back to 0.
        return shareContents.save(() => ({
          channels: text('categoryListStr').split(','),
          publishEntityNo: text('publishEntityNo'),
          type: number('type'),
          itemId: text('itemId'),
          name: text('name'),
          remark: text('remark'),
          showTextType: number('showTextType'),
          customText: text('customText'),
          showMaterialType: number('showMaterialType'),
          customMaterialList: json('customMaterialListStr') ?? [],
          showMaterialQuantity: number('showMaterialQuantity'),
          commentTextHiddenFlag: number('commentTextHiddenFlag'),
          customCommentText: text('customCommentText'),
          expectPublishTimeStr,
          ownerNo: ownerNo(call),
          ...(expectPublishTimeStr && { publishTime: expectPublishTimeStr }),
          ...(!text('number') && {
            publishTime: expectPublishTimeStr || now(),
            publishUserNickname: people.loggedIn(call).nickname,
            shareQuantity: 0,
          }),
        }))(call)
      },
    )
    api.post('/shareContent/deleteShareContent', ['number', ...operator], shareContents.delete('number'))

    /* ---- contents, for customers ---- */

    api.get('/shareContent/getShareContentDetailList', ['categoryNo'], (call) => {
      // The time is checked at each request, so a planned content appears by itself once its time
      // has come.
      const found = shareContents.rows.filter(
        (content) => content.channels.includes(call.text('categoryNo')) && isOut(content),
      )
      return {
        ldata: page(call, found).map((content) => {
          const publisher = publishers.find(content.publishEntityNo)
          // Splits at whatever is not a digit and skips the year. '2024-03-05 10:00' gives '3月5日',
          // as `Number` also drops the leading zeros.
          const [, month, day] = content.publishTime.split(/\D/).map(Number)
          return {
            ...content,
            numberStr: content.number,
            statusStr: '1',
            publishAvatarUrl: publisher?.avatarUrl,
            publishEntityName: publisher?.name,
            publishTimeStr: `${month}月${day}日`,
            shareQuantityStr: String(content.shareQuantity),
            downloadCommentWord: '点开小程序就能下单，48小时内发出。',
            shareProductDto: promoted(call, ({ itemId }) => itemId === content.itemId),
          }
        }),
      }
    })
    api.post('/shareContent/addShareQuantity', ['number'], ({ text }) => {
      const content = shareContents.get(text('number'))
      // Counts up in the stored row and answers with the new value, so the page need not load the
      // content again.
      return { mdata: { newQuantity: ++content.shareQuantity } }
    })

    /* ---- goods of outside platforms, found by their link ---- */

    api.get('/marketingProductScheme/productPreview', ['query'], (call) => {
      // The query may be a whole link or a copied text: a good matches if its number occurs
      // anywhere in it. If several do, the first in `allianceGoods` is taken.
      const accurateProductDto = promoted(call, ({ itemId }) => call.text('query').includes(itemId))
      return { mdata: { accurateProductDto } }
    })
    api.get('/product/getProductShareMsg', ['productUrl', 'allianceType'], (call) => ({
      mdata: promoted(call, ({ itemId }) => call.text('productUrl').includes(itemId)),
    }))
    // Hands back the list of pictures as it was sent; nothing is fetched or stored.
    api.post('/upload/getShareContentImgUrlList', ['imgUrlList'], ({ json }) => ({
      mdata: { imgUrlList: json('imgUrlList') },
    }))
  },
  examples: {
    'packageManager1/share-publish/add-content': { number: '540009' },
    'packageManager1/share-publish/add-category': { type: '2', number: '11' },
  },
} satisfies SampleFeature
