import type { ListedFile } from './res'

export enum Kind {
  line = 1,
  text = 2,
  number = 3,
  choice = 4,
  choices = 5,
  files = 6,
  amount = 7,
}

/** A field that the company has added to its tasks. */
export interface CustomField {
  id: string
  groupId: string
  title: string
  type: Kind
  /** A choice is the position of its option, several choices and the addresses of files are lists as JSON. */
  value: string | number | null
  data?: { text: string; value: number }[] | null
  placeholder?: string | null
  attachs?: ListedFile[] | null
  required?: boolean
  /** Of texts: whether `maxLength` holds. */
  lengthLimit?: boolean
  maxLength?: number
  /** Of numbers: whether they must lie between the two bounds. */
  numberLimit?: boolean
  minNumber?: number
  maxNumber?: number
}

/** Whose fields a group holds. */
export enum GroupOf {
  record = 1,
  /** What the executor fills in at the end. */
  result = 2,
}
export interface CustomFieldGroup {
  id: string
  name?: string | null
  /** `GroupOf` */
  type: number
  itemList: CustomField[]
}

/** What a form sends of the groups: each field with its value. */
export type CustomFieldValues = { id: string; itemList: { id: string; value: string | number | null }[] }[]
