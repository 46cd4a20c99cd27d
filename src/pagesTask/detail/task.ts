import { computed, type Ref, shallowRef } from 'vue'
import type { CheckItemChange, CheckItemRecord, CheckItemRequest } from '@/api/checkItem'
import { setNoticeRead } from '@/api/message'
import type { RecordGroup } from '@/api/operationRecord'
import type { AttachmentGroup, ListedFile } from '@/api/res'
import * as taskApi from '@/api/task'
import { exeSingleEdit } from '@/api/taskOperate'
import { useDetail } from '@/common/detail'
import { formatRole } from '@/common/mapp/format'
import { CheckerType, Field } from '@/common/task/codes'
import type { CustomFieldEdit } from '@/components/task/customFields'
import { emit, useEvent } from '@/platform/events'
import { usePage } from '@/platform/pages/page'
import { guid } from '@/service/ids'
import { answerOf, type Envelope } from '@/service/request'

const FAILED = '操作失败，请重试'

/** A task on its own page, with all that belongs to it and every way to change it. */
export function useTask(id: string) {
  const page = usePage()
  // Null where nothing could be loaded yet. What is shown stays until there is something newer.
  const files = shallowRef<AttachmentGroup[] | null>()
  const records = shallowRef<RecordGroup[] | null>()
  const checks = shallowRef<RecordGroup[] | null>()

  const detail = useDetail({
    load: (loadingText) => taskApi.getDetail({ id }, loadingText),
    post: (edit, loadingText) => taskApi.taskSingleEdit({ id, ...edit }, loadingText),
    updates: { businessType: 1, module: 'task', businessId: id },
    mentions: ({ parentTask, subTaskList, preTasks, postTasks }, other) =>
      [parentTask, ...(subTaskList ?? []), ...(preTasks ?? []), ...(postTasks ?? [])].some((one) => one?.id === other),
    failed: '任务详情加载失败，请重试',
    onLoad: loadOthers,
    onChange: () => emit('taskListRefresh'),
  })
  const { record: task, change, save, reload } = detail

  let turn = 0
  function loadOthers() {
    const mine = ++turn
    async function fill<T, Row, Item>(
      list: Ref<Item[] | null | undefined>,
      asked: Promise<Envelope<T, Row>>,
      listOf: (answer: Envelope<T, Row>) => Item[] | null | undefined,
    ) {
      const answer = await answerOf(asked)
      if (mine !== turn) return
      if (answer.statusCode === 100) list.value = listOf(answer) ?? []
      else list.value ??= null
    }
    fill(files, taskApi.getAttachs({ id }), ({ data }) => data.attachsGroup)
    fill(records, taskApi.getOperateList({ id, type: 1 }), ({ rows }) => rows)
    if (task.value?.checkerType === CheckerType.process)
      fill(checks, taskApi.getCheckOperateList({ id, userId: guid }), ({ rows }) => rows)
  }

  useEvent('taskDetailRefresh', (changed) => {
    if (changed.id === id) reload()
  })
  // Only the service knows whether the comment is new to the user.
  useEvent('comment_refresh', ({ businessId }) => {
    if (businessId === id) reload()
  })
  useEvent('taskDetailCancel', (cancelled) => {
    if (cancelled.id === id) page.close()
  })

  const checkItems = {
    save: (edited: CheckItemChange) => save({ type: Field.checkItems, content: JSON.stringify(edited) }),
    executorEdit: (request: CheckItemRequest) => change({}, () => exeSingleEdit(request), FAILED),
    tick: (item: string) => change({}, () => taskApi.changeCheckItem({ id: item, taskId: id }, '正在保存...'), FAILED),
  }
  /** The list tells how it stands after a tick, which has been loaded by then, and after its own page has saved more. */
  function takeCheckItems(items: CheckItemRecord[]) {
    if (JSON.stringify(items) === JSON.stringify(task.value?.checkItems)) return
    detail.show({ checkItems: items })
    reload()
  }
  async function saveCustomField({ value, success, error }: CustomFieldEdit) {
    const edit = { type: Field.customFields, content: JSON.stringify(value), loadingText: '正在修改...' }
    if (await save(edit)) success()
    else error()
  }
  const attach = ({ url }: ListedFile) => change({}, () => taskApi.addAttachment({ id, url }, '正在上传....'))

  /** Who can be mentioned in a comment. */
  const people = computed(() =>
    (task.value?.relativeUsers ?? []).map(({ id, name, headImg, role }) => {
      const roleStr = formatRole(role)
      return { id, trueName: name, headImg, roleStr: roleStr && `(${roleStr})` }
    }),
  )
  async function readComments() {
    const { statusCode } = await answerOf(setNoticeRead({ id, type: 1 }))
    if (statusCode === 100) detail.show({ hasNewNotice: false })
  }

  return {
    ...detail,
    task,
    files,
    records,
    checks,
    people,
    checkItems,
    takeCheckItems,
    saveCustomField,
    attach,
    readComments,
  }
}

export type TaskDetail = ReturnType<typeof useTask>
