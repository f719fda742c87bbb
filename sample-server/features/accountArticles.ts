/*
 * Answers the article and template routes of official accounts with sample data. Stored article
 * rows go through one converter, which adds the fields the pages read. The usage type is kept
 * apart from the rows, in a map that lives as long as this call of serve: configUsage writes it,
 * and the list and the detail read it on their next call. The message templates are a fixed list,
 * sent whole.
 */
import type { SampleFeature } from '..'

/** What official accounts have at WeChat: published articles, and templates for messages. */
export default {
  serve(api, { articles }) {
    // Keyed by article number. An article without an entry counts as '0', so at the start 52010002
    // alone has usage type '1'.
    const usages = new Map([['52010002', '1']])
    const shown = ({ number, title, subTitle, content, updateTime }: (typeof articles.rows)[number]) => {
      const usageType = usages.get(number) ?? '0'
      // In content, tags go first and then each run of white space becomes one line break:
      // '<p>a</p> <p>b c</p>' turns into a, b and c on three lines.
      return {
        number,
        title,
        digests: subTitle,
        updateTime,
        usageType,
        usageTypeComment: usageType === '1' ? '中转(微信中打开链接)' : '',
        author: '山外器物',
        content: content.replace(/<[^>]+>/g, '').replace(/\s+/g, '\n'),
        contentSourceUrl: `https://m.shanwai.example/mweb/article?number=${number}`,
        visitUrl: `https://mp.weixin.example/s/${number}`,
        materialId: `MEDIA_${number}`,
        showCover: '1',
        commentSwitch: '1',
        commentAllowUserType: '0',
        externalDeleteFlag: '0',
      }
    }
    // Each line of an example repeats the label of the same line in content, with the placeholder
    // filled in, so the two must be edited together.
    const templates = [
      { template_id: 'TM00000', title: '订阅模板消息', content: '{{content.DATA}}', example: '' },
      {
        template_id: 'TM00015-x8Kd2qLw7Zr',
        title: '订单发货提醒',
        primary_industry: 'IT科技',
        deputy_industry: '互联网|电子商务',
        content: '订单编号：{{character_string1.DATA}}\n快递公司：{{thing4.DATA}}\n发货时间：{{time7.DATA}}',
        example: '订单编号：202612230001\n快递公司：顺丰速运\n发货时间：2026年12月23日 10:20',
      },
      {
        template_id: 'TM00377-p3Vn9sTe1Yb',
        title: '售后进度通知',
        primary_industry: 'IT科技',
        deputy_industry: '互联网|电子商务',
        content: '售后单号：{{character_string2.DATA}}\n当前进度：{{phrase3.DATA}}',
        example: '售后单号：202612220007\n当前进度：退款成功',
      },
    ]

    api.get('/article/list', ['publicAccountNo', 'backgroundType'], () => ({
      ldata: articles.rows.filter(({ type }) => type === '0').map(shown),
    }))
    api.get('/article/detail', ['number', 'backgroundType'], (call) => ({
      mdata: shown(articles.seen(call)),
    }))
    // The key is the number of the row that own returns, which is what the converter looks up
    // later.
    api.post('/article/configUsage', ['number', 'usageType'], (call) => {
      usages.set(articles.own(call).number, call.text('usageType'))
    })
    api.get('/weChatAccount/getPublicAccountTemplateList', ['publicAccountNo', 'operateEntityType'], () => ({
      mdata: { templateList: { template_list: templates } },
    }))
  },
  examples: {
    'packageManager1/official/article-management': { publicAccountNo: '970001' },
    'packageManager1/official/article-detail': { number: '52010001' },
    'packageManager1/official/template-message': { publicAccountNo: '970001' },
    'packageManager1/publicAccount/auto-reply/index': { publicAccountNo: '970001' },
    'packageManager1/publicAccount/auto-reply/auto-response': { publicAccountNo: '970001' },
  },
} satisfies SampleFeature
