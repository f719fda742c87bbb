import { expect, it } from 'vitest'
import { hundredfold } from './decimal'

it.each([
  ['0.07', '7'],
  ['0.29', '29'],
  [0.57, '57'],
  ['0.125', '12.5'],
  ['1.0000', '100'],
  ['.5', '50'],
  ['0', '0'],
  ['12', '1200'],
  ['', ''],
  ['面议', '面议'],
])('%s is %s in a hundred', (ratio, percent) => expect(hundredfold(ratio)).toBe(percent))
