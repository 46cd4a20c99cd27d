import type { PageFile } from '@/platform/pages/stack'

/** What fetches each page, by the way to its file. It grows with the app, so that no start should wait for it. */
export const files: Partial<Record<string, () => Promise<PageFile>>> = import.meta.glob<PageFile>([
  '../pages*/**/*.vue',
  '!../pages*/**/components/**',
])
declare module '@/platform/pages/options' {
  interface AppPages {
    [example: `/gallery/${string}`]: unknown
  }
}
// One page for each shared component, with believable data, for people and for tests; no part of a release.
if (import.meta.env.APP_GALLERY) Object.assign(files, import.meta.glob('../gallery/**/*.vue'))
