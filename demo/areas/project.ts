// What tasks ask of projects, until there are projects.
import { area, ok } from '../answer'
import { groupsOf } from '../tasks/links'

export default area({
  '/project/getGroup': ({ id }: { id: string }) => ok(groupsOf(id)),
  '/project/memberCheck': ({ mIds = [] }: { mIds?: string[] }) => ok(mIds),
})
