import type { Person } from '@/api/member'
import { ask } from '@/platform/pages/page'
import type { MemberPick } from './ask'
import type { CheckerType } from './task/codes'

/** The person who checks a task, as in the task's record. */
export type Checker = Person & { auditScore?: number | string }

export interface CheckerChoice {
  type: CheckerType
  /** If nobody checks the task, the id is empty. */
  checker: MemberPick
  /** The points that the checker earns. */
  score: string
}

/** Lets the user choose who checks a task, and how. */
export const askChecker = (
  present: Checker | null | undefined,
  /** `unpaid`: the checker earns no points. */
  query: { id?: string; type?: number; bizType?: number; bizId?: string; unpaid?: number },
) => ask<CheckerChoice>('/pagesTask/setChecker/setChecker', query, present)
