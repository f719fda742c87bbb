import { existsSync, readdirSync, readFileSync, realpathSync } from 'node:fs'
import { availableParallelism } from 'node:os'
import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { appLinks } from './build/appLinks.ts'
import { compressed } from './build/compressed.ts'
import { fontFiles } from './build/fontFiles.ts'
import { rpx } from './build/rpx.ts'
import { sampleServer } from './build/sampleServer.ts'
import { styleOrder } from './build/styleOrder.ts'
import manifest from './package.json' with { type: 'json' }

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))
const port = Number(process.env.PORT)

/** Templates name the widgets, so the dev server can't see beforehand which styles will be needed. */
const vantStyles = readdirSync(folder('node_modules/vant/es'))
  .filter((name) => existsSync(folder(`node_modules/vant/es/${name}/style/index.mjs`)))
  .map((name) => `vant/es/${name}/style/index`)

const charts = ['core', 'charts', 'components', 'renderers'].map((part) => `echarts/${part}`)

/** One file for these modules, and for all that they import with them. */
const together = (name: string, ...paths: string[]) => {
  const modules = paths.map((path) => realpathSync(folder(path))) // fails when one has moved
  return { name, test: (id: string) => modules.includes(id.replace(/\?.*/, '')) }
}
const pages = 'src/pages/packageCustomer1'

/** What so many pages share travels in one file too, in place of dozens of small ones. */
const kit = {
  name: 'kit',
  test: /\/src\/(components|composables|actions|common)\/|\/node_modules\/(vant|@vant|@lucide)\//,
  minShareCount: 12,
}

const unitTests = ['src', 'sample-server', 'build'].flatMap((part) =>
  readdirSync(folder(part), { recursive: true, encoding: 'utf8' })
    .filter((file) => file.endsWith('.test.ts'))
    .map((file) => `${part}/${file}`),
)
/** Tests that replace modules, or look at the whole screen, get both for themselves. All others share them, and are quick. */
const ALONE = /\bvi\.(mock|unmock|doMock|resetModules)\(|\bdocument\.querySelector/
const isAlone = (file: string) => ALONE.test(readFileSync(folder(file), 'utf8'))

const unit = {
  environment: 'happy-dom',
  setupFiles: 'build/unitTests.ts',
  testTimeout: 20_000,
  server: { deps: { inline: ['vant'] } }, // Node can't load its styles
}

export default defineConfig(({ mode }) => ({
  base: '/mweb/',
  envDir: mode === 'sample' ? false : undefined,
  plugins: [
    vue({ features: { optionsAPI: false } }), // no component is written so
    styleOrder(),
    fontFiles(),
    appLinks(),
    compressed(),
    Components({ dirs: [], dts: false, resolvers: [VantResolver()] }),
    sampleServer({ apiOrigin: process.env.API_ORIGIN }),
  ],
  resolve: { alias: { '@': folder('src'), '@sample': folder('sample-server') } },
  css: { postcss: { plugins: [rpx()] } },
  server: { port: port || 5173, strictPort: !!port, host: true },
  preview: { port: port || undefined },
  optimizeDeps: { include: [...Object.keys(manifest.dependencies), 'vant/es', ...vantStyles, ...charts] },
  build: {
    target: manifest.browserslist.map((oldest) => oldest.replace(' >= ', '')),
    chunkSizeWarningLimit: 1000,
    rolldownOptions: {
      output: {
        codeSplitting: {
          groups: [
            together('start', 'src/start.ts'),
            // What nearly everybody sees first.
            together(
              'app',
              'src/main.ts',
              'src/pages/shopPages/routes.ts',
              'src/pages/shopPages/home/first.vue',
            ),
            // Where customers begin by a link, and where they go from there.
            together('goods', `${pages}/goods/pldProductDetail.vue`),
            together('shopping', `${pages}/cart/index.vue`, `${pages}/buy/index.vue`),
            kit,
          ],
        },
      },
    },
  },
  test: {
    projects: [
      {
        extends: true,
        test: { ...unit, name: 'unit', isolate: false, include: unitTests.filter((file) => !isAlone(file)) },
      },
      { extends: true, test: { ...unit, name: 'unit-alone', include: unitTests.filter(isAlone) } },
      {
        extends: true,
        test: {
          name: 'browser',
          environment: 'node',
          include: ['tests/**/*.test.ts'],
          globalSetup: 'tests/setup.ts',
          isolate: false,
          maxWorkers: 4,
          maxConcurrency: Math.ceil(availableParallelism() / 2),
          // Some machines are several times as slow as others.
          testTimeout: 240_000,
          hookTimeout: 60_000,
          expect: { poll: { timeout: 40_000 } },
        },
      },
    ],
  },
}))
