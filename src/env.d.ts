/// <reference types="vite/client" />
import 'vant'

/**
 * The import makes this file a module, so without `declare global` the interface would stay local
 * and not extend Vite's own.
 */
declare global {
  interface ImportMetaEnv {
    readonly APP_VERSION: string
    readonly APP_GALLERY: boolean
    readonly APP_ID: string
    readonly APP_BASE_URL: string
    readonly APP_BASE_URL_CONSOLE: string
    readonly APP_BASE_URL_IM: string
    readonly APP_RESOURCE_URL: string
    readonly APP_APPLE_ID: string
    readonly APP_DOMAIN: string
    readonly APP_VORNEL_DOMAIN: string
  }
}
