/*
 * Opens the routes on four phones at once and expects no problems from each route.
 */
import { beforeAll, describe, test } from 'vitest'
import { examples } from '../sample-server'
import { hasSafari } from '../scripts/tools.mjs'
import { routes, userOf } from './hands'
import { renewHost } from './host'
import { openSafari } from './safari'

const PHONES = 4

beforeAll(renewHost)

describe.runIf(hasSafari()).for([...Array(PHONES).keys()])('phone %i', { concurrent: true }, (number) => {
  let phone: Awaited<ReturnType<typeof openSafari>>
  beforeAll(async () => {
    phone = await openSafari()
    return phone.close
  })

  // A phone has one page at a time, so its routes run in turn; phone 1 takes those at 1, 5, 9 and
  // so on.
  test.sequential.for(routes.filter((_, index) => index % PHONES === number))(
    '%s',
    async (route, { expect }) => {
      expect(await phone.problems(route, { ...userOf(route), query: examples[route] })).toEqual([])
    },
  )
})
