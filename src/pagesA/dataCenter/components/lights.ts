// The three lights, as they are given.
export const LIGHTS = [
  {
    tone: 'red',
    title: '红灯任务',
    desc: '超期 / 阻塞 / 异常',
    edge: '#b9858a',
    text: '#d4a0a4',
    strong: '#ff8d88',
    arc: '#d06d72',
  },
  {
    tone: 'yellow',
    title: '黄灯任务',
    desc: '临期 / 待流转 / 待回传',
    edge: '#bda06b',
    text: '#d4bc8f',
    strong: '#ffd07b',
    arc: '#c8a25d',
  },
  {
    tone: 'green',
    title: '绿灯任务',
    desc: '正常推进 / 可持续跟进',
    edge: '#7ea68b',
    text: '#98bba5',
    strong: '#90e7ad',
    arc: '#5b9b77',
  },
] as const
/**
 * Because of `as const`, tone is 'red', 'yellow' or 'green' here, not just a string.
 */
export type Light = (typeof LIGHTS)[number]

/**
 * Undefined and NaN both give 0.0%.
 */
export const withPercent = (value?: number) => `${(Number(value) || 0).toFixed(1)}%`
/**
 * 1 of 3 gives 33.3%; a total of 0 gives 0.0% instead of a division by zero.
 */
export const shareOf = (count = 0, total = 0) => withPercent(total ? (100 * count) / total : 0)
