/** The states that a device can be reported in, from the best on: an id is its place, from 1. */
export const LEVELS = [
  { id: 1, name: '正常', color: '#0d7f45' },
  { id: 2, name: '需关注', color: '#a35f00' },
  { id: 3, name: '需维修', color: '#c2410c' },
  { id: 4, name: '停用', color: '#b91c1c' },
]
export const levelOf = (id: number) => LEVELS[id - 1]
/** Something was wrong. */
export const isProblem = ({ level }: { level: number }) => level > 1
