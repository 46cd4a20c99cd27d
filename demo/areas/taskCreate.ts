// What the company wants of new tasks, and the form's way in.
import type { DecomposeDefaults, TaskDefaults } from '../../src/api/task'
import type { QuickTime } from '../../src/api/user'
import { area, ok, refuse } from '../answer'
import { personOf } from '../people'
import { settingsOf } from '../settings'
import { create } from '../tasks/create'
import { RISE, scoreLeft } from '../tasks/subtasks'
import { DIFFICULTIES } from '../tasks/views'
import { inDays, isToCome } from '../time'
import { ofTask } from './task'

/** The user's own quick times. */
const presets = (list?: QuickTime[] | null) =>
  (list ?? []).map((one) => ({ ...one, hour: Number(one.hour) || undefined }))

/**
 * The two init routes only fill the form and store nothing. Adding and decomposing both end in the
 * same `create`.
 */
export default area({
  '/task/taskInfo/createInit': ({ planId }: { planId?: string }, { world, me }) => {
    // The scores are turned into numbers, and a missing list becomes an empty one. In the quick
    // times an hour of '9' becomes 9, while '', '0' or text that isn't a number becomes undefined.
    const { scoreArr, sendTime, closingTime } = settingsOf(world, me)
    return ok({
      taskScore: (scoreArr ?? []).map(Number),
      contentRequire: false,
      checkItemRequire: false,
      sendTime: presets(sendTime),
      closingTime: presets(closingTime),
      tool: {
        moneyScore: 3,
        workingHours: 8,
        workingScore: 10,
        difficultyList: DIFFICULTIES,
        priorityList: [1, 1, 1, 1.2, 1.5].map((value) => ({ value })),
      },
      workingHoursUnit: 1,
      isTaskBatchSend: true,
      defaultExecuteList: [],
      defaultCheckerList: planId ? [] : [personOf(world, me.id)!],
      defaultCCUserList: [],
    } satisfies TaskDefaults)
  },
  '/task/taskInfo/decomposeInit': ofTask((task, { checkItemId }: { id: string; checkItemId?: string }, { world }) => {
    // Without a checkItemId the task as a whole is decomposed and the item's name stays empty. A
    // named item must still exist and not be decomposed yet. The task's closing time is offered
    // only while it lies ahead; otherwise inDays(1) takes its place.
    const item = task.checkItems.find((one) => one.id === checkItemId)
    if (checkItemId && (!item || item.isDecompose)) return refuse('该检查项已被分解或删除')
    return ok({
      title: task.title,
      checkItemName: item?.name ?? '',
      closingTime: isToCome(task.closingTime) ? task.closingTime : inDays(1),
      floatType: 1,
      rate: RISE,
      surplus: scoreLeft(world, task),
    } satisfies DecomposeDefaults)
  }),
  '/task/taskInfo/add': create,
  '/task/taskInfo/decompose': create,
})
