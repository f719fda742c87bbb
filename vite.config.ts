import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import Components from 'unplugin-vue-components/vite'
import { defineConfig } from 'vitest/config'
import { rpx } from './build/rpx'
import { sampleServer } from './build/sampleServer'

const folder = (path: string) => fileURLToPath(new URL(path, import.meta.url))

export default defineConfig({
  base: '/mweb/',
  plugins: [
    vue(),
    Components({ dirs: [], dts: false, resolvers: [VantResolver()] }),
    sampleServer({ apiOrigin: process.env.API_ORIGIN }),
  ],
  resolve: { alias: { '@': folder('src'), '@sample': folder('sample-server') } },
  css: { postcss: { plugins: [rpx()] } },
  server: { port: Number(process.env.PORT) || 5173, host: true },
  optimizeDeps: { include: ['vant/es', 'vant/es/*/style/index.mjs'] },
  build: { target: 'es2022', chunkSizeWarningLimit: 1000 },
  test: {
    projects: [
      {
        extends: true,
        test: { name: 'unit', environment: 'happy-dom', include: ['{src,sample-server,build}/**/*.test.ts'] },
      },
      {
        extends: true,
        test: {
          name: 'browser',
          environment: 'node',
          include: ['tests/**/*.test.ts'],
          globalSetup: 'tests/setup.ts',
          testTimeout: 60_000,
          hookTimeout: 60_000,
        },
      },
    ],
  },
})
