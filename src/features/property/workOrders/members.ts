import { getRows } from '@/common/api/base'

/** Who can be given a work order. */
export interface Member {
  customerNo: string
  customerName?: string
}

/** A unit of an organisation. */
export interface OrganizationNode {
  number: string
  name?: string
  children?: OrganizationNode[]
}

interface SentNode {
  organizationMemberNo: string
  name?: string
  organizationMemberName?: string
  children?: SentNode[]
}

const nodeOf = (node: SentNode): OrganizationNode => ({
  number: node.organizationMemberNo,
  name: node.name ?? node.organizationMemberName,
  children: node.children?.map(nodeOf),
})

export const getUnits = async (owner: object): Promise<OrganizationNode[]> =>
  (await getRows<SentNode>('/organization/tree', owner)).map(nodeOf)
