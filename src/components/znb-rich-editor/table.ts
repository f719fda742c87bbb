/* Tables, of which the editor itself knows little. */

const CELL = 'border:1px solid #dfe2e5;padding:6px 8px;'

function cell(like?: Element): HTMLElement {
  const made = document.createElement(like?.localName ?? 'td')
  made.style.cssText = like?.getAttribute('style') ?? CELL
  made.append(document.createElement('br'))
  return made
}

export function createTable(rows: number, columns: number): HTMLTableElement {
  const table = document.createElement('table')
  table.style.cssText = 'width:100%;border-collapse:collapse;'
  const body = table.createTBody()
  for (let row = 0; row < rows; row++)
    body.insertRow().append(...Array.from({ length: columns }, () => cell()))
  return table
}

/** What can be done from a cell. Each gives the cell in which writing goes on, if there is one left. */
export const tableActions: Record<string, (at: HTMLTableCellElement) => Element | null | undefined> = {
  下方加一行(at) {
    const row = at.parentElement as HTMLTableRowElement
    const next = document.createElement('tr')
    next.append(...[...row.cells].map(cell))
    row.after(next)
    return next.cells[at.cellIndex]
  },
  右侧加一列(at) {
    for (const row of rowsOf(at)) (row.cells[at.cellIndex] ?? row.lastElementChild)?.after(cell(at))
    return at.nextElementSibling
  },
  删除本行(at) {
    const row = at.parentElement as HTMLTableRowElement
    const rows = rowsOf(at)
    if (rows.length === 1) return tableActions.删除表格!(at)
    const next = rows[rows.indexOf(row) + 1] ?? rows[rows.indexOf(row) - 1]
    row.remove()
    return next?.cells[at.cellIndex] ?? next?.cells[0]
  },
  删除本列(at) {
    const { cellIndex } = at
    const next = at.nextElementSibling ?? at.previousElementSibling
    if (!next) return tableActions.删除表格!(at)
    for (const row of rowsOf(at)) row.cells[cellIndex]?.remove()
    return next
  },
  删除表格(at) {
    at.closest('table')!.remove()
    return undefined
  },
}

const rowsOf = (at: Element) => [...at.closest('table')!.rows]

export const cellOf = (node: Node): HTMLTableCellElement | null =>
  (node instanceof Element ? node : node.parentElement)?.closest('td, th') ?? null

export const crossesCells = ({ startContainer, endContainer }: Range): boolean =>
  cellOf(startContainer) !== cellOf(endContainer)

/** Whether deleting would pull cells together, or a table and the line beside it. */
export function joinsCells(range: Range, backwards: boolean): boolean {
  if (!range.collapsed) return crossesCells(range)
  const cell = cellOf(range.startContainer)
  const { startContainer: node } = range
  const line = (node instanceof Element ? node : node.parentElement)?.closest(
    'p, div, li, h1, h2, h3, h4, h5, h6',
  )
  const place = cell ?? line
  if (
    !place ||
    (!cell && (backwards ? line!.previousElementSibling : line!.nextElementSibling)?.localName !== 'table')
  )
    return false
  const rest = range.cloneRange()
  if (backwards) rest.setStart(place, 0)
  else rest.setEnd(place, place.childNodes.length)
  return !rest.toString() && !rest.cloneContents().querySelector('img')
}
