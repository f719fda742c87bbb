import { execSync, spawnSync } from 'node:child_process'
import { existsSync, readFileSync, statSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import { fileURLToPath } from 'node:url'

/* Shared by the commands of this folder. Runs before any package is there. */

export const root = fileURLToPath(new URL('..', import.meta.url))

const readJson = (path) => JSON.parse(readFileSync(join(root, path), 'utf8'))

/** Ends the command, and says why. */
export function stop(reason) {
  console.error(reason)
  process.exit(1)
}

const oldestNode = readJson('package.json').engines.node.replace('>=', '')
if (process.versions.node.localeCompare(oldestNode, 'en', { numeric: true }) < 0)
  stop(`Node ${oldestNode} or newer is needed; this is ${process.versions.node}.`)

/** Whether what is installed is what the lock file asks for. */
function packagesInstalled() {
  if (!existsSync(join(root, 'node_modules/.package-lock.json'))) return false
  const installed = readJson('node_modules/.package-lock.json').packages
  return Object.entries(readJson('package-lock.json').packages).every(
    ([path, { version, optional }]) => !path || optional || installed[path]?.version === version,
  )
}

export function installPackages() {
  if (packagesInstalled()) return
  console.log('Installing packages …')
  try {
    execSync('npm ci --loglevel=error', { cwd: root, stdio: 'inherit' })
  } catch {
    stop('The packages could not be installed: is there a network?')
  }
}

const isFile = (path) => statSync(path, { throwIfNoEntry: false })?.isFile()

/** Where a command is, or nothing. */
const findCommand = (...names) => {
  const folders = (process.env.PATH ?? '').split(delimiter)
  return names.flatMap((name) => folders.map((folder) => join(folder, name))).find(isFile)
}

/** Whether it worked. */
function install(what, ...packages) {
  if (process.getuid?.() !== 0) return false
  console.log(`Installing ${what} …`)
  const apt = (...args) => {
    const options = { stdio: 'inherit', env: { ...process.env, DEBIAN_FRONTEND: 'noninteractive' } }
    return spawnSync('apt-get', ['-qq', ...args], options).status === 0
  }
  return apt('update') && apt('install', '-y', ...packages)
}

/** The browser that tests and screenshots use, or nothing. */
export const browserPath = () =>
  process.env.CHROMIUM_PATH ||
  findCommand('chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable', 'chrome')

export function installBrowser() {
  if (browserPath() || (install('a browser', 'chromium', 'fonts-noto-cjk') && browserPath())) return
  stop('No browser found: install Chromium or Chrome, or name one in CHROMIUM_PATH.')
}

/** Whether pages can be tried in Safari's engine. */
export const hasSafari = () => !!findCommand('WebKitWebDriver') && !!findCommand('Xvfb')

export function installSafari() {
  if (hasSafari() || (install("Safari's engine", 'webkit2gtk-driver', 'xvfb') && hasSafari())) return
  console.log("Without Safari's engine (webkit2gtk-driver and xvfb): its tests are left out.")
}
