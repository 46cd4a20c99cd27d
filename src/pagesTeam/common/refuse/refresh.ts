import { actions, type ReasonAction } from '@/api/reason'
import { refreshTask } from '@/common/task/events'
import { emit } from '@/platform/events'

declare module '@/platform/events' {
  interface AppEvents {
    /** The report that is open has changed. */
    workReportOperate: undefined
    reportListRefresh: undefined
    scoreApplyListRefresh: undefined
    /** This contribution application has changed. */
    scoreDetailRefresh: { id: string }
    holidayListRefresh: undefined
    /** The leave application that is open has changed. */
    timeEditrefresh: undefined
  }
}

/** By the area that owns the action, as its path names it. */
const TELL: Record<string, (id: string) => void> = {
  task: refreshTask,
  report() {
    emit('workReportOperate')
    emit('reportListRefresh')
  },
  score(id) {
    emit('scoreApplyListRefresh')
    emit('scoreDetailRefresh', { id })
  },
  user() {
    emit('holidayListRefresh')
    emit('timeEditrefresh')
  },
}

/** Lets the open pages that show the record follow the action. */
export const refreshAfter = (type: ReasonAction, id: string) => TELL[actions[type].path.split('/')[1] ?? '']?.(id)
