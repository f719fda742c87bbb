import { installPackages, root, stop } from './tools.mjs'

const { API_ORIGIN } = process.env
if (API_ORIGIN && !/^https?:\/\//.test(API_ORIGIN))
  stop(`API_ORIGIN has to begin with https:// or http://; it is ${API_ORIGIN}`)

installPackages()
process.chdir(root)
// Several people may have the app open, each on a port of their own.
process.argv.push('--bypass-lock')
await import('../node_modules/vite/bin/vite.js')
