import type { SampleFeature } from '..'
import { page, Refusal, type Call } from '../api'
import { treeOf } from '../collection'
import type { Material } from '../data/media'
import { SYSTEM } from '../entities'

interface Uploaded {
  url: string
  name?: string
  size?: number
  duration?: number
}

/** The material library: folders, pictures and videos. */
export default {
  serve(api, { materials, entities }) {
    /** From the topmost folder down to this one. */
    const pathOf = (number = ''): Material[] => {
      const folder = materials.find(number)
      return folder ? [...pathOf(folder.parentNo), folder] : []
    }
    /** The library of who acts, or else of all whom the caller runs; what the platform has is there for everybody. */
    const libraryOf = (call: Call) => {
      const owners = call.text('operateEntityNo')
        ? entities.of(call, 'operateEntityNo')
        : entities.theirs(call)
      // Who has none yet gets one.
      if (!materials.rows.some(({ ownerNo }) => ownerNo === owners[0]))
        materials.add({ name: '我的素材', type: '0', subType: '0', url: '', ownerNo: owners[0] })
      return materials.rows.filter(({ ownerNo = '' }) => [SYSTEM, ...owners].includes(ownerNo))
    }
    /** All staff chooses and uploads; what is there is changed by who may delete it, too. */
    const asKeeper = (call: Call): Call => ({ ...call, path: '/materialManage/delete' })
    const told = (call: Call) => {
      const theirs = entities.theirs(call)
      return (material: Material): object => ({ ...material, editFlag: theirs.includes(material.ownerNo!) })
    }
    const folderOf = (call: Call) => {
      const folder = materials.own(call, 'folderNo')
      if (folder.type !== '0') throw new Refusal('请选择文件夹')
      return folder
    }
    const chosen = (call: Call) =>
      (call.json<unknown[]>('numberList') ?? []).map((number) =>
        materials.allow(call, materials.get(String(number))),
      )

    api.get('/materialManage/allFolder', [], (call) => ({
      ldata: treeOf(
        libraryOf(call).filter(({ type }) => type === '0'),
        'subFolders',
        told(call),
      ),
    }))
    api.get('/materialManage/fileList', ['folderNo', 'pageNo', 'pageSize'], (call) => {
      const kinds = (call.json<unknown[]>('subTypes') ?? []).map(String)
      const found = libraryOf(call).filter(
        ({ parentNo, subType }) =>
          parentNo === call.text('folderNo') && (!kinds.length || kinds.includes(subType)),
      )
      return { ldata: page(call, found).map(told(asKeeper(call))), mdata: { totalCount: found.length } }
    })
    api.get(
      '/materialManage/fileDetail',
      ['number'],
      materials.detail((material, call) => ({
        ...told(asKeeper(call))(material),
        folderNo: material.parentNo,
        showFolderText: pathOf(material.parentNo)
          .map(({ name }) => name)
          .join('<-'),
      })),
    )

    /* A folder, one changed file, or as many new ones as were uploaded. */
    api.post('/materialManage/edit', ['executionType', 'type', 'subType'], (call) => {
      const { text, json } = call
      const [name, subType] = ['name', 'subType'].map(text) as [string, string]
      const files = json<Uploaded[]>('fileList') ?? []
      const isFile = text('type') === '1'
      if (isFile && !files.length) throw new Refusal('请上传图片')
      if (!isFile && !name) throw new Refusal('请输入文件夹名称')

      if (text('executionType') === '2') {
        const material = materials.own(asKeeper(call))
        const { url, size, duration } = files[0] ?? material
        const parentNo = isFile ? folderOf(call).number : material.parentNo
        const relatedTerminalResource = text('relatedTerminalResource')
        materials.set(material, { name, parentNo, url, size, duration, relatedTerminalResource })
        return { mdata: { number: material.number } }
      }
      const { number: parentNo, ownerNo } = folderOf(call)
      if (!isFile) {
        const { number } = materials.add({ name, type: '0', subType: '0', url: '', parentNo, ownerNo })
        return { mdata: { number } }
      }
      for (const { url, size, duration, name: fileName } of files)
        materials.add({
          name: name || fileName || '未命名',
          type: '1',
          subType,
          url,
          size,
          duration,
          parentNo,
          ownerNo,
        })
    })
    api.post('/materialManage/move', ['folderNo', 'numberList'], (call) => {
      const target = folderOf(call)
      for (const material of chosen(call)) materials.set(material, { parentNo: target.number })
    })
    api.post('/materialManage/delete', ['numberList'], (call) => {
      const numbers = chosen(call).map(({ number }) => number)
      if (!numbers.length) throw new Refusal('请选择文件')
      materials.drop(...numbers)
    })
  },
  examples: {
    'packageManager1/material-manage/material-detail': {
      executionType: '2',
      number: '550301',
      materialType: '2',
    },
  },
} satisfies SampleFeature
