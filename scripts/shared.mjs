// Finds shared code by its name, here or elsewhere, and by what it does: `npm run shared -- pick customer`. Without
// a word, all that is described. It reads the comments above what files export, and above the props of components.
import { readdirSync, readFileSync } from 'node:fs'
import { styleText } from 'node:util'

const places = [
  ...['composables', 'components', 'actions', 'common', 'store', 'platform', 'features'].map(
    (layer) => `src/${layer}`,
  ),
  'sample-server',
]

/** "znb-sku" and `ZnbSku` are the same words. */
const plain = (text) =>
  ` ${text}`
    .replace(/([a-z\d])([A-Z])/g, '$1 $2')
    .replace(/[^\p{L}\d]+/gu, ' ')
    .toLowerCase()
const words = process.argv.slice(2).map((word) => plain(word).trimEnd())

const comment = String.raw`\/\*\*(?<about>(?:(?!\*\/)[^])*)\*\/\n`
const exported = String.raw`^(?:${comment})?export (?:default )?(?:async )?(?<kind>const|function|class|interface|type) (?<name>\w+)`
const ofProps = String.raw`^${comment}(?=(?:.+\n)*?.*\bdefine(?:Props|Model|Emits)\b|<\/script>)`
const afterImports = String.raw`(?:^import .*|^} from .*)\n\n${comment}`

function describe(file) {
  const text = readFileSync(file, 'utf8')
  const things = [...text.matchAll(new RegExp(exported, 'gm'))].map(({ groups }) => groups)
  if (!file.endsWith('.vue')) return things
  const name = file.match(/([^/]+)\.vue$/)[1].replace(/(?:^|-)(\w)/g, (_, letter) => letter.toUpperCase())
  const [about] = [ofProps, afterImports].flatMap(
    (place) => text.match(new RegExp(place, 'm'))?.groups.about ?? [],
  )
  return [{ name, about }, ...things]
}

function isWanted({ file, name, kind, about }) {
  if (!words.length) return about && !['interface', 'type'].includes(kind)
  const text = plain(about ? `${file} ${name} ${about}` : name)
  return words.every((word) => text.includes(word))
}

const firstSentence = (about = '') =>
  about
    .replace(/\s*\n\s*\* ?/g, ' ')
    .trim()
    .match(/^(?:`[^`]*`|[^`.]|\.(?! |$))*/)[0]

for (const place of places)
  for (const path of readdirSync(place, { recursive: true }).sort()) {
    const file = `${place}/${path}`
    if (!/(?<!\.test)\.(ts|vue)$/.test(file)) continue
    const found = describe(file).filter((thing) => isWanted({ file, ...thing }))
    if (found.length) console.log(styleText('bold', file))
    for (const { name, about } of found) console.log(`  ${name}  ${firstSentence(about)}`)
  }
