import type { SampleFeature } from '..'
import { nextNumber, page, Refusal, type Call } from '../api'
import { addressOf, pictureOf, type Code } from '../codes'
import { newCode } from '../data/codes'
import { now } from '../time'

const PUBLIC_DOMAIN = 'https://q.example'

/** What belongs to a QR code: sub-codes, attributes, the domains under which it can be had, and other contents for it. */
export default {
  serve(api, { codes, people }) {
    const touch = (code: Code) => void (code.updateTime = now())

    /* ---- sub-codes ---- */

    const shown = (call: Call, code: Code) => ({
      ...codes.facts(call, code),
      number: code.number,
      parentQRCodeNo: code.parentNo,
      attributeList: code.attributes.map(({ attributeValue: value }, index) => ({
        key: `\${_p${index + 1}}`,
        value,
      })),
    })
    api.get('/qrCode/getChildQRCodeList', ['parentQRCodeNo', 'pageNo', 'pageSize'], (call) => {
      const [number, value] = ['childQRCodeNo', 'attributeValue'].map(call.text) as [string, string]
      const found = codes
        .below(call.text('parentQRCodeNo'))
        .filter((code) => code.number.includes(number))
        .filter(({ attributes }) => !value || attributes.some((one) => one.attributeValue.includes(value)))
      return {
        ldata: page(call, found).map((code) => shown(call, code)),
        mdata: { amount: String(found.length) },
      }
    })
    api.get('/qrCode/getChildQRCodeDetail', ['number'], (call) => ({
      mdata: { childQRCodeResponseDto: shown(call, codes.own(call, 'number')) },
    }))
    api.post(
      '/qrCode/insertOrUpdateChildQRCode',
      ['executionType', 'createType', 'entityType', 'qrCodeNo|parentQRCodeNo'],
      (call) => {
        const { text } = call
        const remark = text('remark')
        if (text('executionType') === '2') {
          const code = codes.own(call, 'qrCodeNo')
          Object.assign(code, { remark })
          return touch(code)
        }
        const parent = codes.own(call, 'parentQRCodeNo')
        codes.add({
          ...newCode(people.loggedIn(call).number),
          remark,
          parentNo: parent.number,
          ownerNo: parent.ownerNo,
          boundUrl: text('createType') === '0' ? text('qrCodeUrl') : undefined,
        })
      },
    )

    /* ---- attributes ---- */

    api.get('/qrCode/getQRCodeAttributeList', ['backgroundType', 'qrCodeNo'], (call) => {
      const { attributes, updateTime } = codes.own(call, 'qrCodeNo')
      return { ldata: attributes, mdata: { qrCodeUpdateTime: updateTime } }
    })
    api.post(
      '/qrCode/sortQRCodeAttribute',
      ['backgroundType', 'qrCodeNo', 'attributeNoListDtr', 'qrCodeUpdateTime'],
      (call) => {
        const { text, json } = call
        const code = codes.own(call, 'qrCodeNo')
        if (text('qrCodeUpdateTime') !== code.updateTime) throw new Refusal('二维码已被修改，请重试')
        const order = json<string[]>('attributeNoListDtr')!
        code.attributes.sort((one, other) => order.indexOf(one.number) - order.indexOf(other.number))
        touch(code)
      },
    )

    const holderOf = (call: Call): Code => {
      const code = codes.rows.find(({ attributes }) =>
        attributes.some((one) => one.number === call.text('number')),
      )
      if (!code) throw new Refusal('属性不存在')
      return codes.allow(call, code)
    }
    api.get('/qrCode/getQRCodeAttributeDetail', ['backgroundType', 'number'], (call) => ({
      mdata: {
        attributeDto: holderOf(call).attributes.find(({ number }) => number === call.text('number')),
      },
    }))
    api.post(
      '/qrCode/insertOrUpdateQRCodeAttribute',
      ['backgroundType', 'executionType', 'qrCodeNo', 'attributeName', 'attributeValue', 'type'],
      (call) => {
        const { text } = call
        const code = codes.own(call, 'qrCodeNo')
        const fields = {
          attributeName: text('attributeName'),
          attributeValue: text('attributeValue'),
          type: text('type'),
        }
        const known = code.attributes.find(({ number }) => number === text('number'))
        if (known) Object.assign(known, fields)
        else code.attributes.push({ number: nextNumber(), ...fields })
        touch(code)
      },
    )
    api.get('/qrCode/deleteQRCodeAttribute', ['backgroundType', 'number'], (call) => {
      const { text } = call
      const code = holderOf(call)
      code.attributes = code.attributes.filter(({ number }) => number !== text('number'))
      touch(code)
    })

    /* ---- domains ---- */

    api.get('/qrCode/getDomainChooseList', ['qrCodeNo'], (call) => {
      const code = codes.own(call, 'qrCodeNo')
      const own = addressOf(call, { ...code, boundUrl: undefined })
      const addresses = [own, `${PUBLIC_DOMAIN}/q/${code.code}`]
      return {
        ldata: addresses.map((qrCodeComment, commonFlag) => ({
          number: `${code.number}${commonFlag}`,
          commonFlag: String(commonFlag),
          qrCodeComment,
          qrCodeImageUrl: pictureOf(call, qrCodeComment),
        })),
      }
    })

    /* ---- other contents that lead to the code ---- */

    const acting = ['operateEntityNo', 'operateEntityType']
    const boundTo = (call: Call): Code => {
      const code = codes.rows.find(({ contents }) =>
        contents.some((one) => one.number === call.text('number')),
      )
      if (!code) throw new Refusal('绑定内容不存在')
      return codes.allow(call, code)
    }
    api.get('/qrCode/getRelatedContentList', ['qrCodeNo', 'pageNo', ...acting], (call) => ({
      ldata: page(call, codes.own(call, 'qrCodeNo').contents),
    }))
    api.post('/qrCode/insertRelatedContent', ['content', 'qrCodeNo', ...acting], (call) => {
      codes.own(call, 'qrCodeNo').contents.unshift({ number: nextNumber(), content: call.text('content') })
    })
    api.post('/qrCode/updateRelatedContent', ['number', 'content', ...acting], (call) => {
      const { text } = call
      const bound = boundTo(call).contents.find(({ number }) => number === text('number'))
      bound!.content = text('content')
    })
    api.post('/qrCode/deleteRelatedContent', ['number', ...acting], (call) => {
      const { text } = call
      const code = boundTo(call)
      code.contents = code.contents.filter(({ number }) => number !== text('number'))
    })
  },

  examples: {
    'packageManager1/qrcode/qrcode-domain': { qrCodeNo: '840001', entityNo: '800001' },
    'packageManager1/qrcode/bind-qrcode': { qrCodeNo: '840001', entityNo: '800001' },
    'packageManager1/qrcode/property': {
      qrCodeNo: '840001',
      entityNo: '800001',
      entityType: '3',
      qrcodeType: 'parentCode',
    },
    'packageManager1/qrcode/property-detail': {
      qrCodeNo: '840001',
      entityNo: '800001',
      entityType: '3',
      qrcodeType: 'parentCode',
      number: '850001',
    },
    'packageManager1/qrcode/subcode/index': { qrCodeNo: '840002', entityNo: '800001' },
    'packageManager1/qrcode/subcode/subcode-detail': { qrCodeNo: '840017' },
    'packageManager1/scan-detail/scan-detail': {
      content: '{"result":"http://localhost/api/q/840001"}',
      visit: '2',
      entityNo: '800001',
      entityType: '3',
      userView: '3',
    },
  },
} satisfies SampleFeature
