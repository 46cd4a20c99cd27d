import { fileURLToPath } from 'node:url'
import { VantResolver } from '@vant/auto-import-resolver'
import vue from '@vitejs/plugin-vue'
import components from 'unplugin-vue-components/vite'
import { defineConfig, type Plugin } from 'vite'
import { demoService } from './demo/plugin.ts'
import { iconFont } from './icons/plugin.ts'
import app from './package.json' with { type: 'json' }
import { firstPaint } from './scripts/firstPaint.ts'
import { LICENCES, licences } from './scripts/licences.ts'
import { settings } from './scripts/settings.ts'
import { sourceMaps } from './scripts/sourceMaps.ts'

/** What the built page may load and run. Whatever else gets into it, browsers refuse. */
const POLICY = {
  'default-src': "'self'",
  'script-src': "'self'", // doesn't hold for workers: the scanner compiles its reader in one
  'style-src': "'self' 'unsafe-inline'",
  'img-src': '* data: blob:',
  'media-src': '* blob:',
  'font-src': "'self' data:",
  'connect-src': '* data: blob:',
  'frame-src': 'http: https:',
  'object-src': "'none'",
  'base-uri': "'none'",
  'form-action': "'none'",
}
const contentPolicy = (): Plugin => {
  const content = Object.entries(POLICY).map((one) => one.join(' '))
  const attrs = { 'http-equiv': 'Content-Security-Policy', content: content.join('; ') }
  return {
    name: 'content-policy',
    apply: 'build', // the dev server writes scripts into the page
    transformIndexHtml: () => [{ tag: 'meta', attrs, injectTo: 'head-prepend' }],
  }
}

/** Pages and the demo's areas are found by their files: also those that are new since the server has started. */
const newFiles = (): Plugin => ({
  name: 'new-files',
  configureServer({ watcher, moduleGraph }) {
    watcher.on('add', (file) => /\/(src|demo)\/.*\.(ts|vue)$/.test(file) && moduleGraph.invalidateAll())
  },
})

/** Neighbours who name a port each have a server, a build and a cache of their own. */
const port = process.env.PORT

const PARTS: Record<string, string> = { vant: 'vant/es', 'zxing-wasm': 'zxing-wasm/reader' }
const packages = ['@vant/use', ...Object.keys(app.dependencies).map((name) => PARTS[name] ?? name)]

/** Written into the code, as `import.meta.env.APP_...`. */
function told(isRelease: boolean) {
  const all = { ...settings(isRelease), APP_VERSION: app.version, APP_GALLERY: !isRelease }
  return Object.fromEntries(
    Object.entries(all).map(([name, value]) => [`import.meta.env.${name}`, JSON.stringify(value)]),
  )
}

export default defineConfig(({ command, mode }) => ({
  plugins: [
    vue({ features: { optionsAPI: false } }), // starts sooner; only the kit's lazyload, not used here, needs it
    components({
      dirs: ['src/components'],
      resolvers: [VantResolver({ importStyle: false })],
      dts: '.cache/components.d.ts',
    }),
    demoService(),
    newFiles(),
    iconFont(),
    firstPaint(),
    licences(),
    sourceMaps(),
    contentPolicy(),
  ],
  resolve: { alias: { '@': fileURLToPath(new URL('./src', import.meta.url)) } },
  define: told(command === 'build' && mode === 'production'),
  // All named here: a package that is only found on the way to a page would reload it.
  optimizeDeps: { noDiscovery: true, include: packages },
  cacheDir: `node_modules/.vite/${port ?? 'app'}`,
  build: {
    target: ['chrome92', 'safari16.4'],
    chunkSizeWarningLimit: 800,
    license: { fileName: LICENCES },
    outDir: port ? `.cache/dist/${port}` : 'dist',
  },
  // Browser tests against the sources must not be reloaded in mid-flow by somebody's next keystroke.
  server: { host: true, port: Number(port ?? 5173), hmr: !process.env.DEV },
  preview: { host: true, port: 5173 },
}))
