/*
 * Lists, shows and saves service providers. Saving is wrapped in a handler of its own, because an
 * application by a customer touches more than the provider: it also marks the customer and hands
 * the provider to the app.
 */
import type { SampleFeature } from '..'
import { operator } from '../api'
import type { Provider } from '../data/providers'
import { picture } from '../pictures'
import { APP_NO } from './app'

/** Service providers, as managers keep them, and as customers apply to become one. */
export default {
  serve(api, { entities, providers, people, urlOf }) {
    // Owner and customer are looked up for each answer; where one isn't found, its type or name is
    // left undefined.
    const show = ({ ownerNo, ...provider }: Provider) => ({
      ...provider,
      ownerEntityNo: ownerNo,
      ownerEntityType: entities.find(ownerNo ?? '')?.type,
      customerEntityName: people.ofCustomer(provider.customerNo ?? '')?.nickname,
    })
    providers.serve(api, {
      list: '/serviceProvider/list',
      where: ({ number }, { text }) => number.includes(text('number')),
      // With 25 rows and 10 to a page, page 2 has a next one (20 < 25) and page 3 has none (30 <
      // 25).
      beside: ({ length }, { text }) => ({
        nextPage: Number(text('pageNo')) * Number(text('pageSize')) < length,
      }),
      detail: '/serviceProvider/getEditDetail',
      showDetail: show,
      needs: operator.slice(0, 2),
    })
    // A customer number that was sent comes first, then the operator's own if its type is 7, and
    // otherwise the field stays empty. The logo falls back to a default picture if its number
    // leads to no address.
    const save = providers.save(({ text, sent }) => ({
      name: text('name'),
      logoNo: text('logoNo'),
      logoUrl: urlOf(text('logoNo')) ?? picture('logo.svg'),
      placeOfAttri: text('placeOfAttri'),
      customerNo: text('customerNo') || (text('operateEntityType') === '7' ? text('operateEntityNo') : ''),
      orgInfoRegister: sent.orgInfoRegisterSaveRo,
      storeInfo: sent.storeInfoSaveRo,
    }))
    api.post(
      '/serviceProvider/save',
      [...operator.slice(0, 2), 'name', 'logoNo', 'ownerEntityNo'],
      (call) => {
        // Saving comes first, since the provider's number is read from its answer.
        const answer = save(call)
        const { number: serviceProviderNo } = answer.mdata as { number: string }
        const applicant =
          call.text('ownerEntityType') === '7' && people.ofCustomer(call.text('ownerEntityNo'))
        // Owners of another type, or a customer who isn't found, end here with the provider saved
        // and nothing else changed.
        if (applicant) {
          Object.assign(applicant, { owningServiceProvider: true, serviceProviderNo })
          // Whoever runs the app looks after its providers.
          providers.get(serviceProviderNo).ownerNo = APP_NO
        }
        return answer
      },
    )
    api.get('/appRenovationTarget/serviceProviderManageTarget', ['serviceProviderNo'], () => ({
      ldata: ['102', '105'] as unknown as object[],
    }))
  },
  examples: {
    'packageManager1/serve-manage/detail': { number: '940001' },
    'packageManager1/serve-manage/add': { type: 'edit', number: '940001' },
  },
} satisfies SampleFeature
