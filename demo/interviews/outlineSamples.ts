// The outlines that the demo company begins with.
import { departmentIdOf } from '../company'
import { DAY, lately } from '../time'
import type { Item, Question, StoredOutline } from './record'

/** The answer's kind, by its sign: text, one option, several, stars. A star behind it: an answer is required. */
type Asked = [kind: string, title: string, tip?: string, ...options: string[]]
/**
 * The position plus one is the questionType, so the order must stay: answerOf in samples.ts relies
 * on 2 for one option, 3 for several and 4 for stars.
 */
const KINDS = ['文', '单', '多', '评']

/**
 * Outline name, then section name, then the questions. ABOUT is matched to the outlines by
 * position, so both have to keep the same order.
 */
const QUESTIONS: Record<string, Record<string, Asked[]>> = {
  季度绩效面谈: {
    工作回顾: [
      ['文*', '本季度最有成就感的一件事是什么？', '先肯定成绩，再谈改进，引导员工说出具体事例。'],
      ['文*', '哪些目标没有达到预期，主要原因是什么？', '区分能力、资源和方向三类原因。'],
      ['评*', '您对本季度自己的工作表现打几分？'],
    ],
    协作与支持: [
      ['单*', '您与上级的沟通频率是否合适？', '', '合适', '偏少', '偏多'],
      ['多', '工作中最需要哪些支持？', '可以多选，追问最紧迫的一项。', '人员支持', '流程优化', '技能培训', '工具设备'],
    ],
    '': [['文', '对团队或公司还有哪些建议？']],
  },
  试用期转正面谈: {
    适应情况: [
      ['单*', '目前的工作内容与入职前的预期是否一致？', '', '完全一致', '基本一致', '差别较大'],
      ['评*', '您对团队氛围的满意程度'],
      ['文', '入职以来遇到的最大困难是什么？'],
    ],
    发展意愿: [['文*', '未来半年希望在哪些方面成长？', '与岗位发展通道对照，约定一到两个可衡量的目标。']],
  },
  离职面谈: {
    '': [
      [
        '多*',
        '离开公司的主要原因',
        '不必说服，只需了解真实想法。',
        '薪酬福利',
        '发展空间',
        '工作强度',
        '家庭原因',
        '其他',
      ],
      ['文*', '怎样的改变会让您愿意留下？'],
      ['评', '您愿意把公司推荐给朋友吗？'],
    ],
  },
}

/**
 * The options start at the fourth place, so a question with options but no tip still needs an
 * empty tip before them. Empty parts are left out of extJson, and with neither part it is an empty
 * text.
 */
function questionOf([kind, title, tip = '', ...options]: Asked, id: string): Question {
  const ext = { ...(options.length && { options }), ...(tip && { tip }) }
  // Only the first sign counts here: '多*' is at index 2 and gives 3, and its star makes the
  // question required.
  const questionType = KINDS.indexOf(kind[0]!) + 1
  const extJson = Object.keys(ext).length ? JSON.stringify(ext) : ''
  return { id, title, questionType, isRequired: kind.endsWith('*'), extJson }
}
const itemsOf = (name: string, outline: string): Item[] =>
  Object.entries(QUESTIONS[name]!).flatMap(([section, asked], at): Item[] => {
    // Ids come from positions, unnamed groups included: the third group of the first outline holds
    // outline-1-question-3-1. Answers refer to these question ids.
    const id = `${outline}-section-${at + 1}`
    const questions = asked.map((one, index) => questionOf(one, `${outline}-question-${at + 1}-${index + 1}`))
    // A group without a name makes no section; its questions become items of their own in the same
    // place.
    if (section) return [{ type: 'section', id, section: { id, name: section, questions } }]
    return questions.map((question) => ({ type: 'question', id: question.id, question }))
  })

/**
 * One row for each outline in QUESTIONS, in that order. A row without departments makes an outline
 * that covers accepts for everybody.
 */
const ABOUT: [remark: string, status: 0 | 1, ...departments: string[]][] = [
  ['每季度绩效结果公布后两周内完成，重点谈改进和支持。', 1],
  ['试用期满前两周进行。', 1, '研发中心', '产品设计部'],
  ['', 0, '人力行政部'],
]

export const outlineSamples = (): StoredOutline[] =>
  Object.keys(QUESTIONS).map((name, at) => {
    const [remark, status, ...departments] = ABOUT[at]!
    const id = `outline-${at + 1}`
    return {
      id,
      name,
      remark,
      status,
      departmentIds: departments.map((one) => String(departmentIdOf(one))),
      reflectionEnabled: false,
      reflectionTemplate: '',
      updatedAt: lately(12 * (at + 1)) - DAY,
      items: itemsOf(name, id),
    }
  })
