/*
 * Runs the members' wall and the contest. The posts stay in the articles collection and are
 * filtered anew at each read, while likes and contest entries live in two maps that the
 * constructor fills with sample data. toggleLike and apply change these maps; wall, ranking and
 * show work out their answers from them at each call. An entry is looked up among the posts not
 * deleted, so deleting a post takes it out of the contest without touching the map.
 */
import { page, Refusal, type Call } from './api'
import type { Collection } from './collection'
import type { Article } from './data/articles'
import type { Material } from './data/media'
import type { People, Person } from './people'
import { characterOf } from './profile'
import { daysAgo } from './time'

const VIDEO = '2'
/**
 * Worked out once when the module loads, so the start stays put while the server runs.
 */
const CONTEST_BEGAN = daysAgo(9)

/** What members of the club post, who likes it, and who takes part in the contest with it. */
export class Posts {
  /**
   * From the number of a post to the customer numbers of those who like it.
   */
  private readonly likes = new Map<string, Set<string>>()
  /** The post that a member has applied with. */
  private readonly applied = new Map<string, string>()

  constructor(
    private readonly articles: Collection<Article>,
    private readonly people: People,
    private readonly materials: Collection<Material>,
  ) {
    for (const [index, { number, customerNo = '' }] of this.rows.entries()) {
      // Varies the likes without chance, so that the same data gives the same counts. Given enough
      // people, the first post gets 0 to 18, which is 18 fans, the second 1 to 11, which is 10.
      const fans = people.rows.slice(index % 5, 18 - ((index * 7) % 13))
      this.likes.set(number, new Set(fans.map((person) => person.customerNo)))
      // The buyer of most examples has still to apply.
      const showsSomething = customerNo !== '300001' && this.mediaOf(this.articles.get(number)).length > 0
      // Only the first post with media counts for each member; later ones don't replace it.
      if (showsSomething && !this.applied.has(customerNo)) this.applied.set(customerNo, number)
    }
  }

  /**
   * Articles without a customer are left out, so the rest of the class can count on an author.
   */
  private get rows(): Article[] {
    return this.articles.rows.filter(({ customerNo, deleteFlag }) => !!customerNo && deleteFlag === '0')
  }

  /**
   * Pictures come first, then the video. A material that isn't found still yields an address, so
   * the length tells how many are attached, not how many exist.
   */
  readonly mediaOf = ({ imgMaterialNoList = [], videoMaterialNo }: Article): string[] =>
    [...imgMaterialNoList, ...(videoMaterialNo ? [videoMaterialNo] : [])].map(
      (number) => this.materials.find(number)?.url ?? `/api/upload/file/${number}`,
    )

  /**
   * Returns the stored set itself, not a copy, and stores a new one if there was none; otherwise
   * the first like of a post would be lost.
   */
  private likedBy = (number: string): Set<string> => {
    const known = this.likes.get(number) ?? new Set()
    this.likes.set(number, known)
    return known
  }

  /** Of all that somebody has posted, the latest first. */
  picturesOf = (customerNo: string): string[] =>
    this.rows.filter((post) => post.customerNo === customerNo && post.type !== VIDEO).flatMap(this.mediaOf)

  /** A wall, as the search of the storefront answers it. */
  wall = (call: Call): object[] => {
    // Without a viewer the empty number is looked up in the likes, so nothing shows as liked.
    const viewer = this.people.of(call)?.customerNo ?? ''
    // An empty filter lets everything through. The types are codes of the call, not those of the
    // posts: "3" keeps videos, "4" all others, "3,4" both.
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
            ...characterOf(person),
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
    // delete answers whether the like was there, so one call either takes it back or adds it.
    if (!likes.delete(customerNo)) likes.add(customerNo)
  }

  /* ---- the contest ---- */

  /** Who deletes the post may apply with another. */
  private appliedWith = (customerNo: string): Article | undefined =>
    this.rows.find(({ number }) => number === this.applied.get(customerNo))

  /**
   * isCanApply asks only for a post with media, so it stays true after applying. A missing
   * customer becomes an empty number, which matches no row.
   */
  applicationOf = (customerNo = ''): object => ({
    isApplied: !!this.appliedWith(customerNo),
    isCanApply: this.rows.some((post) => post.customerNo === customerNo && this.mediaOf(post).length > 0),
    contentNo: this.appliedWith(customerNo)?.number,
  })

  apply(customerNo: string, postNo: string): void {
    const post = this.articles.get(postNo)
    if (post.customerNo !== customerNo || !this.mediaOf(post).length)
      throw new Refusal('请选择自己的图文或视频动态')
    // A second application replaces the first. The likes belong to the post, so the popularity is
    // then counted from the new one.
    this.applied.set(customerNo, postNo)
  }

  /** One for each like, and twenty for each friend who has joined by their invitation meanwhile. */
  private popularityOf({ inviteCode }: Person, postNo: string): number {
    const friends = this.people.rows.filter(
      ({ invitedBy, registerTime }) => invitedBy === inviteCode && registerTime > CONTEST_BEGAN,
    )
    // 12 likes and 2 friends make 52.
    return this.likedBy(postNo).size + 20 * friends.length
  }

  /** All who take part, the most popular first. */
  private get entries() {
    return [...this.applied]
      .flatMap(([customerNo, postNo]) => {
        // appliedWith searches only posts not deleted, and an entry that lacks its person or post
        // is dropped here.
        const [person, post] = [this.people.ofCustomer(customerNo), this.appliedWith(customerNo)]
        return person && post ? [{ person, post, popularity: this.popularityOf(person, postNo) }] : []
      })
      .sort((one, other) => other.popularity - one.popularity)
  }

  ranking = (call: Call): object => {
    // Ranks are given before the list is cut into pages, so they run on from page to page. Equal
    // popularity still gets different ranks, in the order of the map.
    const rows = this.entries.map(({ person, popularity }, index) => ({
      ranking: index + 1,
      nickName: person.nickname,
      avatarUrl: person.avatarUrl,
      sex: characterOf(person).sex,
      popularity,
      customerNo: person.customerNo,
    }))
    const viewer = this.people.of(call)
    // Stands in for a viewer who doesn't take part: no rank and popularity 0. Without a viewer it
    // is undefined.
    const own = viewer && {
      nickName: viewer.nickname,
      avatarUrl: viewer.avatarUrl,
      sex: characterOf(viewer).sex,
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
    // Pages count from 1. Past the last entry only the total is returned; with a customer given
    // there is at most one page, as each has one entry.
    const entry = shown[Number(call.text('pageNo')) - 1]
    if (!entry) return { total: shown.length }
    const { person, post, popularity } = entry
    const likes = this.likedBy(post.number)
    const media = this.mediaOf(post)
    const { height, weight } = person.customerInfo ?? {}
    return {
      contentNo: post.number,
      customerNo: person.customerNo,
      nickName: person.nickname,
      ...characterOf(person),
      height: height && `${height}cm`,
      weight: weight && `${weight}kg`,
      popularity,
      isLiked: likes.has(this.people.of(call)?.customerNo ?? ''),
      likeCount: likes.size,
      ...(post.type === VIDEO ? { videoMaterialUrl: media[0] } : { imgMaterialUrlList: media }),
      total: shown.length,
    }
  }
}
