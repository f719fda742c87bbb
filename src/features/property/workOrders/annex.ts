import type { OwnFile } from '@/actions/uploadOwn'

/** A file of any kind, by its name. */
export interface NamedFile extends OwnFile {
  fileName: string
}

/** What is put with a work order, or with a step of it. */
export interface Annex {
  imageNoList: OwnFile[]
  videoNoList: OwnFile[]
  fileNoList: NamedFile[]
}
export const newAnnex = (): Annex => ({ imageNoList: [], videoNoList: [], fileNoList: [] })

/** As the server wants it: the numbers of the materials. */
export const numbersOf = (annex: Annex): Record<keyof Annex, string[]> => {
  const numbers = (list: OwnFile[]) => list.map(({ materialNo }) => materialNo)
  return {
    imageNoList: numbers(annex.imageNoList),
    videoNoList: numbers(annex.videoNoList),
    fileNoList: numbers(annex.fileNoList),
  }
}

/** As the server tells it. */
export interface ShownAnnex {
  imageInfo?: { url: string }[]
  videoInfo?: { url: string }[]
  fileInfo?: ShownFile[]
}
export interface ShownFile {
  name?: string
  url: string
}
