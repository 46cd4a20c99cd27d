import { defineConfig, mergeConfig } from 'vitest/config'
import app from './vite.config.ts'

// Tests write their moments as the company does.
process.env.TZ = 'Asia/Shanghai'

export default defineConfig((env) =>
  mergeConfig(app(env), {
    test: {
      include: ['{src,demo,scripts}/**/*.test.ts'],
      environment: 'happy-dom',
      testTimeout: 30000, // a busy machine takes its time
    },
  }),
)
