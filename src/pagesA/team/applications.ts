// How applications to join and to leave differ.
import * as api from '@/api/memberApplication'
import type { Envelope, PageWanted } from '@/service/request'

export type Application = Partial<api.JoinApplication & api.LeaveApplication> & { id: string; userId: string }
interface Kind {
  load: (wanted: PageWanted) => Promise<Envelope<unknown, Application> | Envelope<Application[]>>
  /** Whether several are decided at once. */
  multiple: boolean
  /** What passing asks for, if anything. */
  assessment?: { title: string; hint: string }
  pass: (ids: string[], reason: string) => Promise<Envelope>
  reject: (ids: string[], reason: string) => Promise<Envelope>
  /** How the page of one is told the kind. */
  type: 1 | 2
}

export const KINDS: Record<'leave' | 'apply', Kind> = {
  leave: {
    load: api.getLeaveList,
    multiple: false,
    assessment: { title: '离职评定', hint: '请输入员工离职评定(必填)' },
    pass: ([id = ''], remark) => api.passLeave({ id, remark }),
    reject: ([id = ''], remark) => api.rejectLeave({ id, remark }),
    type: 1,
  },
  apply: {
    load: api.getJoinList,
    multiple: true,
    pass: (ids, reason) => api.passJoin({ ids: JSON.stringify(ids), reason }),
    reject: (ids, reason) => api.rejectJoin({ ids: JSON.stringify(ids), reason }),
    type: 2,
  },
}
