// Finds shared code by its name and by what it does: `npm run shared -- pick customer`. Without a word, all that is
// described. It reads the comments above what files export, and above the props of components.
// A word of the screen, such as 提现, is found wherever it is written, also in tests that wait for it.
import { readdirSync, readFileSync } from 'node:fs'
import { root } from './tools.mjs'

process.chdir(root)

/** "znb-sku" and `ZnbSku` are the same words. */
const plain = (text) =>
  ` ${text}`
    .replace(/([a-z\d])([A-Z])/g, '$1 $2')
    .replace(/[^\p{L}\d]+/gu, ' ')
    .toLowerCase()
const asked = process.argv.slice(2)
const words = asked.map((word) => plain(word).trimEnd())
const ofScreen = /\p{Script=Han}/u.test(asked.join())

const comment = String.raw`\/\*\*(?<about>(?:(?!\*\/)[^])*)\*\/\n`
const exported = String.raw`^(?:${comment})?export (?:default )?(?:async )?(?<kind>const|function|class|interface|type) (?<name>[\w$]+)`
const ofProps = String.raw`^${comment}(?=(?:.+\n)*?.*\bdefine(?:Props|Model|Emits)\b|<\/script>)`
const afterImports = String.raw`(?:^import .*|^} from .*)\n\n${comment}`

function describe(file, text) {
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

const describedIn = (file, text) =>
  describe(file, text)
    .filter((thing) => isWanted({ file, ...thing }))
    .map(({ name, about }) => `${name}  ${firstSentence(about)}`)

const linesIn = (text) =>
  text
    .split('\n')
    .map((line, index) => `${index + 1}  ${line.trim()}`)
    .filter((line) => asked.every((word) => line.includes(word)))

for (const place of ['src', 'sample-server', 'tests'])
  for (const path of readdirSync(place, { recursive: true }).sort()) {
    const file = `${place}/${path}`
    if (!/\.(ts|vue)$/.test(file) || (!ofScreen && /^src\/pages\/|\.test\.ts$|__mocks__/.test(file))) continue
    const text = readFileSync(file, 'utf8')
    const found = ofScreen ? linesIn(text) : describedIn(file, text)
    if (found.length) console.log([file, ...found].join('\n  '))
  }
