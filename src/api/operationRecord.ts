import type { Attachment } from './res'

export interface RecordItem {
  /** What the change did to the field; in records of type 3, 0 is a list of reasons. */
  editType?: number
  /** The field's name. */
  key?: string
  /** A list arrives as JSON. */
  value?: string | { reason?: string }[] | null
  before?: string | null
  /** The changed rows of a list field. */
  editContent?:
    | { rowIndex: string | number; before?: string | null; after?: string | null; updateType: number }[]
    | null
  remark?: string | null
  attachs?: Attachment[] | null
}

/** Who did what to a business object, as the service words it. */
export interface OperationRecord {
  headImg: string
  trueName: string
  action?: string
  /** Minutes since then. */
  minute: number
  /** 1: it came from another application, which sourceAppText describes. */
  sourceFrom?: number
  sourceAppText?: string
  title: string
  type: number
  content?: RecordItem[] | unknown
}

/** Whose records are asked for. */
export enum RecordsOf {
  task = 1,
  note = 2,
  project = 3,
  notePackage = 4,
  leave = 6,
  reward = 9,
  inspectionPlan = 20,
  inspection = 21,
}

/** What lists of operation records are made of. */
export interface RecordGroup {
  recordList?: OperationRecord[]
}
