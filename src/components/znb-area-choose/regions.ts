import { get, getRows } from '@/common/api/base'
import { isOn, type Code, type Flag } from '@/common/codes'
import { $storage } from '@/common/storage'
import type { Position } from '@/platform/phone'

export interface Region {
  /** By which results name it; the sources have different codes for the same place. */
  code: string
  name: string
  /** 0 province, 1 city, 2 district, 3 street. Some districts stand right under their province. */
  level: number
  position?: Position
  children?: Region[]
}

/** Gives what lies below a region, without one the provinces; an empty list when that was the last level. */
export type RegionSource = (parent?: Region) => Promise<Region[]>

/** Lists that hardly ever change are asked for once in a login. */
async function kept<Row>(key: string, load: () => Promise<Row[]>): Promise<Row[]> {
  const known = $storage.getRecord<Row[]>(key)
  if (known?.length) return known
  const rows = await load()
  if (rows.length) $storage.setRecord(key, rows)
  return rows
}

/* ---- delivery areas: each level by the id of the one above ---- */

interface Area {
  id: Code
  name: string
}

async function areasBelow(pid: string): Promise<Area[]> {
  const answer = await get<{ mdata: { noSubInfoFlag?: Flag }; ldata: Area[] }>(
    '/productOrder/getChildAreaInfo',
    { pid },
  )
  return isOn(answer.mdata?.noSubInfoFlag) ? [] : (answer.ldata ?? [])
}

export const deliveryAreas: RegionSource = async (parent) => {
  const areas = parent ? await areasBelow(parent.code) : await kept('provinceList', () => areasBelow('0'))
  const level = parent ? parent.level + 1 : 0
  return areas.map(({ id, name }) => ({ code: String(id), name, level }))
}

/* ---- administrative divisions: a tree down to the districts, and the streets of each ---- */

interface Division {
  number: Code
  name: string
  /** 2 city, 3 district, 4 street. */
  level?: Code
  latitude?: Code
  longitude?: Code
  childList?: Division[]
}

const NOT_SERVED = ['香港特别行政区', '澳门特别行政区', '台湾省']

const toRegion = ({ number, name, level, childList }: Division): Region => ({
  code: String(number),
  name,
  level: Math.max(Number(level ?? 1) - 1, 0),
  children: childList?.map(toRegion),
})

const toStreet = (street: Division): Region => {
  const [latitude, longitude] = [Number(street.latitude), Number(street.longitude)]
  return { ...toRegion(street), position: latitude && longitude ? { latitude, longitude } : undefined }
}

async function divisions(path: string, query?: object): Promise<Division[]> {
  return getRows<Division>(`/administrativeDivision/${path}`, query)
}

export const administrativeDivisions: RegionSource = async (parent) => {
  if (parent && parent.level < 2) return parent.children ?? []
  if (parent) return (await divisions('getByQueryParam', { level: 4, parentNo: parent.code })).map(toStreet)
  const provinces = await kept('divisionTree', () => divisions('getAddress'))
  return provinces.filter(({ name }) => !NOT_SERVED.includes(name)).map(toRegion)
}

/* ---- a choice, from the province down ---- */

export const codeOf = (path: Region[], level: number): string =>
  path.find((region) => region.level === level)?.code ?? ''

export const nameOf = (path: Region[]): string => path.map(({ name }) => name).join('')
