import type { PageFile } from '@/platform/pages/stack'

/** The functions that load the pages, by the path of each file. The app's start doesn't wait for this long list. */
export const files: Partial<Record<string, () => Promise<PageFile>>> = import.meta.glob<PageFile>([
  '../pages*/**/*.vue',
  '!../pages*/**/components/**',
])
declare module '@/platform/pages/options' {
  interface AppPages {
    [example: `/gallery/${string}`]: unknown
  }
}
// The gallery has an example page for each shared component, for people and for tests. It is no part of a release.
if (import.meta.env.APP_GALLERY) Object.assign(files, import.meta.glob('../gallery/**/*.vue'))
