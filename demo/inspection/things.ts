// What is inspected, and where.
import type { Thing } from './record'

/**
 * Numbers the rows by position: the first device becomes device-1 with display order 0. Moving or
 * inserting a row therefore changes the ids of those after it.
 */
const listOf = (kind: string, all: [name: string, remark?: string][]) =>
  all.map(([name, remark = ''], at): Thing => ({ id: `${kind}-${at + 1}`, name, remark, displayOrder: at }))

export const EQUIPMENT = listOf('device', [
  ['二号循环泵', '2021 年投用，额定流量 50 m³/h'],
  ['消防柜与灭火器'],
  ['低压配电柜', '柜门钥匙在值班室'],
  ['电动叉车 3 号', '每月保养一次'],
  ['机房精密空调'],
])
export const PLACES = listOf('place', [
  ['地下泵房', 'B2 层，进入前先通风'],
  ['一号仓库'],
  ['二号仓库'],
  ['配电室', '两人同行'],
  ['数据机房', '凭门禁卡进入'],
])
