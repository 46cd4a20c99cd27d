// What earns or costs points in the company.
import type { StandardType } from '../src/api/contribution'
import type { ContributionStandard, SystemStandard } from '../src/api/standard'
import { storeFile } from './files'
import { records, type World } from './world'

/** Points are a number, or a range; a pinned standard has a mark before it. */
const SAMPLES: Record<string, Record<string, string>> = {
  工作态度: {
    主动担当: '*主动承担职责以外的紧急工作 1~10；在节假日完成必要的值守 5；提前完成重要任务 2~8',
    遵章守纪: '未按规定时间提交工作汇报 -5~0；会议无故缺席 -3；泄露客户资料 -50~-10',
  },
  协作分享: {
    知识分享: '在部门内做一次专题分享 10；把经验写成文档并被他人采用 3~15；为新同事讲解工作规范 5',
    跨部门支持: '*协助其他部门解决现场问题 2~12；参与客户接待 3；为其他部门的项目提供数据 1~6',
  },
  创新改进: {
    创新提案: '提出的改进建议被采纳 5~30；取得专利或软件著作权 50；改进流程使耗时减少一半以上 10~40',
    质量改进: '发现并避免重大质量事故 20~100；同一问题重复出现 -10~-2；完善检查清单并推广使用 2~10',
  },
  客户服务: {
    客户满意: '*收到客户书面表扬 10；客户回访评价为满意 2；在两小时内响应客户的紧急需求并一次解决 3~9',
    客户投诉: '因服务态度被客户投诉 -20~-5；超过承诺时间没有回复客户 -4；主动化解升级投诉 -5~10',
  },
}

/**
 * Ids come from positions: the second part of the second category is standard-type-2-2. Reordering
 * SAMPLES therefore moves ids to other names.
 */
const sampleTypes: StandardType[] = Object.entries(SAMPLES).map(([name, parts], at) => ({
  id: `standard-type-${at + 1}`,
  name,
  children: Object.keys(parts).map((name, index) => ({ id: `standard-type-${at + 1}-${index + 1}`, name })),
}))
/** Categories, with those below them. */
export const standardTypes = records('standardTypes', () => structuredClone(sampleTypes))

/** What is said of some of them, beside the behaviour itself. */
const REMARKS: Record<number, string> = {
  1: '由直接上级确认工作的紧急程度；同一件事只能申请一次。',
  5: '请假并经会议组织人同意的除外。',
  8: '文档须放在公司知识库，并附上至少一位使用者的反馈。',
  15: '以财务部核算的节约金额为准：每节约一万元记 10 点，不足一万元的按一万元计算，最高 40 点。',
}

export interface Standard extends ContributionStandard {
  typeId: string
}
/**
 * The index runs on through all categories, so it gives the id, the code and the key into REMARKS
 * alike. Inserting a text in the middle of SAMPLES shifts the remarks of all that follow, unless
 * their keys are changed too.
 */
export const sampleStandards = Object.values(SAMPLES)
  .flatMap((parts) => Object.entries(parts))
  .flatMap(([type, texts]) => texts.split('；').map((text) => ({ type, text })))
  .map(({ type, text }, index): Standard => {
    // The points are what follows the last space, so the behaviour may contain spaces itself. A
    // leading asterisk ends up in pin and not in the text.
    const [, pin, active = '', points = ''] = /^(\*?)(.+) (\S+)$/.exec(text) ?? []
    // A single number serves as both ends: 5 gives 5 and 5, while -50~-10 gives -50 and -10. The
    // tilde separates the ends because a hyphen is already the minus sign.
    const [minScore = 0, maxScore = minScore] = points.split('~').map(Number)
    // A range has a score of 0, and its ends say what may be given. The category is found by name,
    // so names of parts must be unique across SAMPLES; a name that isn't found would throw here.
    return {
      id: `standard-${index + 1}`,
      code: `XW${String(index + 1).padStart(4, '0')}`,
      remark: REMARKS[index + 1] ?? '',
      typeId: sampleTypes.flatMap(({ children }) => children ?? []).find(({ name }) => name === type)!.id,
      typeNameStr: type,
      active,
      isFixed: !points.includes('~'),
      score: points.includes('~') ? 0 : minScore,
      minScore,
      maxScore,
      isTop: !!pin,
    }
  })
const RULES = '评审时间,地点\n每月第一个周五下午,三楼会议室\n'
const BOARD =
  '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 300" width="800" height="600"><path fill="#2a70bd" d="M0 0h400v300H0z"/><text x="200" y="165" text-anchor="middle" font-family="sans-serif" font-size="40" fill="#fff">主动 担当</text></svg>'
/**
 * Building the list also stores two files that belong to the first standard, so its attachments
 * exist once the list does. The samples are cloned because they are shared by all worlds, and a
 * change in one must not show in another.
 */
export const standards = records('standards', (world: World) => {
  const file = { ownerId: '', recordId: 'standard-1' }
  const bytes = (text: string) => new TextEncoder().encode(text)
  storeFile(world, { ...file, id: 'standard-rules', name: '贡献评审安排.csv', type: 'text/csv', bytes: bytes(RULES) })
  storeFile(world, { ...file, id: 'standard-board', name: '宣传海报.svg', type: 'image/svg+xml', bytes: bytes(BOARD) })
  return structuredClone(sampleStandards)
})

/** What the company counts by itself; the points are words. */
const SYSTEM: Record<string, string[]> = {
  汇报管理: ['每周审核下属汇报不少于 5 份|达标 +20，未达标 -10', '每个工作日提交日报|每次 +2，缺一次 -2'],
  任务管理: [
    '每周派发任务不少于 10 个|达标 +10',
    '任务在截止时间前完成|每个 +1',
    '逾期超过三天的任务须说明原因并调整计划，否则按天扣除|每天 -1，最多 -10',
  ],
  团队建设: ['每月与每位下属面谈一次|达标 +50'],
}
/**
 * These ids are made from the position in SYSTEM, just as systemStandards makes its typeId; both
 * must count in the same way or the standards lose their category.
 */
export const systemTypes = records('systemTypes', () =>
  Object.keys(SYSTEM).map((name, at) => ({ id: `system-type-${at + 1}`, name })),
)
/**
 * Two counters are at work: the first at numbers the categories, the second runs on through all
 * texts. The single text of the third category is the sixth in all, so it becomes system-6 with
 * code XT0006 and typeId system-type-3.
 */
export const systemStandards = records('systemStandards', () =>
  Object.entries(SYSTEM)
    .flatMap(([typeName, texts], at) => texts.map((text) => ({ typeName, typeId: `system-type-${at + 1}`, text })))
    .map(({ text, ...type }, at): SystemStandard & { typeId: string } => {
      // What stands before the bar is the name, what follows is the remark with the points in
      // words.
      const [name = '', remark = ''] = text.split('|')
      return { id: `system-${at + 1}`, code: `XT${String(at + 1).padStart(4, '0')}`, name, remark, ...type }
    }),
)
