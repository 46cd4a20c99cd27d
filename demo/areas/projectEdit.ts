// Single fields of a project, by the numbers that the app knows them by.
import { area, type Call, ok, refuse } from '../answer'
import { edited, note, plain } from '../changes'
import { attach, files } from '../files'
import { nameOf } from '../people'
import { ofProject } from '../projects/access'
import type { Project } from '../projects/project'
import { peopleIn, tellProject, welcomeTo } from '../projects/tell'
import { TROUBLES } from '../projects/views'
import { tellTargets } from '../targets/tell'

/**
 * One row of the table of editable fields. A field without `text` gets a history entry with no
 * values before and after. `set` writes straight into the project, so it has to check first and
 * write last: its caller stops at a refusal and undoes nothing.
 */
interface Edit {
  name: string
  /** How the value reads in the project's record. */
  text?: (project: Project, call: Call) => string | number
  /** An answer speaks against the change. */
  set: (project: Project, content: string, call: Call) => string | undefined
}

const yes = (is: boolean) => (is ? '是' : '否')
const names = (ids: string[], { world }: Call) => ids.map((id) => nameOf(world, id)).join('、')
/**
 * Builds the row for a yes-or-no field. The content arrives as text, so 'true' turns the field on
 * and other content turns it off.
 */
const flag = (name: string, key: 'isLockScore' | 'addTaskAfterEnd'): Edit => ({
  name,
  text: (project) => yes(project[key]),
  set(project, content) {
    project[key] = content === 'true'
  },
})
/**
 * Builds the row for a list of people. The content is a JSON array of ids that replaces the old
 * list as a whole. An empty array is refused with `missing`, so this edit can't leave the project
 * without leaders or members.
 */
const peopleEdit = (name: string, key: 'leaderIds' | 'memberIds', missing: string): Edit => ({
  name,
  text: (project, call) => names(project[key], call),
  set(project, json) {
    const ids = JSON.parse(json)
    if (!ids.length) return missing
    project[key] = ids
  },
})

const EDITS: Record<string, Edit> = {
  1: {
    name: '项目标题',
    text: ({ name }) => name,
    set(project, title) {
      // A title of blanks alone is refused, and blanks at the ends are cut before it is kept.
      if (!title?.trim()) return '请输入项目标题'
      project.name = title.trim()
    },
  },
  2: {
    name: '项目内容',
    set(project, html) {
      // The text comes percent-encoded. Without content the field becomes empty.
      project.content = decodeURIComponent(html ?? '')
    },
  },
  3: {
    name: '总贡献',
    text: ({ totalScore }) => totalScore,
    set(project, score) {
      // The lock counts before the number is looked at. It has to be lifted through its own field,
      // 18, first.
      if (project.isLockScore) return '总贡献已锁定，请先解除锁定'
      // The comparison is turned round so that it also catches what is no number: 'abc' becomes
      // NaN, NaN >= 0 is false, and the change is refused just as for -1.
      if (!(Number(score) >= 0)) return '总贡献不正确'
      project.totalScore = Number(score)
    },
  },
  4: {
    name: '优先级',
    text: ({ priority }) => priority,
    set(project, priority) {
      project.priority = Number(priority)
    },
  },
  5: {
    name: '截止时间',
    text: ({ closingTime }) => closingTime,
    set(project, time) {
      // The times are compared as text, which holds only while both are written alike with the
      // largest unit first: '2024-05-02 09:00' comes after '2024-05-01 18:00'. Equal times are
      // refused.
      if (time <= project.startTime) return '截止时间必须晚于开始时间'
      project.closingTime = time
    },
  },
  8: peopleEdit('责任人', 'leaderIds', '请选择责任人'),
  17: {
    name: '开始时间',
    text: ({ startTime }) => startTime,
    set(project, time) {
      if (project.status) return '项目已开始，不能修改开始时间'
      if (time >= project.closingTime) return '开始时间必须早于截止时间'
      project.startTime = time
    },
  },
  18: flag('是否锁定项目总贡献点', 'isLockScore'),
  19: flag('超过项目截止时间可添加任务', 'addTaskAfterEnd'),
  20: {
    name: '所属目标',
    set(project, id = '', call) {
      // Must run before the assignment, while the project still holds the id of its former target.
      // The key results are emptied along with the change, so new ones have to be chosen after the
      // target.
      tellTargets(call, project.targetId, id)
      Object.assign(project, { targetId: id, keyResultIds: [] })
    },
  },
  21: {
    name: '关键结果',
    set(project, json) {
      project.keyResultIds = JSON.parse(json)
    },
  },
  22: {
    name: '可见范围',
    text: ({ isPrivate }) => (isPrivate ? '私密' : '全部可见'),
    set(project, range) {
      project.isPrivate = range === '1'
    },
  },
  23: peopleEdit('参与人', 'memberIds', '请选择参与人'),
  24: {
    name: '项目状态',
    text: ({ trouble }) => TROUBLES[trouble] ?? '',
    set(project, json) {
      const { status } = JSON.parse(json)
      // Only the `trouble` mark changes here, and only while the project's own status is 2; that
      // status itself stays as it is. The remark sent in the same JSON is read later, by the
      // handler.
      if (project.status !== 2) return '只有进行中的项目可以修改状态'
      if (!TROUBLES[status]) return '请选择状态'
      project.trouble = Number(status)
    },
  },
}

export default area({
  '/project/singleEdit': ofProject(
    (project, { type, content }: { id: string; type: string; content: string }, call) => {
      const edit = EDITS[type]
      if (!edit) return refuse('不支持的修改')
      // Both are taken before `set`, which changes the project in place: afterwards the old
      // reading and the old circle of people could no longer be had.
      const [before, people] = [edit.text?.(project, call), peopleIn(project)]
      const wrong = edit.set(project, content, call)
      if (wrong) return refuse(wrong)
      const entry = edited(edit.name, before, edit.text?.(project, call))
      // Only field 24 sends an object that can hold a remark. Content of the other fields may be
      // plain text, on which JSON.parse would throw.
      const { remark } = type === '24' ? JSON.parse(content) : { remark: '' }
      note(call, project.id, remark ? { ...entry, title: `${entry.title}：${plain(remark)}` } : entry)
      welcomeTo(call, project, people)
      tellProject(call, project.id)
      return ok(null, '修改成功')
    },
    'edit',
  ),
  '/project/upload': ofProject((project, { resId }: { id: string; resId: string }, call) => {
    if (!files(call.world).has(resId)) return refuse('附件不存在')
    attach(call.world, project.id, [resId])
    note(call, project.id, { action: '新增附件', title: '上传了附件' })
    tellProject(call, project.id)
    return ok(null, '上传成功')
  }, 'edit'),
})
