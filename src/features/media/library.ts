import { getExisting, getRows, postJson } from '@/common/api/base'
import type { Stored } from '@/common/tools/draft'
import {
  subTypes,
  type MaterialFile,
  type MaterialFolder,
  type MaterialOwner,
  type MediaKind,
} from './material'
import type { UploadedFile } from './upload'

/** Folders nest so deep and no deeper. */
export const DEEPEST = 4

export const getFolders = (owner: MaterialOwner): Promise<MaterialFolder[]> =>
  getRows('/materialManage/allFolder', owner)

const listed: Record<MediaKind, number[]> = { picture: [0, 1, 2], video: [0, 1, 3], any: [0, 1, 2, 3] }

/** Lists what lies in a folder, the folders in it included. */
export const FILE_LIST = '/materialManage/fileList'
export const inFolder = ({ editFlag, number }: MaterialFolder, kind: MediaKind, owner: MaterialOwner) => ({
  editFlag,
  folderNo: number,
  subTypes: listed[kind],
  ...owner,
})

/** What has this text in its name. The server can't tell, so all that lies in the folder comes. */
export async function findInFolder(
  folder: MaterialFolder,
  kind: MediaKind,
  text: string,
  owner: MaterialOwner,
) {
  const pageSize = 100
  const files: MaterialFile[] = []
  let page: MaterialFile[]
  do {
    const pageNo = files.length / pageSize + 1
    page = await getRows<MaterialFile>(FILE_LIST, { ...inFolder(folder, kind, owner), pageNo, pageSize })
    files.push(...page)
  } while (page.length === pageSize)
  return files.filter(({ name = '' }) => name.toLowerCase().includes(text.toLowerCase()))
}

/** Adds a folder, or renames one that has a number. */
export const saveFolder = (
  folder: { name: string; number?: string; folderNo: string },
  owner: MaterialOwner,
) =>
  postJson('/materialManage/edit', {
    executionType: folder.number ? '2' : '1',
    type: 0,
    subType: 0,
    number: '',
    ...folder,
    ...owner,
  })

export const moveMaterials = (numberList: string[], folderNo: string, owner: MaterialOwner) =>
  postJson('/materialManage/move', { folderNo, ...owner, numberList })

export const deleteMaterials = (numberList: string[], owner: MaterialOwner) =>
  postJson('/materialManage/delete', { ...owner, numberList })

/** The folders from the top down to one; none when it isn't there any more. */
export function pathTo(folders: MaterialFolder[], number: string): MaterialFolder[] {
  for (const folder of folders) {
    if (folder.number === number) return [folder]
    const below = pathTo(folder.subFolders ?? [], number)
    if (below.length) return [folder, ...below]
  }
  return []
}

/** Paths travel in the server's form, and are shown in a readable one. */
export const pathText = (path: MaterialFolder[]): string => path.map(({ name }) => name).join('<-')
export const readablePath = (text = ''): string => text.replaceAll('<-', ' / ')

/* ---- single materials ---- */

export interface MaterialDetail {
  number?: string
  name: string
  url: string
  folderNo: string
  showFolderText: string
  relatedTerminalResource: string
  createTime?: string
  updateTime?: string
  size?: number
  /** Its file; of new materials, all of them. */
  fileList: UploadedFile[]
}

export async function getMaterial(
  number: string,
  subType: string,
  owner: MaterialOwner,
): Promise<Stored<MaterialDetail>> {
  const fields = { ...owner, number }
  const material = await getExisting<MaterialDetail>('/materialManage/fileDetail', fields)
  const { url = '', size } = material
  return { ...material, number, fileList: url ? [{ url, size, subType }] : [] }
}

export const emptyMaterial = (folder: Partial<MaterialDetail> = {}): MaterialDetail => ({
  name: '',
  url: '',
  folderNo: '',
  showFolderText: '',
  relatedTerminalResource: '',
  fileList: [],
  ...folder,
})

const save = (material: MaterialDetail, subType: string, fields: object) =>
  postJson('/materialManage/edit', {
    ...material,
    url: '',
    duration: '',
    subType,
    type: '1',
    ...fields,
    fileList: material.fileList.map((file) => ({ ...file, status: 'success', message: '' })),
  })

export function changeMaterial(material: MaterialDetail, owner: MaterialOwner): Promise<unknown> {
  const { url, subType, duration = '' } = material.fileList[0]!
  return save(material, subType, { executionType: '2', url, duration, ...owner })
}

/** Each kind is a call of its own; what has been added leaves the list, so that another try doesn't add it again. */
export async function addMaterials(material: MaterialDetail, owner: MaterialOwner): Promise<void> {
  for (const subType of [subTypes.picture, subTypes.video]) {
    const fileList = material.fileList.filter((file) => file.subType === subType)
    if (!fileList.length) continue
    await save({ ...material, fileList }, subType, { executionType: '1', ...owner })
    material.fileList = material.fileList.filter((file) => file.subType !== subType)
  }
}
