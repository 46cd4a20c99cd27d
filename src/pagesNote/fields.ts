// A note's rows, in the order of the page.
import { createTaskInit } from '@/api/task'
import { editChoice, editPeople, editTime } from '@/common/edits'
import { type Edit, type Field, scoreOf } from '@/common/fields'
import { formatTime } from '@/common/mapp/format'
import { ChangeRequest, Role, Status } from '@/common/task/codes'
import { normalizeTaskClosingTime } from '@/common/task/format'
import { checker, executors, initiator, participants } from '@/common/task/people'
import { closingTime, difficulty, hours, labels, points, priority } from '@/common/task/rows'
import type { QueryInput } from '@/platform/pages/address'
import { openPage } from '@/platform/pages/stack'
import { guid } from '@/service/ids'
import { answerOf } from '@/service/request'
import { mayEdit as can, type Note } from './note'
import { QUADRANTS } from './quadrants'

type Row = Field<Note>

/** Who carries the note out by now asks the initiator for another value. */
const mustAsk = ({ isEdit, isExeEdit, role, status }: Note) =>
  !isEdit && !isExeEdit && role === Role.executor && status === Status.running
/**
 * Decides at the moment of the tap. If asks holds, the request page opens with the note's id and
 * whatever request adds; otherwise the row's own edit runs, if it has one. An executor of a
 * running note without edit rights who taps the points is thus sent there with type
 * ChangeRequest.score.
 */
const orRequest =
  ({ edit }: Row, asks: (note: Note) => unknown, request: (note: Note) => QueryInput): Edit<Note> =>
  (note, editor) =>
    asks(note) ? openPage('/pagesTask/exeEdit/exeEdit', { id: note.id, ...request(note) }) : edit?.(note, editor)

/**
 * This row and the next are needed twice in the table: spread for their look, and handed to
 * orRequest for the edit that it wraps.
 */
const score = points<Note>(can)
const end = closingTime<Note>(can)

/** Some companies let one task have several executors. */
const editExecutors: Edit<Note> = async (note, editor) => {
  // Asked anew at each edit, before the chooser is built. Without data in the answer only one
  // executor can be chosen. An empty choice yields undefined instead of a change, so a note isn't
  // left without executors this way.
  const { data } = await answerOf(createTaskInit({ planId: guid }))
  const edit = editPeople<Note>(
    ({ exeUsers }) => exeUsers ?? [],
    (exeUsers) =>
      exeUsers.length
        ? { type: 7, content: JSON.stringify(exeUsers.map(({ id }) => id)), shows: { exeUsers } }
        : undefined,
    () => ({ multiple: !!data?.isTaskBatchSend, mode: 'task' }),
  )
  await edit(note, editor)
}
const isInitiator = ({ role }: Note) => role === Role.initiator

/**
 * Each inner array is one group of rows. Where a row is spread, the properties written after it
 * win, so label and edit must stay behind the spread.
 */
export const rows: Row[][] = [
  [
    {
      ...score,
      label: '贡献',
      edit: orRequest(score, mustAsk, ({ score }) => ({ score: scoreOf(score), type: ChangeRequest.score })),
    },
    {
      label: '开始时间',
      icon: 'calendar',
      hint: '请设置开始时间',
      text: ({ startTime }) => formatTime(normalizeTaskClosingTime(startTime)),
      can,
      edit: editTime(10, 'startTime', '您选择的开始时间与原开始时间一致！'),
    },
    {
      ...end,
      edit: orRequest(
        end,
        (note) => mustAsk(note) && note.exeEnableEditOverTime,
        ({ closingTime: time }) => ({ time, type: ChangeRequest.closingTime }),
      ),
    },
    { label: '所在位置', icon: 'folder', when: ({ path }) => path?.length, text: ({ path }) => path?.join(' / ') },
    {
      label: '所在象限',
      icon: 'grid',
      // Quadrants count from 1 and the array from 0: quadrant 2 reads QUADRANTS[1]. A number
      // outside the table gives no text.
      text: ({ quadrant }) => QUADRANTS[quadrant - 1]?.text,
      can,
      edit: editChoice(11, 'quadrant', '所在象限', () => QUADRANTS),
    },
    hours(49, can),
    difficulty(() => true),
  ],
  [priority(can), labels(2)],
  [
    initiator(),
    { ...executors<Note>({ can, canRemove: () => false }), edit: editExecutors },
    participants({ can, canRemove: (note) => isInitiator(note) && can(note) }),
    checker({ can, canRemove: (note) => isInitiator(note) && (can(note) || note.status === Status.inReview) }),
  ],
]
