import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

/** They replace parts of the browser that the quicker pool keeps for itself. */
const APART = ['src/common/push.test.ts', 'src/pages/index/update.test.ts']

export default defineConfig((env) =>
  mergeConfig(app(env), {
    test: {
      environment: 'happy-dom',
      testTimeout: 30000, // a busy machine takes its time
      projects: [
        { extends: true, test: { name: 'apart', include: APART } },
        {
          extends: true,
          test: { name: 'all', pool: 'vmThreads', include: ['{src,demo,scripts}/**/*.test.ts'], exclude: APART },
        },
      ],
    },
  }),
)
