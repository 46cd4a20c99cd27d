/*
 * Sends calls about evaluations and key results through answerTo, as different people of the
 * company, and checks the answers they get. The ask helper finds the person by name and passes the
 * call on. All tests share one world, so what one changes stays changed for the next. Within a
 * test the order of calls matters as well, since each step builds on the state that the earlier
 * ones left.
 */
import { expect, test } from 'vitest'
import type { EvaluationDetail, EvaluationRow, EvaluationSummary } from '../../src/api/evaluation'
import type { KeyResultRecord } from '../../src/api/keyResult'
import { answerTo } from '../areas'
import { idOf } from '../company'
import { getWorld } from '../world'

interface Answer<T> {
  statusCode: number
  msg: string
  data: T
  rows: EvaluationRow[]
}
const world = getWorld('evaluations')
function ask<T = null>(who: string, path: string, data: object = {}) {
  const me = world.people.find(({ id }) => id === idOf(who))!
  return answerTo(`/objective/${path}`, data, { world, me, token: '', files: [], origin: '' }) as Answer<T>
}

test('member, leader and head score in turn; what is sent back only the leader can submit', () => {
  const month = { startDate: '2026-03-01', endDate: '2026-03-31', remark: '' }
  expect(ask('许晴', 'evaluation/generate', month).msg).toBe('暂无发起评价权限')
  expect(ask('潘悦', 'evaluation/generate', { ...month, employeeIds: [idOf('许晴')] }).msg).toBe('已为1名成员发起评价')
  expect(ask('潘悦', 'evaluation/generate', { ...month, employeeIds: [idOf('许晴')] }).statusCode).toBe(101)

  const todo = (who: string) => ask(who, 'evaluation/list', { tab: 'todo', periodEndDate: '2026-03-31' }).rows
  const { evaluationId } = todo('许晴')[0]!
  const submit = (who: string, nodeOrder: number, score: number | '') =>
    ask(who, 'evaluation/submit', { evaluationId, nodeOrder, score: String(score), comment: '好' }).msg
  // Step 2 is refused while step 1 is still open, and passes once the member has submitted.
  expect(submit('邓超', 2, 90)).toBe('该节点已处理，请刷新后查看')
  expect(submit('许晴', 1, 90)).toBe('提交成功')
  expect(submit('邓超', 2, 88)).toBe('提交成功')
  expect(todo('陈志远')).toHaveLength(1)
  expect(ask('陈志远', 'evaluation/return', { evaluationId, reason: '请补充依据' }).msg).toBe('已退回')
  // Sending back leads to step 2, not to the start, so the member's step stays closed.
  expect(submit('许晴', 1, 95)).toBe('该节点已处理，请刷新后查看')
  const { workflow } = ask<EvaluationDetail>('邓超', 'evaluation/detail', { evaluationId }).data
  expect(workflow).toMatchObject({ isReturned: true, returnReason: '请补充依据', currentNodeOrder: 2 })
  // Zero counts as a score, and the last step may leave its own empty: the evaluation is completed
  // with a final score of 0.
  expect(submit('邓超', 2, 0)).toBe('提交成功')
  expect(submit('陈志远', 3, '')).toBe('提交成功')

  const team = { tab: 'team', periodEndDate: '2026-03-31' }
  expect(ask('邓超', 'evaluation/list', team).rows).toMatchObject([{ finalScore: 0, status: 5 }])
  expect(ask<EvaluationSummary>('邓超', 'evaluation/summary', team).data).toMatchObject({
    completedCount: 1,
    teamAvgScore: 0,
  })
  expect(ask('卢俊', 'evaluation/detail', { evaluationId }).msg).toBe('您没有查看该评价的权限')
})

test('a batch of reports is taken whole or not at all, and what others push comes on top', () => {
  const [id, listOf] = [
    'target-4',
    (targetId: string) => ask<KeyResultRecord[]>('陈志远', 'keyResult/list', { id: targetId }).data,
  ]
  const pushed = () => listOf('target-1')[1]!.intelligentCompleteNum
  // The second key result of target-4 stands at 30 and pushes 10 once it reaches 40, so 10 * 30 /
  // 40 = 7.5.
  expect(pushed()).toBe(7.5)
  // The valid entry comes first, so a batch applied one by one would have moved the pushed value
  // before the empty entry was refused.
  const report = (completeNum: string) =>
    ask('许晴', 'keyResult/batchAddProgress', {
      targetId: id,
      keyResultList: [
        { id: `${id}-key-2`, completeNum: '40', confidence: '8' },
        { id: `${id}-key-1`, completeNum, confidence: '6' },
      ],
    }).msg
  expect(report('')).toBe('完成值不能为空！')
  expect(pushed()).toBe(7.5)
  expect(report('-2')).toBe('更新成功')
  expect([pushed(), listOf(id)[0]!.completeNum]).toEqual([10, -2])
})

test('weights come to 100 at most, however they are changed', () => {
  const form = { name: '回款率', unit: '%', targetNum: '100', startingValue: '0', explain: '' }
  const add = (weight: string) =>
    ask('邓超', 'keyResult/add', { targetId: 'target-4', list: [{ ...form, weight }] }).statusCode
  // The sample weights of 60 and 40 percent already fill the target, so even half a percent is
  // refused, while a weight of 0 goes in.
  expect([add('0.5'), add('0')]).toEqual([101, 100])
  const weigh = (...weights: number[]) => {
    const all = ask<KeyResultRecord[]>('邓超', 'keyResult/list', { id: 'target-4' }).data
    const wanted = all.map(({ id }, at) => ({ id, weight: weights[at] }))
    return ask('邓超', 'keyResult/weightAdjust', { jsonStr: JSON.stringify(wanted) }).msg
  }
  // The key result added above makes three. 50 + 30 + 20.01 is over 100 and refused; exactly 100
  // is saved.
  expect([weigh(50, 30, 20.01), weigh(50, 30, 20)]).toEqual(['权重总和不能大于100', '保存成功'])
})
