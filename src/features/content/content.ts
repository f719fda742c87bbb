import type { NamedEntity } from '@/common/tools/entityText'
import { usePick } from '@/composables/pick'

export const contentTypes = { article: '0', pictures: '1', video: '2' } as const
export const contentTypeInfo = { 0: '文章', 1: '图片', 2: '视频' }

/** An article; or a post with pictures or a video, which members of the club write. */
export interface Content {
  number: string
  type: string
  title: string
  subTitle: string
  mainImgMaterialNo: string
  mainImgUrl: string
  categoryNo: string
  categoryName: string
  /** HTML. */
  content: string
  /** For the addresses of pictures and videos in it, the number of their material. */
  contentMaterialMap: Record<string, string>
  createTime?: string
  updateTime?: string
  entityInfo?: NamedEntity
  [field: string]: unknown
}

export const emptyContent = (type: string = contentTypes.article): Content => ({
  number: '',
  type,
  title: '',
  subTitle: '',
  mainImgMaterialNo: '',
  mainImgUrl: '',
  categoryNo: '',
  categoryName: '',
  content: '',
  contentMaterialMap: {},
})

/**
 * An article for some other record: `const pickArticle = usePickArticle((article) => …)`, and then `pickArticle()`. The
 * query can say whose contents there are to choose from, and of which type; `about` is handed back with the choice.
 */
export function usePickArticle<About = undefined>(take: (article: Content, about: About) => unknown) {
  const pick = usePick<Content, About>('article', take)
  return (query?: object, about?: About): Promise<void> =>
    pick('/packageManager1/content/content', { type: contentTypes.article, ...query }, about)
}
