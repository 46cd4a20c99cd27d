/**
 * Builds one long Markdown answer from 68 numbered sections that mix lists, tables, quotes and
 * code.
 */
const CODE = `\`\`\`ts
interface Row {
  name: string
  score: number
}

// 按分数从高到低排列
export function ranked(rows: Row[], least = 0): Row[] {
  const kept = rows.filter(({ score }) => score >= least)
  return kept.sort((one, other) => other.score - one.score)
}
\`\`\``
const STEPS = ['收集事实', '确认口径', '写出结论', '说明依据', '列出下一步']

/**
 * Counts from 1, so section 1 takes the second step and section 5 the first. Every third section
 * ends with the code, the others with a quote.
 */
const section = (at: number) => `## ${at}. ${STEPS[at % STEPS.length]}

**注意：**先看结论，再看过程。第 ${at} 部分说明怎样把零散的信息整理成可以执行的安排：每件事都有负责人、截止时间与验收标准，其余内容放进附录，需要时再查。

- 只写已经核实的数据，并注明来源
- 用一句话说明“为什么现在做”
- 把风险写成可以回答的问题

| 步骤 | 负责人 | 用时 |
| --- | --- | --- |
| ${STEPS[at % STEPS.length]} | 项目经理 | ${at + 1} 小时 |
| 复核 | 部门负责人 | 30 分钟 |

${at % 3 ? `> 第 ${at} 条经验：会议只讨论需要当面决定的事情。` : CODE}
`

/** About 20,000 characters. */
export const longText = () => ({
  reasoning: '这是一篇长文。先列提纲，再逐节展开，穿插表格与代码。',
  text: `# 工作整理手册\n\n${Array.from({ length: 68 }, (_, at) => section(at + 1)).join('\n')}`,
})
