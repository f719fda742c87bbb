import { installPackages, root } from './tools.mjs'

installPackages()
process.chdir(root)
// Several people may have the app open, each on a port of their own.
process.argv.push('--bypass-lock')
await import('../node_modules/vite/bin/vite.js')
