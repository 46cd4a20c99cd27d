import { computed } from 'vue'
import type { CheckItemChange, CheckItemRecord } from '@/api/checkItem'
import type { CommentedType } from '@/api/comment'
import { setNoticeRead } from '@/api/message'
import type { RecordGroup } from '@/api/operationRecord'
import { type ListedFile, resDelete } from '@/api/res'
import type { RichTextField } from '@/common/askRichText'
import { useBeside } from '@/common/beside'
import { type DetailCalls, useDetail } from '@/common/detail'
import { formatRole } from '@/common/mapp/format'
import { Field } from '@/common/task/codes'
import type { TaskLike } from '@/common/task/edits'
import { useEvent } from '@/platform/events'
import { usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'
import type { CustomFieldEdit } from './customFields'
import '@/common/task/events'

/** What can be allowed for itself: title and content, the company's own fields, check items, files. */
export type Part = 'general' | 'customFields' | 'checkItems' | 'files'

/** What one kind of task is to its page: a task, a note, a project task, an automated or a reward task. */
export interface TaskKind<T> extends DetailCalls<T> {
  id: string
  /** Whether the user may edit this part of it. */
  can: (record: T, part: Part) => boolean
  /** By whose name the editor writes its content. */
  content: RichTextField
  /** As which kind its check items are saved: see `checkItemCalls`. */
  checkItems: number
  /** The number under which the company's own fields are saved. */
  customFields?: number
  /** Those that its executor fills in have a place of their own. */
  resultsApart?: true
  /** As what it is commented on, where it is. */
  comments?: CommentedType
  /** Its operation records, where it has any. */
  records?: () => Promise<Envelope<unknown, RecordGroup>>
  /** Adds an uploaded file. */
  attach?: (file: { id: string; url: string }) => Promise<Envelope>
  /** What the user is told where a file can't be removed without network. */
  undetached?: string
}

/** The record of a task's page, what comes beside it, and every way to change it. `<task-page>` shows it. */
export function useTaskDetail<T extends TaskLike>(kind: TaskKind<T>) {
  const { id, customFields = Field.customFields, records: askRecords, onLoad } = kind
  const page = usePage()
  const records = askRecords && useBeside(askRecords, ({ rows }) => rows)
  const detail = useDetail<T>({
    ...kind,
    onLoad() {
      records?.load()
      onLoad?.()
    },
  })
  const { record, change, save, show, reload } = detail

  useEvent('taskDetailRefresh', (changed) => changed.id === id && reload())
  // Only the service knows whether the comment is new to the user.
  useEvent('comment_refresh', ({ businessId }) => {
    if (businessId === id) reload()
  })
  useEvent('taskDetailCancel', (cancelled) => {
    if (cancelled.id === id) page.close()
  })

  const saveCheckItem = (edited: CheckItemChange) => save({ type: Field.checkItems, content: JSON.stringify(edited) })
  /** The list tells how it stands after a tick, which has been loaded by then, and after its own page has saved more. */
  function takeCheckItems(checkItems: CheckItemRecord[]) {
    if (JSON.stringify(checkItems) === JSON.stringify(record.value?.checkItems ?? [])) return
    show({ checkItems } as Partial<T>)
    reload()
  }
  async function saveCustomField({ value, success, error }: CustomFieldEdit) {
    const edit = { type: customFields, content: JSON.stringify(value), loadingText: '正在修改...' }
    if (await save(edit)) success()
    else error()
  }

  const files = () => record.value?.attachments ?? []
  const withFiles = (attachments: ListedFile[]) => ({ attachments }) as Partial<T>
  const attach = (file: ListedFile) =>
    kind.attach && change(withFiles([...files(), file]), () => kind.attach!(file), '上传失败，请重试')
  const detach = ({ id: attId }: ListedFile) =>
    change(
      withFiles(files().filter((one) => one.id !== attId)),
      () => resDelete({ operateId: id, attId }),
      kind.undetached ?? '附件删除失败，请重试',
    )

  /** Who can be mentioned in a comment. */
  const people = computed(() =>
    (record.value?.relativeUsers ?? []).flatMap(({ role, ...person }) => {
      const roleStr = formatRole(role)
      return person.trueName ? { ...person, roleStr: roleStr && `(${roleStr})` } : []
    }),
  )
  async function readComments() {
    const { statusCode } = await answerOf(setNoticeRead({ id, type: 1 }))
    if (statusCode === 100) show({ hasNewNotice: false } as Partial<T>)
  }

  return {
    ...detail,
    kind,
    records: records?.list,
    people,
    saveCheckItem,
    takeCheckItems,
    saveCustomField,
    attach,
    detach,
    readComments,
  }
}

export type TaskDetail<T extends TaskLike> = ReturnType<typeof useTaskDetail<T>>
