import type { Call } from '../answer'
import { plain, tellChange } from '../changes'
import { welcome } from '../messages'
import type { Project } from './project'

/** Who is new in a project hears of it. */
export function welcomeTo(call: Pick<Call, 'world' | 'me'>, project: Project, before: string[] = []) {
  const text = `邀请您参与项目「${plain(project.name)}」`
  welcome(call, before, peopleIn(project), { about: 'project', id: project.id, text })
}
export const peopleIn = ({ leaderIds, memberIds }: Project) => [...leaderIds, ...memberIds]

/** Tells those who have the project open, or a list of projects. */
export function tellProject(call: Pick<Call, 'world' | 'me'>, id: string) {
  if (id) tellChange(call, 'project', id)
}
