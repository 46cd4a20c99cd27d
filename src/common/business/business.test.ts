/*
 * Checks how the progress of the AI's work is put into words. One table passes a state to the
 * class, the status text and the displayed result together, so that the three stay in agreement.
 * The other test passes unsorted trace events to the section builder and compares what comes out
 * of sorting, grouping and describing them.
 */
import { expect, test } from 'vitest'
import {
  type BusinessRuntimeState,
  getBusinessDisplayResult,
  getBusinessStatusClass,
  getBusinessStatusText,
} from './state'
import { buildBusinessProcessSections, type TraceEvent } from './trace'

const WAITING = 'AI正在思考中，请稍候...'
// Several rows hold two signs at once to pin which wins: a trace error beats `loading`, and code
// 105 beats a present result, which alone would mean success. The code '103' is text on purpose,
// as codes are compared as numbers.
test.each<[Partial<BusinessRuntimeState> | undefined, string, text: string, result: string]>([
  [undefined, 'pending', '处理待开始', '暂无结果'],
  [{ loading: true }, 'running', '处理进行中', WAITING],
  [{ statusCode: '103' }, 'running', '处理进行中', WAITING],
  [{ loading: true, traceErrorMessage: '额度不足' }, 'error', '处理异常', '额度不足'],
  [{ lifecycleStatus: 'Stopped', result: '一半' }, 'pending', '处理已停止', '一半'],
  [{ statusCode: 105, result: '好' }, 'error', '处理失败', '好'],
  [{ settlementStatus: 'FAILED' }, 'error', '处理失败', '暂无结果'],
  [{ settlementStatus: 'settled' }, 'success', '处理已完成', '暂无结果'],
  [{ statusCode: 100 }, 'success', '处理已完成', '暂无结果'],
])('%j is %s: %s', (state, name, text, result) => {
  expect([getBusinessStatusClass(state), getBusinessStatusText(state), getBusinessDisplayResult(state)]).toEqual([
    name,
    text,
    result,
  ])
})

// The events are given out of order. The two without `seq` count as 0; `route.selected` is dropped
// beforehand, and `elsewhere` fits no section.
test('events stand in their sections by their order, and a section tells of its last one', () => {
  const events: TraceEvent[] = [
    { seq: 3, eventName: 'request.settled', detailJson: '{"tokenSettlementPoints":1.5,"deductedPoints":0}' },
    { seq: 1, eventName: 'request.started' },
    { eventName: 'route.selected' },
    { eventName: 'elsewhere' },
    { seq: 2, eventName: 'agent.plan.created', detailJson: { agentSteps: [{ agentKey: 'a' }, {}, { agentKey: 'b' }] } },
    { seq: 4, eventName: 'capability.skill.search', errorMessage: '超时', costMs: 90 },
    {
      seq: 5,
      eventName: 'agent.step.completed',
      eventStage: 'done',
      detailJson: '{"moduleKey":"Report"}',
      summary: 'x',
    },
  ]
  const told = buildBusinessProcessSections(events).map(({ key, statusText, summary, detail }) => [
    key,
    statusText,
    summary,
    detail,
  ])
  expect(told).toEqual([
    ['route', '待处理', '1 条进度', '执行计划已生成 · 步骤：a -> b'],
    ['runtime', '已完成', '1 已完成', '智能体步骤已完成 · 阶段：done · 模块：汇报'],
    ['capability', '失败', '1 异常', 'Skill 调用事件 · 耗时：90ms · 异常：超时'],
    ['lifecycle', '已完成', '1 进行中 · 1 已完成', '请求已结算 · 模型扣点：1.50'],
  ])
  expect(buildBusinessProcessSections(null)).toEqual([])
})
