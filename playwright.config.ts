import { defineConfig } from '@playwright/test'
import { findChromium } from './scripts/chromium.mjs'

// DEV=1 runs against the dev server, for work on a page while others are half done. PORT keeps neighbours apart.
const port = process.env.PORT ?? '4173'
const dev = !!process.env.DEV

export default defineConfig({
  testDir: 'src',
  testMatch: '**/*.spec.ts',
  fullyParallel: true,
  forbidOnly: !!process.env.CI,
  retries: process.env.CI ? 1 : 0,
  workers: dev ? 2 : '75%',
  timeout: 60000,
  expect: { timeout: 8000 },
  reporter: 'list',
  outputDir: `test-results/${port}`,
  use: {
    baseURL: `http://localhost:${port}`,
    actionTimeout: 15000,
    viewport: { width: 390, height: 844 },
    hasTouch: true,
    isMobile: true,
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    contextOptions: { reducedMotion: 'reduce' },
    launchOptions: {
      executablePath: findChromium(),
      args: [
        '--use-fake-ui-for-media-stream',
        '--use-fake-device-for-media-stream',
        '--disable-features=OverscrollHistoryNavigation',
      ],
    },
  },
  projects: [
    { name: 'home' },
    {
      name: 'abroad', // the company's time holds there, too
      testMatch: /(pagesTask\/add|pagesTeam\/holiday)\/.*\.spec\.ts/,
      use: { timezoneId: 'America/Los_Angeles' },
    },
  ],
  webServer: {
    // Other servers of this checkout may run beside it: the port alone must be free.
    command: `npx vite ${dev ? '' : 'preview '}--port ${port} --strictPort --bypass-lock`,
    port: Number(port),
    reuseExistingServer: dev,
  },
})
