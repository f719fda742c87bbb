import { page, Refusal, type Call } from './api'
import type { Collection } from './collection'
import type { Article } from './data/articles'
import type { Material } from './data/media'
import { POSTS } from './data/posts'
import type { People, Person } from './people'

const VIDEO = '2'
const signs = ['双鱼座', '天秤座', '白羊座', '狮子座', '摩羯座']
const men = ['周牧之', '陈砚', '老方', '赵一诺', '何师傅', '程野', '顾南舟', '郑和平', '韩东', '苏景行']

/** What members of the club post, who likes it, and who takes part in the contest with it. */
export class Posts {
  private readonly likes = new Map<string, Set<string>>()
  /** The post that a member has applied with. */
  private readonly applied = new Map<string, string>()

  constructor(
    private readonly articles: Collection<Article>,
    private readonly people: People,
    private readonly materials: Collection<Material>,
  ) {
    for (const [index, { number, customerNo = '' }] of this.rows.entries()) {
      const fans = people.rows.slice(index % 5, 18 - ((index * 7) % 13))
      this.likes.set(number, new Set(fans.map((person) => person.customerNo)))
      // The buyer of most examples has still to apply.
      const showsSomething = customerNo !== '300001' && this.mediaOf(this.articles.get(number)).length > 0
      if (showsSomething && !this.applied.has(customerNo)) this.applied.set(customerNo, number)
    }
  }

  private get rows(): Article[] {
    return this.articles.rows.filter(
      ({ categoryNo, deleteFlag }) => categoryNo === POSTS && deleteFlag === '0',
    )
  }

  readonly mediaOf = ({ imgMaterialNoList = [], videoMaterialNo }: Article): string[] =>
    [...imgMaterialNoList, ...(videoMaterialNo ? [videoMaterialNo] : [])].map(
      (number) => this.materials.find(number)?.url ?? `/api/upload/file/${number}`,
    )

  private likedBy = (number: string): Set<string> => {
    const known = this.likes.get(number) ?? new Set()
    this.likes.set(number, known)
    return known
  }

  characterOf(person?: Person) {
    const index = Math.max(this.people.rows.indexOf(person!) - 1, 0)
    return {
      sex: men.includes(person?.nickname ?? '') ? 1 : 0,
      afterFewYear: index % 2 ? '95后' : '00后',
      constellation: signs[index % signs.length],
    }
  }

  /** A wall, as the search of the storefront answers it. */
  wall = (call: Call): object[] => {
    const viewer = this.people.of(call)?.customerNo ?? ''
    const [whose, types] = [call.text('customerNo'), call.text('filterTypes')]
    return this.rows
      .filter(({ customerNo }) => !whose || customerNo === whose)
      .filter(({ type }) => !types || types.split(',').includes(type === VIDEO ? '3' : '4'))
      .map((post) => {
        const person = this.people.ofCustomer(post.customerNo ?? '')
        const likes = this.likedBy(post.number)
        const media = this.mediaOf(post)
        return {
          number: post.number,
          publishMemberNo: post.customerNo,
          publishEntity: {
            name: person?.nickname,
            avatarUrl: person?.avatarUrl,
            ...this.characterOf(person),
          },
          textContent: post.textContent,
          contentType: Number(post.type),
          ...(post.type === VIDEO ? { videoUrl: media[0] } : { imgUrlList: media }),
          createTime: post.createTime.slice(0, 16),
          interactiveMap: { 1: { interacted: likes.has(viewer), count: String(likes.size) } },
        }
      })
  }

  toggleLike(postNo: string, customerNo: string): void {
    const likes = this.likedBy(this.articles.get(postNo).number)
    if (!likes.delete(customerNo)) likes.add(customerNo)
  }

  /* ---- the contest ---- */

  applicationOf = (customerNo = ''): object => ({
    isApplied: this.applied.has(customerNo),
    isCanApply: this.rows.some((post) => post.customerNo === customerNo && this.mediaOf(post).length > 0),
    contentNo: this.applied.get(customerNo),
  })

  apply(customerNo: string, postNo: string): void {
    const post = this.articles.get(postNo)
    if (post.customerNo !== customerNo || !this.mediaOf(post).length)
      throw new Refusal('请选择自己的图文或视频动态')
    this.applied.set(customerNo, postNo)
  }

  /** All who take part, the most popular first. */
  private get entries() {
    return [...this.applied]
      .flatMap(([customerNo, postNo]) => {
        const [person, post] = [
          this.people.ofCustomer(customerNo),
          this.rows.find(({ number }) => number === postNo),
        ]
        const invited = (Number(customerNo) - 1) % 4
        const popularity = this.likedBy(postNo).size + 20 * invited
        return person && post ? [{ person, post, popularity }] : []
      })
      .sort((one, other) => other.popularity - one.popularity)
  }

  ranking = (call: Call): object => {
    const rows = this.entries.map(({ person, popularity }, index) => ({
      ranking: index + 1,
      nickName: person.nickname,
      avatarUrl: person.avatarUrl,
      sex: this.characterOf(person).sex,
      popularity,
      customerNo: person.customerNo,
    }))
    const viewer = this.people.of(call)
    const own = viewer && {
      nickName: viewer.nickname,
      avatarUrl: viewer.avatarUrl,
      sex: this.characterOf(viewer).sex,
      popularity: 0,
    }
    return {
      rankingList: page(call, rows, 20),
      ranking: rows.find(({ customerNo }) => customerNo === viewer?.customerNo) ?? own,
    }
  }

  /** One entry a page. */
  show = (call: Call): object => {
    const whose = call.text('customerNo')
    const shown = this.entries.filter(({ person }) => !whose || person.customerNo === whose)
    const entry = shown[Number(call.text('pageNo')) - 1]
    if (!entry) return { total: shown.length }
    const { person, post, popularity } = entry
    const likes = this.likedBy(post.number)
    const media = this.mediaOf(post)
    const isMan = this.characterOf(person).sex === 1
    return {
      contentNo: post.number,
      customerNo: person.customerNo,
      nickName: person.nickname,
      ...this.characterOf(person),
      height: isMan ? '178cm' : '165cm',
      weight: isMan ? '68kg' : '49kg',
      popularity,
      isLiked: likes.has(this.people.of(call)?.customerNo ?? ''),
      likeCount: likes.size,
      ...(post.type === VIDEO ? { videoMaterialUrl: media[0] } : { imgMaterialUrlList: media }),
      total: shown.length,
    }
  }
}
