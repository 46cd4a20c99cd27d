import { type AppUpdate, checkAppUpdate } from '@/api/workbench'
import { getVersion } from '@/platform/device'
import { toast } from '@/platform/dialogs'
import { openAppStore } from '@/platform/links'
import { installUpdate } from '@/platform/update'
import { answerOf } from '@/service/request'
import { settings } from '@/service/settings'

/** The newer version that the service offers, if any. */
export async function getUpdateData(): Promise<AppUpdate | undefined> {
  const { statusCode, data } = await answerOf(checkAppUpdate({ ver: await getVersion() }))
  return statusCode === 100 && data.isUpdate ? data : undefined
}

let installing = false

/** An update that isn't forced runs without a word, as the user wasn't asked about it. */
export async function executeUpdate({ isForce, updateType, url }: AppUpdate) {
  if (updateType === 1) return openAppStore(settings.appleId)
  if (!url || installing) return
  const say = (text: string, icon?: 'loading') => isForce && toast(text, icon, icon && 10000)
  installing = true
  say('开始下载...', 'loading')
  try {
    await installUpdate(url, () => say('开始安装...', 'loading'))
  } catch (error) {
    console.debug('executeUpdate', error)
    say((error as Error).message)
  }
  installing = false
}
