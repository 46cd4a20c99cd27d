/*
 * Loads the invitation link for a department and hands it to the phone's share sheet. The
 * department comes from the page's query, the company and the allowed targets from the store.
 * Loading starts at once and leaves either a link or a failure text, which send then relies on;
 * load can be called again after a failure.
 */
import { computed, ref, shallowRef } from 'vue'
import { getLink } from '@/api/invitation'
import { toast } from '@/platform/dialogs'
import { usePage } from '@/platform/pages/page'
import { share } from '@/platform/share'
import { answerOf } from '@/service/request'
import { store } from '@/store'

/** The invitation into the department that the page was opened for. */
export function useInvitation() {
  const { id = '', name = '' } = usePage().query
  // The share text and the targets read this configuration; a failure to load it is ignored, so
  // the link can still be shown.
  if (!store.config.appConfigLoaded) store.config.getAppConfig().catch(() => {})
  const company = computed(() => store.userInfo?.enterprise ?? '')
  /** Nothing where the whole company is meant. */
  const department = computed(() => (name === company.value ? '' : name))

  const link = shallowRef<{ address: string; qrCode: string }>()
  const failure = ref('')
  async function load() {
    failure.value = ''
    const failed = '邀请链接加载失败，请重试'
    const { statusCode, msg, para, url = '' } = await answerOf(getLink({ depId: id }), failed)
    // An answer of 100 without para counts as a failure, told in the general words. Of url, the
    // part before the first & is kept.
    if (statusCode === 100 && para) link.value = { address: para, qrCode: url.split('&')[0] ?? '' }
    else failure.value = statusCode === 100 ? failed : msg
  }
  load()

  /** The phone's own sheet leads to WeChat and QQ. */
  async function send() {
    // Without a link the user hears why: the failure if there was one, else that it is still
    // loading.
    if (!link.value) return toast(failure.value || '邀请链接加载中，请稍后再试')
    // For the whole company the department is empty and drops out, so no trailing hyphen is left.
    const target = [company.value, department.value].filter(Boolean).join('-')
    const shared = await share({
      title: `【${store.userInfo?.trueName ?? ''}】邀请您加入【${target}】`,
      text: `我们的同事都加入了${store.appConfig.appName}，点击立即申请加入，与同事比比谁的价值更大！`,
      url: link.value.address,
    })
    if (shared) toast('分享成功')
  }
  /** Where the company lets its invitations go. */
  const targets = computed(() => {
    const { enableApp, enableWechatShare, enableQQShare, mobileSettings } = store.appConfig
    // Either of the two enableApp flags is enough, but each target needs its own flag as well.
    const shares = enableApp || mobileSettings?.enableApp
    return { wechat: !!(shares && enableWechatShare), qq: !!(shares && enableQQShare) }
  })
  return { id, name, company, department, link, failure, load, send, targets }
}
