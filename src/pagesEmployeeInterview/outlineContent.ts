// What can be done with the sections and questions of an outline. Each change is stored at once.
import { shallowRef, watch } from 'vue'
import {
  deleteOutlineQuestion,
  deleteOutlineSection,
  moveOutlineQuestion,
  type Outline,
  saveOutlineContentOrder,
  saveOutlineSection,
} from '@/api/employeeInterview'
import { telling } from '@/common/answer'
import type { Question as Asked } from '@/common/fields'
import { cover, showActionSheet, showModal, toast } from '@/platform/dialogs'
import { ask } from '@/platform/pages/page'
import { type Envelope, outcomeOf } from '@/service/request'
import type { useOutline } from './outline'
import type { Part, Question } from './questions'

/**
 * A question that stands by itself is a part too, but its id is that of the question and must not
 * go out as a section's. Such a part, or none, gives an empty id.
 */
const sectionIdOf = (part?: Part) => (part?.type === 'section' ? part.id : '')
/**
 * The sheet answers the index of the label. After cancelling it is negative, finds no action, and
 * nothing runs. Labels must not look like whole numbers, which an object would put first.
 */
const offer = async (actions: Record<string, () => unknown>) =>
  Object.values(actions)[await showActionSheet(Object.keys(actions))]?.()

export function useOutlineContent({ outline, parts, change, isStored, load, take }: ReturnType<typeof useOutline>) {
  const shown = shallowRef<Part[]>([])
  const showStored = () => {
    shown.value = parts.value
  }
  watch(parts, showStored, { immediate: true })

  /** For calls that don't answer the outline. */
  async function arrange(call: (outlineId: string) => Promise<Envelope>, what: string, done: string, failed: string) {
    const { msg } = await cover(telling(outcomeOf(call(outline.value!.id)), done, failed), what)
    toast(msg)
    // A successful load makes new parts, which the watcher above shows. After a failed one they
    // stay the same and the watcher is silent, so the order that the user dragged has to be
    // replaced by hand.
    if (!(await load())) showStored()
  }

  const question = shallowRef<Asked>()
  async function nameSection(section?: Part) {
    // Stores the basics of a new outline first. Only then is there an id that the section can be
    // saved under.
    if (!(await isStored())) return
    question.value = {
      kind: 'text',
      title: section ? '编辑分组' : '新增分组',
      value: section?.name,
      hint: '请输入分组名称',
      line: 'text',
      maxlength: 40,
      required: '请输入分组名称',
      // An empty sectionId stands for a new section. The name is trimmed here, not while the user
      // types.
      save: (name) =>
        change(
          (outlineId) => saveOutlineSection({ outlineId, sectionId: section?.id ?? '', name: name.trim() }),
          '分组保存失败',
        ),
    }
  }
  async function removeSection({ id: sectionId }: Part) {
    const content = '删除分组后，分组下的问题会一并删除，是否继续？'
    if (await showModal({ title: '删除分组', content }))
      await change((outlineId) => deleteOutlineSection({ outlineId, sectionId }), '分组删除失败')
  }

  async function editQuestion(part?: Part, questionId = '') {
    if (!(await isStored())) return
    const query = { outlineId: outline.value!.id, sectionId: sectionIdOf(part), questionId }
    // The form hands back the whole outline after saving, so no further load is needed to show it.
    const saved = await ask<Outline>('/pagesEmployeeInterview/outlineQuestionEditor', query)
    if (saved) take(saved)
  }
  async function moveQuestion({ id: questionId }: Question) {
    if (!questionId) return toast('问题 ID 无效，请刷新后重试')
    const sections = parts.value.filter(({ type }) => type === 'section')
    const chosen = await showActionSheet(['未分组（移出分组）', ...sections.map(({ name }) => name)])
    if (chosen < 0) return
    // The first entry of the sheet is no section, so the others are shifted by one: 0 gives an
    // empty id, which moves the question out, and 2 gives sections[1].
    const targetSectionId = chosen ? sections[chosen - 1]!.id : ''
    const move = (outlineId: string) => moveOutlineQuestion({ outlineId, questionId, targetSectionId })
    await arrange(move, '移动中...', '移动成功', '移动失败')
  }
  async function removeQuestion(part: Part, { id: questionId }: Question) {
    if (!(await showModal({ title: '删除问题', content: '删除后不可恢复，是否继续？' }))) return
    const sectionId = sectionIdOf(part)
    await change((outlineId) => deleteOutlineQuestion({ outlineId, sectionId, questionId }), '问题删除失败')
  }

  return {
    /** In the order that the user has made, until the service refuses it. */
    shown,
    /** Wants an answer in a pop-up. */
    question,
    nameSection,
    editQuestion,
    sort(items: Part[]) {
      // The whole order goes out, not just the part that moved. Only sections and single questions
      // are listed; the questions within a section keep their places.
      const contentItems = items.map(({ type, id }) => ({ type, id }))
      const save = (outlineId: string) => saveOutlineContentOrder({ outlineId, contentItems })
      return arrange(save, '排序中...', '排序已保存', '排序保存失败')
    },
    offerSection: (part: Part) => offer({ 编辑分组: () => nameSection(part), 删除分组: () => removeSection(part) }),
    offerQuestion: (part: Part, one: Question) =>
      offer({
        编辑问题: () => editQuestion(part, one.id),
        // In a section the question can also leave it, by itself it can only join one. Both lead
        // to the same sheet.
        [part.type === 'section' ? '移动' : '移入分组']: () => moveQuestion(one),
        删除问题: () => removeQuestion(part, one),
      }),
  }
}
