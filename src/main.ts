import '@/platform/olderEngines'
import '@/platform/halfCharacters'
import 'vant/lib/index.css'
import 'virtual:icons.css'
import '@/app.css'
import { createApp } from 'vue'
import App from '@/App.vue'
import { answersAhead } from '@/common/ahead'
import { handleError, reportUncaughtErrors } from '@/common/errorLog'
import { menuIconClass } from '@/common/iconClass'
import { startServices } from '@/common/lifecycle'
import { $app } from '@/common/mapp'
import { installPushListeners } from '@/common/push'
import { wait } from '@/common/submit'
import { upOperation } from '@/common/usage'
import { openStorage } from '@/platform/storage'
import { followTextSize } from '@/platform/textSize'
import { fetchNextPages, startRouter } from '@/router'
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
  followTextSize()
  await openStorage() // before anything reads the store, which begins with the stored sign-in
  const app = createApp(App).use(pinia)
  app.config.errorHandler = handleError
  reportUncaughtErrors()
  Object.assign(app.config.globalProperties, members)
  const firstPage = startRouter()
  // The launch screen stays until the first page can be drawn whole; a slow one is waited for inside the app.
  await Promise.race([firstPage.then(answersAhead), wait(500)])
  app.mount('#app')
  await firstPage
  document.querySelector('.launch')?.remove()
  await wait(100) // the first page is painted before anything runs beside it
  startServices()
  installPushListeners() // a tap that started the app opens its page on top of the first one
  fetchNextPages()
}

start()
