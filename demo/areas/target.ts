import { area, ok } from '../answer'
import { targetOf } from '../tasks/links'
import { newTask } from '../tasks/task'

// Until there are targets of their own, they are what tasks know of them.
export default area({
  '/objective/detail': ({ id }: { id: string }) =>
    ok(targetOf(newTask({ title: '', creatorId: '', targetId: id })), ''),
})
