import 'vant/lib/index.css'
import 'virtual:icons.css'
import '@/app.css'
import { createApp } from 'vue'
import App from '@/App.vue'
import { handleError } from '@/common/errorLog'
import { menuIconClass } from '@/common/iconClass'
import { startServices } from '@/common/lifecycle'
import { $app } from '@/common/mapp'
import { installPushListeners } from '@/common/push'
import { upOperation } from '@/common/usage'
import { openStorage } from '@/platform/storage'
import { startRouter } from '@/router'
import { pinia, store } from '@/store'

const members = { $app, $store: store, $iconClass: menuIconClass, $upOperation: upOperation }
declare module 'vue' {
  interface ComponentCustomProperties {
    $app: typeof $app
    $store: typeof store
    $iconClass: typeof menuIconClass
    $upOperation: typeof upOperation
  }
}

async function start() {
  await openStorage() // before anything reads the store, which begins with the stored sign-in
  const app = createApp(App).use(pinia)
  app.config.errorHandler = handleError
  Object.assign(app.config.globalProperties, members)
  app.mount('#app')
  startServices()
  await startRouter()
  installPushListeners() // a tap that started the app opens its page on top of the first one
}

start()
