/** How each category of messages looks, by its type. */
export const CATEGORIES: Record<number, { name: string; icon: string; colour: string }> = {
  1: { name: '任务通知', icon: 'task', colour: '#4892e1' },
  2: { name: '汇报通知', icon: 'report', colour: '#40c4aa' },
  3: { name: '项目通知', icon: 'project', colour: '#ff6b6b' },
  4: { name: '贡献通知', icon: 'contribute', colour: '#f9c74f' },
  5: { name: '公司通知', icon: 'message', colour: '#4892e180' },
  6: { name: '奖章通知', icon: 'medal', colour: '#a37bfe' },
  7: { name: '公司通报', icon: 'notice', colour: '#3a506b' },
  8: { name: '我点赞的', icon: 'thumb-up', colour: '#81d7e3' },
  9: { name: '点赞我的', icon: 'heart', colour: '#fe9b79' },
  10: { name: '目标通知', icon: 'target', colour: '#4bb543' },
  11: { name: '成就通知', icon: 'trophy', colour: '#ffd166' },
  12: { name: '福利通知', icon: 'welfare', colour: '#ef476f' },
  13: { name: '巡检通知', icon: 'inspect', colour: '#5e72e4' },
  14: { name: '运输通知', icon: 'transport', colour: '#118ab2' },
  15: { name: '工单管理', icon: 'task-execute', colour: '#6a4c93' },
  16: { name: '开放平台通知', icon: 'open-platform', colour: '#0f766e' },
}
/**
 * The key of 公司通报 in the table above; the two have to change together. A type that the table
 * lacks, such as 99, gives undefined when looked up, although the Record type promises an entry,
 * so whoever reads the table must be ready for that.
 */
export const BULLETINS = 7
