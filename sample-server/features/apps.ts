/*
 * Serves the list, detail and save of app records, and a separate route that tells which
 * management tiles a user may open. The two mappings mirror each other: a record goes out under
 * the client's field names, and a saved form comes back through the reverse renaming before it is
 * stored.
 */
import type { SampleFeature } from '..'
import { operator } from '../api'
import type { App } from '../data/entities'
import { functionInApp } from '../data/permissions'
import { picture } from '../pictures'
import { APP_NO } from './app'

const APP = { number: APP_NO }

/** The tenants' apps, as consoles keep them. */
export default {
  serve(api, { apps, entities, materials, people, urlOf }) {
    apps.serve(api, {
      list: '/app/list',
      detail: '/app/detail',
      save: '/app/edit',
      needs: operator,
      required: ['name', 'logoMaterialFileNo'],
      where: ({ number }, call) => entities.of(call).includes(number),
      beside: () => ({ canEdit: true }),
      // Finds the material by the logo's URL, so that the form can send its number back; a logo
      // without a material gives the last part of its path instead.
      show: ({ number, name, logo, company, email, createTime, ...more }: App) => ({
        number,
        name,
        email,
        createTime,
        logoImgUrl: logo,
        logoMaterialFileNo: materials.rows.find(({ url }) => url === logo)?.number ?? logo.split('/').pop(),
        organizationName: company,
        userProtocolSupplement: more.userProtocolSupplement,
        afterSalesOrderRefundedAfterAuditSuccess: more.refundDelay,
      }),
      // A missing owner is left out rather than stored empty, so the spread adds no ownerNo.
      keep: ({ text }) => ({
        name: text('name'),
        logo: urlOf(text('logoMaterialFileNo')) ?? picture('logo.svg'),
        company: text('organizationName'),
        email: text('email'),
        userProtocolSupplement: text('userProtocolSupplement'),
        refundDelay: text('afterSalesOrderRefundedAfterAuditSuccess'),
        ...(text('ownerEntityNo') && { ownerNo: text('ownerEntityNo') }),
      }),
    })
    // Returning an empty array inside flatMap drops the tile.
    api.get('/appRenovationTarget/appManageTarget', ['appNo'], (call) => ({
      ldata: Object.entries(functionInApp).flatMap(([tile, code]) =>
        entities.may(people.loggedIn(call), call.text('appNo'), code) ? (tile as unknown as object) : [],
      ),
    }))
  },
  examples: {
    'packageManager1/app-manage/detail': APP,
    'packageManager1/app-manage/app-name': APP,
    'packageManager1/app-manage/app-set': APP,
  },
} satisfies SampleFeature
