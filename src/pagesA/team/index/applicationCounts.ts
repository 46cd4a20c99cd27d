import { reactive } from 'vue'
import { getJoinList, getLeaveList } from '@/api/memberApplication'
import { toast } from '@/platform/dialogs'
import type { PagePath } from '@/platform/pages/options'
import { onPageShow } from '@/platform/pages/page'
import { answerOf, type Envelope, type PageWanted } from '@/service/request'

interface Count {
  title: string
  page: PagePath
  ask: (wanted: PageWanted) => Promise<Envelope<unknown, unknown>>
  /** Unknown until the service has told. */
  total?: number
}

/** The open applications to leave and to join, counted anew whenever the page is seen. */
export function useApplicationCounts() {
  const counts = reactive<Count[]>([
    { title: '离职申请', page: '/pagesA/team/leave/index', ask: getLeaveList },
    { title: '新申请', page: '/pagesA/team/apply/index', ask: getJoinList },
  ])
  onPageShow(() => {
    for (const count of counts) {
      const asked = answerOf(count.ask({ limit: 10, offset: 0 }), `${count.title}数量加载失败，请重试`)
      asked.then(({ statusCode, msg, total }) => {
        if (statusCode === 100) count.total = total ?? 0
        else toast(msg)
      })
    }
  })
  return counts
}
