import { ref } from 'vue'
import { cover, toast } from '@/platform/dialogs'
import { answerOf, type Envelope } from '@/service/request'

/** Shares a picture that the service draws. It is only loaded when the user first wants to share it. */
export function useSharing(ask: () => Promise<Envelope<{ url: string }>>) {
  const picture = ref('')
  const sharing = ref(false)
  async function share() {
    if (!picture.value) {
      const { statusCode, data } = await answerOf(cover(ask(), '正在加载...'))
      if (!statusCode) return toast('加载出错！', 'fail')
      if (statusCode !== 100 || !data.url) return toast('获取失败')
      picture.value = data.url
    }
    sharing.value = true
  }
  return { picture, sharing, share }
}
