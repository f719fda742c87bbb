export const picture = (name: string): string => `/images/${name}`

export const drawPicture = (name: string): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 800 800"><rect width="800" height="800" fill="#eef0f4"/><text x="400" y="420" font-size="48" fill="#b4bac6" text-anchor="middle">${name.replace(/[<&]/g, '')}</text></svg>`
