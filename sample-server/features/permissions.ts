/*
 * Keeps permission schemes and shows the tree of permissions that they choose from. List and
 * detail share one shape, in which member numbers have become members with their details. The tree
 * is put together for each request from the shared permissionTree and the shops that a scheme has
 * chosen.
 */
import type { SampleFeature } from '..'
import { operator, type Call } from '../api'
import { permissionTree, type PermissionNode, type Scheme } from '../data/permissions'

/** Who may do what in the consoles of a seller. */
export default {
  serve(api, { entities, schemes: all, shops }) {
    const shopNode = (number: string): PermissionNode => ({ key: number, name: shops.get(number).name })
    // ownerNo is taken out under another name just to keep it from the answer.
    const told = ({ memberNos, ownerNo: _, ...scheme }: Scheme) => ({
      ...scheme,
      members: memberNos.map(entities.infoOf),
    })

    /** By its number, its owner's, or an invite code: the owner's, a member's, or that of who the owner belongs to. */
    const isSought = ({ number, ownerNo = '', memberNos }: Scheme, { text }: Call) => {
      const owner = entities.find(ownerNo)
      // Candidates for each searchType, of which the one sent is picked. An unknown type finds
      // nothing, while an empty searchContent lets each scheme through. Values must match whole,
      // not in part.
      const found = {
        0: [number],
        1: [ownerNo],
        2: [owner?.inviteCode],
        5: memberNos.map((member) => entities.find(member)?.inviteCode),
        6: [entities.find(owner?.ownerNo ?? '')?.inviteCode],
      }[text('searchType')]
      return !text('searchContent') || !!found?.includes(text('searchContent'))
    }

    all.serve(api, {
      detail: '/permission/scheme/detail',
      save: '/permission/scheme/edit',
      delete: '/permission/scheme/delete',
      needs: operator,
      show: told,
    })
    api.get('/permission/scheme/list', ['pageNo', ...operator], all.list({ where: isSought, show: told }))

    /** With the shops that the scheme names. */
    api.get('/permission/scheme/tree', operator, ({ text }) => {
      // An unknown scheme counts as one without shops, so the tree still comes.
      const chosen = all.find(text('number'))?.allSelectedList ?? []
      const named = shops.rows.filter(({ number }) => chosen.includes(number))
      // Copies nodes on the way down and so leaves the shared tree as it is. A node of type 8005
      // gets the chosen shops as children in place of its own.
      const withShops = (node: PermissionNode): PermissionNode => ({
        ...node,
        children:
          node.type === '8005' ? named.map(({ number }) => shopNode(number)) : node.children?.map(withShops),
      })
      return { ldata: permissionTree.map(withShops) }
    })
    api.get('/permission/scheme/getTreeChild', ['entityNoList', 'selectEntityType'], ({ json }) => ({
      ldata: json<string[]>('entityNoList')!.map(shopNode),
    }))
  },
  examples: {
    'packageManager1/Rights_Mgt/detail': { executionType: '2', number: '985001' },
  },
} satisfies SampleFeature
