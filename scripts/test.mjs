import { spawn } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { installBrowser, installPackages, installSafari, root } from './tools.mjs'

/* Everything that decides whether a change is sound. "browser" as the first argument: only that part of the tests,
   with the other arguments for Vitest. */

const browserOnly = process.argv[2] === 'browser'
const options = browserOnly ? process.argv.slice(3) : []
const folder = mkdtempSync(join(tmpdir(), 'test-'))
const build = join(folder, 'app')
const failed = []

/** Runs a command; what it says is printed when it has failed, in one piece. */
function step(name, command, args) {
  const start = performance.now()
  const child = spawn(command, args, { cwd: root, env: { ...process.env, APP_BUILD: build } })
  let output = ''
  child.stdout.on('data', (text) => (output += text))
  child.stderr.on('data', (text) => (output += text))
  return new Promise((resolve) => {
    child.on('error', (error) => (output += error.message))
    child.on('close', (code) => {
      const time = `${((performance.now() - start) / 1000).toFixed(1)} s`
      console.log(code === 0 ? `✓ ${name} (${time})` : `\n✗ ${name} (${time})\n\n${output.trim()}\n`)
      if (code !== 0) failed.push(name)
      resolve(code === 0)
    })
  })
}

const script = (name) => step(name, 'npm', ['run', '--silent', name])

const vitest = (project) => {
  const how = `--project ${project}* --reporter minimal --reporter json`.split(' ')
  const results = `--outputFile.json=${join(folder, `${project}.json`)}`
  return step(`${project} tests`, 'npx', ['vitest', 'run', ...how, results, ...options])
}

async function browserTests() {
  const how = '--mode sample --emptyOutDir --bypass-lock --logLevel warn'.split(' ')
  return (await step('build', 'npx', ['vite', 'build', ...how, '--outDir', build])) && vitest('browser')
}

/** Passed and failed tests of a project. A file that can't even start counts as a failed one. */
function count(project) {
  try {
    const result = JSON.parse(readFileSync(join(folder, `${project}.json`), 'utf8'))
    const tests = result.testResults.flatMap((file) => file.assertionResults)
    for (const { title, meta } of tests)
      if (meta?.reopened)
        console.log(`${title}: ${meta.reopened} didn’t load, and was opened on another phone`)
    const broken = result.testResults.filter(
      (file) => file.status === 'failed' && !file.assertionResults.length,
    )
    return [result.numPassedTests, result.numFailedTests + broken.length]
  } catch {
    return [0, 0] // it didn't run; the step has said why
  }
}

installPackages()
installBrowser()
installSafari()

if (browserOnly) await browserTests()
else {
  const checks = ['typecheck', 'lint:code', 'lint:layers', 'lint:format'].map(script)
  await Promise.all([vitest('unit'), ...checks])
  // By itself: a page that waits for a busy machine looks like a broken one.
  await browserTests()
}

const [units, pages] = [count('unit'), count('browser')]
rmSync(folder, { recursive: true, force: true })
if (failed.length) console.log(`Failed: ${failed.join(', ')}`)
console.log(`${units[0] + pages[0]} passed, ${units[1] + pages[1]} failed`)
process.exitCode = failed.length ? 1 : 0
