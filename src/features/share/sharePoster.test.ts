import { expect, it } from 'vitest'
import { posterParts, sharePoster, type SharePoster } from './sharePoster'

const all = Object.keys(posterParts)
const content: SharePoster = {
  layout: '1',
  parts: all,
  title: '山外小集',
  avatar: 'me.png',
  name: '林小满',
  picture: 'tea.png',
  texts: ['看看吧', '龙井', '￥9', '已售3件', '长按'],
  code: 'code.png',
}

/** What is to be read and seen on a poster, from top to bottom. */
const shown = (change: Partial<SharePoster>) =>
  sharePoster({ ...content, ...change }).elements.flatMap((element) => {
    if (element.type === 'text') return element.text
    if (element.type === 'column') return element.texts.map(({ text }) => text)
    return element.type === 'picture' ? element.source : []
  })
const codeAt = (change: Partial<SharePoster>) => sharePoster({ ...content, ...change }).elements.at(-1)

it('shows the chosen parts that there are', () => {
  expect(shown({})).toEqual([
    '山外小集',
    'me.png',
    '林小满',
    '看看吧',
    'tea.png',
    '龙井',
    '￥9',
    '已售3件',
    '长按',
    'code.png',
  ])
  expect(shown({ parts: ['2', '5', '6'], avatar: '', texts: ['', '', '￥9', ''] })).toEqual([
    '林小满',
    'tea.png',
    '￥9',
    'code.png',
  ])
  expect(shown({ layout: '2' })).toEqual(['tea.png', 'code.png'])
})

it('puts the code in the middle when no text stands beside it', () => {
  expect(codeAt({})).toMatchObject({ x: 480 })
  expect(codeAt({ parts: ['1', '2', '3'] })).toMatchObject({ x: 260 })
  expect(codeAt({ parts: ['1', '2', '3'], layout: '2' })).toMatchObject({ x: 480 })
})
