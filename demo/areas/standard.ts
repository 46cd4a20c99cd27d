import type { StandardType } from '../../src/api/contribution'
import type { ContributionStandard } from '../../src/api/standard'
import { area, ok, page, refuse } from '../answer'
import { records, type World } from '../world'

/** Points are a number, or a range; a pinned standard has a mark before it. */
const SEEDS: Record<string, Record<string, string>> = {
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

const types: StandardType[] = Object.entries(SEEDS).map(([name, parts], at) => ({
  id: `standard-type-${at + 1}`,
  name,
  children: Object.keys(parts).map((name, index) => ({ id: `standard-type-${at + 1}-${index + 1}`, name })),
}))
const typeOf = (name: string) => types.flatMap(({ children }) => children ?? []).find((one) => one.name === name)!

const standards = records('standards', () =>
  Object.values(SEEDS)
    .flatMap((parts) => Object.entries(parts))
    .flatMap(([type, texts]) => texts.split('；').map((text) => ({ type, text })))
    .map(({ type, text }, index): ContributionStandard & { typeId: string; fans: string[] } => {
      const [, pin, active = '', points = ''] = /^(\*?)(.+) (\S+)$/.exec(text) ?? []
      const [minScore = 0, maxScore = minScore] = points.split('~').map(Number)
      return {
        id: `standard-${index + 1}`,
        typeId: typeOf(type).id,
        typeNameStr: type,
        active,
        isFixed: !points.includes('~'),
        score: points.includes('~') ? 0 : minScore,
        minScore,
        maxScore,
        isTop: !!pin,
        fans: [],
      }
    }),
)
export const findStandard = (world: World, id: string) => standards(world).find((one) => one.id === id)

interface Asked {
  key?: string
  typeIds?: string[]
  offset: string
  limit: string
}

export default area({
  '/score/standardSort/GetTypeTreeList': () => ok([{ id: 'standard-type-all', name: '全部' }, ...types]),
  '/score/standard/list': ({ key = '', typeIds = [], ...wanted }: Asked, { world, me }) => {
    const found = standards(world)
      .filter(({ active, typeNameStr }) => (typeNameStr + active).includes(key))
      .filter(({ typeId }) => !typeIds.length || typeIds.some((id) => typeId.startsWith(id)))
      .sort((a, b) => Number(b.isTop) - Number(a.isTop))
      .map(({ fans, ...one }) => ({ ...one, isGood: fans.includes(me.id), goodCount: fans.length }))
    return page(found, wanted)
  },
  '/score/score/add': ({ id }: { id: string }, { world, me }) => {
    const standard = findStandard(world, id)
    if (!standard) return refuse('标准不存在')
    const others = standard.fans.filter((one) => one !== me.id)
    const isGood = others.length === standard.fans.length
    standard.fans = isGood ? [...others, me.id] : others
    const para = { isGood, goodCount: standard.fans.length, isBad: false, badCount: 0 }
    return ok(null, '操作成功', { para: JSON.stringify(para) })
  },
})
