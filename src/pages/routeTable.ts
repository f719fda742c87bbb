import type { Component } from 'vue'
import type { PageRecord } from '@/platform/pages'
import type { RouteRows } from './routeRows'

type PageFile = () => Promise<{ default: Component }>

interface PackageRoutes {
  rows: RouteRows
  files: Record<string, () => Promise<unknown>>
}

type In<Package extends string, Part extends { rows: RouteRows }> = `${Package}/${Part['rows'][number][0]}`

type Route =
  | In<'shopPages', typeof import('./shopPages/routes')>
  | In<'packageCustomer1', typeof import('./packageCustomer1/routes')>
  | In<'packageCustomer2', typeof import('./packageCustomer2/routes')>
  | In<'packageCustomer3', typeof import('./packageCustomer3/routes')>
  | In<'packageCustomer9', typeof import('./packageCustomer9/routes')>
  | In<'packageManager1', typeof import('./packageManager1/routes')>
  | In<'packageManager9', typeof import('./packageManager9/routes')>

declare module '@/common/tools/router' {
  interface Routes extends Record<Route, true> {}
}

/* The table comes in packages: a customer's phone never loads the managers' part of it. */
const packages = import.meta.glob<PackageRoutes>('./*/routes.ts')

/** The record of a page, or nothing for a route that is not in the table. */
export async function findRoute(route: string): Promise<PageRecord | undefined> {
  const [name, ...rest] = route.split('/')
  const path = rest.join('/')
  const { rows, files } = (await packages[`./${name}/routes.ts`]?.()) ?? { rows: [], files: {} }
  const row = rows.find((row) => row[0] === path)
  if (!row) return undefined
  const [, title, flags] = row
  return {
    route,
    title,
    tab: flags.includes('t'),
    ownBar: flags.includes('c'),
    pullDown: flags.includes('r'),
    needsLogin: !flags.includes('v'),
    own: flags.includes('o'),
    role: /[123]/.exec(flags)?.[0],
    barColor: flags.includes('g') ? '#f7f7f7' : undefined,
    load: files[`./${path}.vue`] as PageFile | undefined,
  }
}
