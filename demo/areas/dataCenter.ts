// Dashboards of the company: which there are, and who changes them.
import type { CarouselItem, ScreenEntry, ScreenForm, ScreenHeader, StandardKey } from '../../src/api/dataCenter'
import { area, type Call, find, ok, refuse, remove, stop } from '../answer'
import { coverOf } from '../dataCenter/covers'
import { type Group, groups, NO_STANDARDS, RANGES, type Screen, screens, TYPES } from '../dataCenter/screens'
import { departmentOf, need } from '../people'
import type { World } from '../world'

/** Whoever sees them also decides what hangs on the company's walls. */
const needRight = (call: Call) => need(call, 'Screen_View', '您没有管理数据看板的权限')
const GONE = '该看板已被删除'
export function findScreen(call: Call, id: unknown) {
  needRight(call)
  return find(screens(call.world), id, GONE)
}
const cover = (type: number) => `/res/dataCenter/picture?type=${type}`
const departmentName = (world: World, id: Screen['departmentId']) =>
  Number(id) ? (departmentOf(world, id)?.name ?? '已撤销的部门') : '全部门'

const entryOf = (call: Call, screen: Screen): ScreenEntry => ({
  id: screen.id,
  isCanDel: !!screen.creatorId,
  imgUrl: cover(screen.templateType),
  statisticalTime: screen.templateType === 5 ? '' : ` · ${RANGES[screen.dataType]}`,
  type: screen.templateType,
  screenTemplateId: screen.screenTemplateId,
  screenTemplateName: screen.screenTemplateName,
  templateTypeName: TYPES[screen.templateType - 1],
  depName: screen.templateType === 5 ? '全公司' : departmentName(call.world, screen.departmentId),
})

const members = (world: World, { items }: Group) =>
  items.flatMap((id) => screens(world).find((one) => one.id === id) ?? [])
const setOf = (call: Call, group: Group): ScreenEntry => ({
  id: group.id,
  isCarouselGroup: true,
  isCanDel: true,
  groupName: group.groupName,
  itemCount: members(call.world, group).length,
  statisticalTime: ` · 每 ${group.intervalValue} ${group.intervalUnit ? '分钟' : '秒'}换一个`,
  covers: members(call.world, group).map(({ templateType }) => cover(templateType)),
})

type Sent<T> = { [Name in keyof T]: T[Name] extends number | string ? string : T[Name] }
function screenFrom(sent: Sent<ScreenForm>) {
  const name = sent.screenTemplateName?.trim() || stop('请输入名称')
  const dataType = Number(sent.dataType)
  if (sent.templateType === '6' && dataType < 2) stop('该模板只能按月、季度或年统计')
  return {
    screenTemplateName: name,
    departmentId: Number(sent.departmentId),
    sizeType: Number(sent.sizeType) || 1,
    dataType,
    additional: {
      ...NO_STANDARDS,
      ...Object.fromEntries(Object.keys(NO_STANDARDS).map((key) => [key, sent.additional?.[key as StandardKey] ?? []])),
    },
  }
}

type SentGroup = Sent<Omit<Group, 'items'>> & { items?: Pick<CarouselItem, 'screenTemplateId'>[] }
function groupFrom({ world }: Call, { groupName, intervalValue, intervalUnit, items = [] }: SentGroup) {
  if (!groupName?.trim()) stop('请输入轮播组名称')
  if (!(Number(intervalValue) > 0)) stop('请输入大于0的轮播间隔')
  const ids = items.map(({ screenTemplateId }) => find(screens(world), screenTemplateId, GONE).id)
  if (ids.length < 2) stop('轮播组至少需要选择两个大屏')
  return { groupName, intervalValue: Number(intervalValue), intervalUnit: Number(intervalUnit), items: ids }
}

export default area({
  '/dataCenter/template/list': (_, call) => {
    needRight(call)
    return ok([
      ...groups(call.world).map((one) => setOf(call, one)),
      ...screens(call.world).map((one) => entryOf(call, one)),
    ])
  },
  '/dataCenter/template/detail': ({ id }: { id: string }, call) => {
    const { creatorId: _, id: __, ...record } = findScreen(call, id)
    return ok(record)
  },
  '/dataCenter/template/add': (sent: Sent<ScreenForm>, call) => {
    needRight(call)
    const from = screens(call.world).find((one) => one.screenTemplateId === sent.screenTemplateId)
    if (!from) return refuse('请选择模板')
    const { templateType, screenTemplateId } = from
    const made = { ...screenFrom(sent), id: crypto.randomUUID(), creatorId: call.me.id, templateType, screenTemplateId }
    screens(call.world).unshift(made)
    return ok(null, '保存成功')
  },
  '/dataCenter/template/edit': (sent: Sent<ScreenForm>, call) => {
    needRight(call)
    Object.assign(findScreen(call, sent.id), screenFrom(sent))
    return ok(null, '保存成功')
  },
  '/dataCenter/template/delete': ({ id }: { id: string }, call) => {
    needRight(call)
    const screen = findScreen(call, id)
    if (!screen.creatorId) return refuse('系统模板不能删除')
    const using = groups(call.world).find(({ items }) => items.includes(screen.id) && items.length < 3)
    if (using) return refuse(`轮播组「${using.groupName}」只剩两个大屏，请先调整它`)
    remove(screens(call.world), screen)
    for (const group of groups(call.world)) group.items = group.items.filter((one) => one !== screen.id)
    return ok(null, '删除成功')
  },

  '/dataCenter/template/carouselDetail': ({ id }: { id: string }, call) => {
    needRight(call)
    const { creatorId: _, ...group } = find(groups(call.world), id, '该轮播组已被删除')
    const items = members(call.world, { ...group, creatorId: '' }).map(
      ({ id, templateType, screenTemplateName }): CarouselItem => ({
        id,
        screenTemplateId: id,
        templateType,
        screenTemplateName,
        templateTypeName: TYPES[templateType - 1],
      }),
    )
    return ok({ ...group, items })
  },
  '/dataCenter/template/carouselAdd': (sent: SentGroup, call) => {
    needRight(call)
    groups(call.world).unshift({ ...groupFrom(call, sent), id: crypto.randomUUID(), creatorId: call.me.id })
    return ok(null, '保存成功')
  },
  '/dataCenter/template/carouselEdit': (sent: SentGroup, call) => {
    needRight(call)
    Object.assign(find(groups(call.world), sent.id, '该轮播组已被删除'), groupFrom(call, sent))
    return ok(null, '保存成功')
  },
  '/dataCenter/template/carouselDelete': ({ id }: { id: string }, call) => {
    needRight(call)
    remove(groups(call.world), find(groups(call.world), id, '该轮播组已被删除'))
    return ok(null, '删除成功')
  },

  '/dataCenter/detail': ({ id }: { id: string }, call) => {
    const { screenTemplateName, departmentId, dataType } = findScreen(call, id)
    const depName = departmentName(call.world, departmentId)
    return ok({ screenTemplateName, enterpriseName: call.world.company.name, depName, dataType } satisfies ScreenHeader)
  },
  '/dataCenter/picture': ({ type }: { type: string }) => coverOf(Number(type)),
})
