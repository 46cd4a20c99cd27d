export interface Project {
  id: string
  name: string
  /** HTML */
  content: string
  groups: { id: string; name: string }[]
  /** 0 to be started, 2 under way, 3 to be judged, 4 ended. */
  status: number
  /** It was ended by force, whatever was still to be done. */
  isStopped?: boolean
  /** Of one under way: 1 at risk, 2 out of control, 3 paused. */
  trouble: number
  priority: number
  totalScore: number
  /** Its tasks may not have more points together. */
  isLockScore: boolean
  addTaskAfterEnd: boolean
  /** Those in charge have yet to say that it is split into all of its tasks. */
  toSplit: boolean
  startTime: string
  closingTime: string
  createdAt: number
  creatorId: string
  leaderIds: string[]
  /** Only those who belong to it see it. */
  isPrivate: boolean
  memberIds: string[]
  /** The target that it serves, and which of its key results. */
  targetId: string
  keyResultIds: string[]
}

export const newProject = (given: Partial<Project> & Pick<Project, 'name' | 'creatorId'>): Project => ({
  id: crypto.randomUUID(),
  content: '',
  groups: [],
  status: 0,
  trouble: 0,
  priority: 3,
  totalScore: 0,
  isLockScore: false,
  addTaskAfterEnd: false,
  toSplit: false,
  startTime: '',
  closingTime: '',
  createdAt: Date.now(),
  leaderIds: [],
  isPrivate: false,
  memberIds: [],
  targetId: '',
  keyResultIds: [],
  ...given,
})

/** Until it is judged, unless somebody has put an end to it. */
export const takesTasks = ({ status, isStopped }: Project) => status < 4 && !isStopped

/** What a task of a project stands at before it has been sent. */
export const Unsent = {
  /** Somebody without a say in the project has proposed it. */
  proposed: 11,
  /** Its points take the approval of the executor's leader. */
  inApproval: 18,
  passed: 21,
  failed: 4,
  /** It goes out by itself, later. */
  waiting: 24,
  /** The project has ended without it. */
  ended: 3,
}
