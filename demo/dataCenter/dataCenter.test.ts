/*
 * Sends requests to the demo's dashboard paths as a named person and checks status codes, messages
 * and figures. Steps inside a test build on each other: a dashboard is added, its id is read back
 * from the list, and only with that id can its figures be asked for. For the host's second company
 * a call is built by hand from its world and first person, and goes straight to answerTo.
 */
import { expect, test } from 'vitest'
import type * as Api from '../../src/api/dataCenter'
import { answerTo } from '../areas'
import { departmentIdOf, idOf } from '../company'
import { company } from '../played'
import { targets } from '../targets/store'
import { inDays } from '../time'

const MANAGER = '陈志远'
const QUERIES = ['First', 'Second', 'Third', 'Fourth', 'Fifth', 'Sixth', 'Seventh']
const NEW = { id: '', departmentId: 0, sizeType: 1, dataType: 1, screenTemplateId: 'platform-1', templateType: 1 }

test('what a dashboard tells follows its department, and what happens there', () => {
  const { ask } = company()
  const listed = () => ask<Api.ScreenEntry[]>(MANAGER, '/dataCenter/template/list').data
  const add = (more: object) => ask(MANAGER, '/dataCenter/template/add', { ...NEW, ...more }).statusCode
  expect(add({ screenTemplateName: '研发看板', departmentId: departmentIdOf('研发中心') })).toBe(100)
  const made = listed().find((one) => one.screenTemplateName === '研发看板')!
  expect(made).toMatchObject({ depName: '研发中心', type: 1, isCanDel: true })

  const counts = (templateId: string) =>
    ask<Api.TaskFigures>(MANAGER, '/dataCenter/templateFirstQuery', { templateId }).data.count![0]!
  // Both are read before the task is added. screen-1 has department 0, the whole company, and the
  // same range, this week, so the two totals differ only in whose tasks count.
  const [before, whole] = [counts(made.id), counts('screen-1')]
  expect(before.total).toBeLessThan(whole.total!)
  ask(MANAGER, '/task/taskInfo/add', {
    title: '整理接口文档',
    priority: 3,
    score: 5,
    exeIds: [idOf('李思涵')],
    closingTime: inDays(2),
  })
  expect(counts(made.id).total).toBe(before.total! + 1)
})

test('all seven types answer, also for a company without any records', () => {
  const { ask, world } = company()
  for (const [at, query] of QUERIES.entries()) {
    const path = `/dataCenter/template${query}Query`
    const answer = () => ask<object>(MANAGER, path, { templateId: `screen-${at + 1}` })
    // The query's name stands in both arrays so that a failure shows which of the seven broke.
    // Object.values looks at the top level of the answer, where a rate divided by zero would turn
    // up as NaN.
    expect([query, answer().statusCode, Object.values(answer().data).includes(Number.NaN)]).toEqual([query, 100, false])
  }
  const [, second] = world.host.worlds
  const asked = { world: second!, me: second!.people[0]!, token: '', files: [], origin: '' }
  for (const [at, query] of QUERIES.entries())
    expect(answerTo(`/dataCenter/template${query}Query`, { templateId: `screen-${at + 1}` }, asked)).toMatchObject({
      statusCode: 100,
    })
})

test('a set keeps two dashboards, whatever is deleted; the first ones of all stay', () => {
  const { ask } = company()
  const step = (path: string, data: object, name = MANAGER) => ask(name, `/dataCenter/template/${path}`, data).msg
  step('add', { ...NEW, screenTemplateName: '临时看板' })
  const listed = ask<Api.ScreenEntry[]>(MANAGER, '/dataCenter/template/list').data
  const own = listed.find((one) => one.screenTemplateName === '临时看板')!.id
  const items = (...ids: string[]) => ids.map((screenTemplateId) => ({ screenTemplateId }))
  const set = { groupName: '大厅', intervalValue: 20, intervalUnit: 0 }
  // One dashboard is too few for a set; with screen-3 as the second it is saved, and from then on
  // deleting either would leave a single one.
  expect(step('carouselAdd', { ...set, items: items(own) })).toBe('轮播组至少需要选择两个大屏')
  expect(step('carouselAdd', { ...set, items: items(own, 'screen-3') })).toBe('保存成功')
  expect(step('delete', { id: own })).toContain('只剩两个大屏')
  expect(step('delete', { id: 'screen-3' })).toBe('系统模板不能删除')
  for (const name of ['罗丹', '任我行']) expect(step('list', {}, name)).toBe('您没有管理数据看板的权限')
})

test('how much of the year is reached follows its targets; a company without any has no indexes', () => {
  const { ask, world } = company()
  const query = '/dataCenter/templateSixthQuery'
  const rate = () => ask<Api.StrategyFigures>(MANAGER, query, { templateId: 'screen-6' }).data.annualCompletionRate!
  const before = rate()
  // completionOf averages level 1 alone, so filling the key results of these targets is enough to
  // bring the rate to 100.
  const own = targets(world).filter(({ level }) => level === 1)
  for (const one of own.flatMap(({ keyResults }) => keyResults)) one.completeNum = one.targetNum
  expect([before < 100, rate()]).toEqual([true, 100])
  const [, second] = world.host.worlds
  const call = { world: second!, me: second!.people[0]!, token: '', files: [], origin: '' }
  const { data } = answerTo(query, { templateId: 'screen-6' }, call) as { data: object }
  // Without targets strategyFigures returns early with an empty objectiveList and the two lists of
  // people. Sorting makes the order of the keys irrelevant.
  expect(Object.keys(data).sort()).toEqual(['innovationStandardList', 'keyContributorsList', 'objectiveList'])
})

test('a range changes the figures of strategy, but neither what a day has closed nor when a warning came', () => {
  const { ask } = company()
  const told = [2, 3, 4].map((dataType) => {
    const add = (templateType: number) => {
      const sent = {
        ...NEW,
        screenTemplateName: '看板',
        dataType,
        templateType,
        screenTemplateId: `platform-${templateType}`,
      }
      ask(MANAGER, '/dataCenter/template/add', sent)
      // All of these dashboards bear the same name, so the one just added is found as the first
      // that can be deleted; this needs the list to put the newest first.
      return ask<Api.ScreenEntry[]>(MANAGER, '/dataCenter/template/list').data.find(
        (one) => one.isCanDel && !one.isCarouselGroup,
      )!.id
    }
    const { healthIndex, indexTrendChartData } = ask<Api.StrategyFigures>(MANAGER, '/dataCenter/templateSixthQuery', {
      templateId: add(6),
    }).data
    const { closedRate, warningFeed } = ask<Api.LightFigures>(MANAGER, '/dataCenter/templateSeventhQuery', {
      templateId: add(7),
    }).data
    return { strategy: [healthIndex, indexTrendChartData!.xAxis![0]], lights: [closedRate, warningFeed] }
  })
  // The first label alone tells the ranges apart: the day 9 days ago for 2, the day 63 days ago
  // for 3 and a month for 4.
  expect(new Set(told.map(({ strategy }) => String(strategy))).size).toBe(3)
  expect(new Set(told.map(({ lights }) => JSON.stringify(lights))).size).toBe(1)
})
