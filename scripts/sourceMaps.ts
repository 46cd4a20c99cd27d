import { mkdirSync, rmSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import type { Plugin } from 'vite'

/** Keeps the source maps beside the build, not in it: all that lies there goes to the phones. */
export function sourceMaps(): Plugin {
  let folder = ''
  return {
    name: 'source-maps',
    apply: 'build',
    config: () => ({ build: { sourcemap: 'hidden' } }),
    configResolved({ build }) {
      folder = `${build.outDir}-maps`
    },
    generateBundle: {
      order: 'post',
      handler(_, bundle) {
        rmSync(folder, { recursive: true, force: true })
        for (const [name, file] of Object.entries(bundle)) {
          if (file.type !== 'asset' || !name.endsWith('.map')) continue
          mkdirSync(dirname(`${folder}/${name}`), { recursive: true })
          writeFileSync(`${folder}/${name}`, file.source)
          delete bundle[name]
        }
      },
    },
  }
}
