import type { SampleFeature } from '..'
import { page, Refusal } from '../api'
import { treeOf } from '../collection'
import type { Material } from '../data/media'
import { now } from '../time'

interface Uploaded {
  url: string
  name?: string
  size?: number
  duration?: number
}

/** The material library: folders, pictures and videos. */
export default {
  serve(api, { materials }) {
    /** From the topmost folder down to this one. */
    const pathOf = (number = ''): Material[] => {
      const folder = materials.find(number)
      return folder ? [...pathOf(folder.parentNo), folder] : []
    }
    const mayChange = ({ number }: Material) => !pathOf(number).some(({ fixed }) => fixed)
    const told = (material: Material) => ({ ...material, editFlag: mayChange(material) })
    const check = (material: Material) => {
      if (!mayChange(material)) throw new Refusal('无权限编辑该文件')
      return material
    }
    const folderOf = (number: string) => {
      const folder = check(materials.get(number))
      if (folder.type !== '0') throw new Refusal('请选择文件夹')
      return folder
    }

    api.get('/materialManage/allFolder', [], () => ({
      ldata: treeOf(
        materials.rows.filter(({ type }) => type === '0'),
        'subFolders',
        told,
      ),
    }))
    api.get('/materialManage/fileList', ['folderNo', 'pageNo', 'pageSize'], (call) => {
      const kinds = (call.json<unknown[]>('subTypes') ?? []).map(String)
      const found = materials.rows.filter(
        ({ parentNo, subType }) =>
          parentNo === call.text('folderNo') && (!kinds.length || kinds.includes(subType)),
      )
      return { ldata: page(call, found).map(told), mdata: { totalCount: found.length } }
    })
    api.get(
      '/materialManage/fileDetail',
      ['number'],
      materials.detail((material) => ({
        ...told(material),
        folderNo: material.parentNo,
        showFolderText: pathOf(material.parentNo)
          .map(({ name }) => name)
          .join('<-'),
      })),
    )

    /* A folder, one changed file, or as many new ones as were uploaded. */
    api.post('/materialManage/edit', ['executionType', 'type', 'subType'], ({ text, json }) => {
      const [name, subType, folderNo] = ['name', 'subType', 'folderNo'].map(text) as [string, string, string]
      const files = json<Uploaded[]>('fileList') ?? []
      const isFile = text('type') === '1'
      if (isFile && !files.length) throw new Refusal('请上传图片')
      if (!isFile && !name) throw new Refusal('请输入文件夹名称')

      if (text('executionType') === '2') {
        const material = check(materials.get(text('number')))
        const { url, size, duration } = files[0] ?? material
        const parentNo = isFile ? folderOf(folderNo).number : material.parentNo
        const relatedTerminalResource = text('relatedTerminalResource')
        Object.assign(material, { name, parentNo, url, size, duration, relatedTerminalResource })
        material.updateTime = now()
        return { mdata: { number: material.number } }
      }
      const parentNo = folderOf(folderNo).number
      if (!isFile) {
        const { number } = materials.add({ name, type: '0', subType: '0', url: '', parentNo })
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
        })
    })
    api.post('/materialManage/move', ['folderNo', 'numberList'], ({ text, json }) => {
      const target = folderOf(text('folderNo'))
      const moved = (json<string[]>('numberList') ?? []).map((number) => check(materials.get(String(number))))
      if (moved.some((material) => pathOf(target.number).includes(material)))
        throw new Refusal('不能移动到自身或其子文件夹')
      for (const material of moved) material.parentNo = target.number
    })
    api.post('/materialManage/delete', ['numberList'], ({ json }) => {
      const numbers = (json<string[]>('numberList') ?? []).map(String)
      if (!numbers.length) throw new Refusal('请选择文件')
      for (const number of numbers) check(materials.get(number))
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
