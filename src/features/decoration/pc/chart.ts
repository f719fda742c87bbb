import { isOneOf, sameCode, type Code, type Flag } from '@/common/codes'
import type { Picture } from '@/components/znb-upload/upload'
import type { AppPageBlock } from '../block'

/** What dashboards are made of; each stands on the grid of its page, between two corners. */
export const TABLE = 10111
export const HISTOGRAM = 10112
export const PIE = 10113
export const CARDS = 10114
export const TEXT = 10115
export const DATE = 10117

/** One column of what the server reads from a source. */
export interface DataColumn {
  /** What the column is for, by its place. */
  name?: string
  title?: string
  width?: string
  /** 1 a field, 2 an enumeration, which `param` names. */
  sourceType: Code
  param: string
  /** "1" pictures, "2" text. */
  displayType: Code
  /** A code of `roles`. */
  type?: number
  sequence?: number
  FileList: Picture[]
  /** Their numbers. */
  imageList?: (string | undefined)[]
  /** The same pictures, as the server has them. */
  imageInfoList?: { imgUrl: string; imgNo: string }[] | null
}

export interface DataSource {
  /** 1 a table of the database, 2 an interface. */
  dataSourceType: Code
  dataDefine: string
  dataRowMax?: Code
  /** In ms. */
  refreshInterval: Code
}

/** One series of a histogram; its first column is the x axis. */
interface Series extends DataSource {
  dataName: string
  sequence?: number
  dataColumn: DataColumn[]
}

/** Each type has some of these. Numbers come as texts once they have been typed. */
export interface Chart {
  abscissaTopLeft: string
  ordinateTopLeft: string
  abscissaBottomRight: string
  ordinateBottomRight: string
  fontColor: string
  title?: string
  subtitle?: string
  titleFontColor?: string
  subTitleFontColor?: string
  titleBoxBackShadow?: Flag
  titleBoxBackColor?: string
  rollingFlag?: Flag
  rollInterval?: Code
  rowCount?: Code
  columnCount?: Code
  style?: Code
  content?: string
  dataSource?: DataSource
  dataColumn?: DataColumn[]
  dataSourceList?: Series[]
}

export interface ChartBlock extends AppPageBlock {
  chartBlock?: Chart
}

const white = 'rgba(255,255,255,1)'
const black = 'rgba(0,0,0,1)'

const corners = (fontColor: string) => ({
  abscissaTopLeft: '',
  ordinateTopLeft: '',
  abscissaBottomRight: '',
  ordinateBottomRight: '',
  fontColor,
})
const titled = (colour: string) => ({
  ...corners(colour),
  title: '',
  subtitle: '',
  titleFontColor: colour,
  subTitleFontColor: black,
  titleBoxBackShadow: 0,
  titleBoxBackColor: white,
})
const source = { dataSourceType: '', dataDefine: '', refreshInterval: '' }

/* ---- columns ---- */

const roles = { table: 1, axis: 2, value: 3, valueName: 4, icon: 5, text: 6, unit: 7 }

const column = (own: Partial<DataColumn> = {}): DataColumn => ({
  sourceType: '',
  param: '',
  displayType: '',
  FileList: [],
  ...own,
})
const value = (name: string, sequence: number) => column({ name, type: roles.value, sequence })

export const tableColumn = (): DataColumn => column({ title: '', width: '' })
export const seriesColumn = (): DataColumn => column({ title: '', sourceType: 1, displayType: 1 })
export const newSeries = (index: number): Series => ({
  ...source,
  dataName: `数据源${index}`,
  dataSourceType: 1,
  dataRowMax: '',
  dataColumn: [seriesColumn()],
})

/** The columns of cards, by their style. */
export const cardColumns = (style: Code): DataColumn[] =>
  String(style) === '1'
    ? [
        column({ name: '图标', type: roles.icon }),
        column({ name: '文案', type: roles.text }),
        value('数值', 1),
        column({ name: '单位', type: roles.unit }),
      ]
    : [
        ...['文案1', '文案2'].map((name) => column({ name, type: roles.text })),
        ...[1, 2, 3].map((sequence) => value(`数值${sequence}`, sequence)),
      ]
const pieColumns = (): DataColumn[] => [
  column({ name: '数值名', title: '', type: roles.valueName }),
  { ...value('数值', 1), title: '' },
]

