/*
 * Builds the groups of custom fields that a task carries, keeps each answer as a string and turns
 * it back into words. Each call of customFields makes new objects, so a value written into one
 * result leaves the others as they were. A files field has its files elsewhere in the world, under
 * the task's id, a space and the field's id: setField stores them by that key and fieldsOf finds
 * them by it, so both must build it alike.
 */
import { type CustomField, type CustomFieldGroup, Kind } from '../../src/api/customField'
import type { Person } from '../company'
import { attachmentsOf, setFiles } from '../files'
import type { World } from '../world'
import type { Task } from './task'

/** Still to be filled in. */
export const emptyFields = () =>
  customFields().map((group) => ({ ...group, itemList: group.itemList.map((item) => ({ ...item, value: '' })) }))

/**
 * A choice's number is its place, from 0: '内部规划' is 1 in the list of sources below, which is what
 * the value '1' there means. Reordering the texts changes the meaning of values already kept.
 */
const choices = (...texts: string[]) => texts.map((text, value) => ({ text, value }))

/** The company's own fields: what a task is about, and what its result consists of, empty until it is completed. */
export function customFields(completed = false): CustomFieldGroup[] {
  // Wraps the values of the result group alone; those of the first group are filled in either way.
  const result = (value: string) => (completed ? value : '')
  // Spread into each item, so groupId has to repeat the id of the group that holds it.
  const about = { groupId: 'fields-customer', placeholder: '请输入' }
  const outcome = { groupId: 'fields-result', placeholder: '请输入' }
  return [
    {
      id: 'fields-customer',
      name: '业务信息',
      type: 1,
      itemList: [
        { ...about, id: 'field-customer', type: Kind.line, title: '涉及客户', value: '华成仪表' },
        { ...about, id: 'field-budget', type: Kind.number, title: '预算（万元）', value: '12.5' },
        {
          ...about,
          id: 'field-source',
          type: Kind.choice,
          title: '需求来源',
          value: '1',
          data: choices('客户提出', '内部规划', '法规要求'),
        },
        {
          ...about,
          id: 'field-departments',
          type: Kind.choices,
          title: '协作部门',
          value: '[0,2]',
          data: choices('研发中心', '市场部', '财务部', '人力行政部'),
        },
      ],
    },
    {
      id: 'fields-result',
      name: '交付结果',
      type: 2,
      itemList: [
        {
          ...outcome,
          id: 'field-summary',
          type: Kind.text,
          title: '结果说明',
          required: true,
          lengthLimit: true,
          maxLength: 300,
          value: result('已按计划完成，现场照片见附件。'),
        },
        {
          ...outcome,
          id: 'field-count',
          type: Kind.number,
          title: '交付数量',
          required: true,
          numberLimit: true,
          minNumber: 1,
          maxNumber: 100,
          value: result('12'),
        },
        {
          ...outcome,
          id: 'field-quality',
          type: Kind.choice,
          title: '自评',
          value: result('0'),
          data: choices('达到预期', '部分达到', '未达到'),
        },
        {
          ...outcome,
          id: 'field-follow',
          type: Kind.choices,
          title: '后续事项',
          value: result('[1]'),
          data: choices('需要培训', '需要复查', '可以归档'),
        },
        { ...outcome, id: 'field-files', type: Kind.files, title: '验收材料', value: result('[]') },
      ],
    },
  ]
}

/** A task's own fields as they are told, with their files. */
export const fieldsOf = (world: World, task: Task, me: Person, type?: number): CustomFieldGroup[] =>
  task.fields
    .filter((group) => !type || group.type === type)
    .map((group) => ({
      ...group,
      itemList: group.itemList.map((field) =>
        field.type === Kind.files ? { ...field, attachs: attachmentsOf(world, `${task.id} ${field.id}`, me) } : field,
      ),
    }))

/** A field's value in words: choices are kept by their numbers. */
export function textOfField({ type, value, data }: CustomField) {
  // One choice becomes a list of one, several are parsed: '[0,2]' gives [0, 2]. Other kinds, and
  // several choices left empty, give undefined and fall through to the plain value below.
  const chosen = type === Kind.choice ? [value] : type === Kind.choices && value ? JSON.parse(String(value)) : undefined
  // '[0,2]' among the departments reads '研发中心、财务部'. A number without an option adds an empty text.
  return (chosen as unknown[])?.map((number) => data?.[Number(number)]?.text ?? '').join('、') ?? String(value ?? '')
}

/**
 * Writes into the task itself and answers the field, or undefined for an unknown id. Noting the
 * change is left to the caller.
 */
export function setField({ world, me }: { world: World; me: Person }, task: Task, id: string, value: string) {
  const field = task.fields.flatMap((group) => group.itemList).find((one) => one.id === id)
  if (!field) return
  // An empty value means no files, as parsing '' would throw. Text that can't be parsed throws
  // here, before the field's value changes.
  if (field.type === Kind.files) setFiles(world, `${task.id} ${id}`, value ? JSON.parse(value) : [], me)
  field.value = value
  return field
}
