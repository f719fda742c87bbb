/** Of a captain's badge, from left to right, by level. */
export const levelColors = [
  ['#ff5c92', '#ff1260'],
  ['#c77dff', '#a633ff'],
  ['#ffc14a', '#ff9e07'],
]