export const tableColumnName = (index: number): string => `第${index + 1}列`
export const seriesColumnName = (index: number): string => (index ? `数值${index}` : '横坐标')

/* ---- opening and saving ---- */

const empty: Record<number, () => Chart> = {
  [TABLE]: () => ({
    ...titled(white),
    rollingFlag: 0,
    rowCount: '',
    rollInterval: 200,
    dataSource: { ...source, dataRowMax: '', refreshInterval: 2000 },
    dataColumn: [],
  }),
  [HISTOGRAM]: () => ({ ...titled(black), dataSourceList: [] }),
  [PIE]: () => ({
    ...titled(white),
    style: 0,
    dataSource: { ...source, dataRowMax: '' },
    dataColumn: pieColumns(),
  }),
  [CARDS]: () => ({
    ...titled(white),
    style: 1,
    rowCount: '',
    columnCount: '',
    dataSource: { ...source },
    dataColumn: cardColumns(1),
  }),
  [TEXT]: () => ({ ...corners(white), content: '' }),
  [DATE]: () => corners(white),
}

const openColumn = ({ imageInfoList, ...rest }: DataColumn): DataColumn => ({
  ...rest,
  FileList:
    imageInfoList?.map(({ imgUrl, imgNo }) => ({ url: imgUrl, number: imgNo })) ?? rest.FileList ?? [],
})
const openSeries = (series: Series): Series => ({
  ...series,
  dataColumn: series.dataColumn?.map(openColumn) ?? [seriesColumn()],
})

/** In the others, a colour or a style that was never chosen begins as in a new block. */
const keepsEmpty = (type: Code) => isOneOf(type, [TABLE, HISTOGRAM])

/** Columns that are always the same are named by their places, whatever the server has kept of it. */
function columnNames(type: Code, style?: Code): string[] {
  if (sameCode(type, CARDS)) return cardColumns(style ?? 1).map(({ name }) => name!)
  return sameCode(type, PIE) ? pieColumns().map(({ name }) => name!) : []
}

export const isChart = ({ templateType }: AppPageBlock): boolean => Number(templateType) in empty

/** What stands in a block, with all that its type has and nothing else. */
export function openChart({ templateType, chartBlock }: ChartBlock): Chart {
  const fields = Object.entries(empty[Number(templateType)]!())
  const known = fields.map(([field, start]) => {
    const stored = chartBlock?.[field as keyof Chart]
    return [field, keepsEmpty(templateType) ? (stored ?? start) : stored || start]
  })
  const chart = Object.fromEntries(known) as Chart
  const names = columnNames(templateType, chart.style)
  if (chart.dataColumn)
    chart.dataColumn = chart.dataColumn.map((own, index) => ({
      ...openColumn(own),
      ...(names.length && { name: names[index] ?? names.at(-1) }),
    }))
  if (chart.dataSourceList) chart.dataSourceList = chart.dataSourceList.map(openSeries)
  return chart
}

const saveColumn = (own: DataColumn): DataColumn => {
  const FileList = own.FileList.map(({ url, number }) => ({ url, number }))
  return { ...own, FileList, imageList: FileList.map(({ number }) => number) }
}
const saveTableColumn = (own: DataColumn, sequence: number): DataColumn => ({
  ...saveColumn(own),
  name: tableColumnName(sequence),
  type: roles.table,
  sequence,
})
const saveSeriesColumn = (own: DataColumn, index: number): DataColumn => ({
  ...saveColumn(own),
  name: seriesColumnName(index),
  ...(index ? { type: roles.value, sequence: index } : { type: roles.axis }),
})

/** Columns are known by their places. */
export function saveChart(block: ChartBlock): ChartBlock {
  const { templateType, chartBlock } = block
  if (!chartBlock) return block
  const { dataColumn, dataSourceList } = chartBlock
  const savedColumn = Number(templateType) === TABLE ? saveTableColumn : saveColumn
  return {
    ...block,
    chartBlock: {
      ...chartBlock,
      ...(dataColumn && { dataColumn: dataColumn.map(savedColumn) }),
      ...(dataSourceList && {
        dataSourceList: dataSourceList.map((series, sequence) => ({
          ...series,
          sequence,
          dataColumn: series.dataColumn.map(saveSeriesColumn),
        })),
      }),
    },
  }
}
