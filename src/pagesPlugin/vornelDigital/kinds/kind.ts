// What tells the kinds of orders apart: each is a row with these entries, and all pages of orders read it.
import type {
  DictionaryType,
  Due,
  GasOrder,
  InstallationType,
  OrderCounts,
  OrderRow,
  SafeOrderFilter,
  StoredMaterial,
} from '@/api/vornelDigital'
import type { FormRow, Option } from '@/common/form'
import type { FilterFields } from '@/components/comm/filterFields'
import type { PagePath } from '@/platform/pages/options'
import type { Envelope, PageWanted } from '@/service/request'

type Filter = Omit<SafeOrderFilter, 'key'>
type Search = { key: string } & Partial<Filter>

export interface OrderCalls {
  /** `type`: the tab, from 1. */
  list: (data: PageWanted & Search & { type: number }) => Promise<Envelope<null, OrderRow>>
  count: (data: Search) => Promise<Envelope<OrderCounts>>
  detail: (id: string) => Promise<Envelope<GasOrder>>
  accept: (id: string) => Promise<Envelope>
  process: (data: object) => Promise<Envelope>
  complete: (data: object) => Promise<Envelope<Due | null>>
  correct: (data: object) => Promise<Envelope>
}

/** A line about the customer; a tap on a phone number calls it. */
export type CustomerLine = readonly [label: string, field: string, what?: 'phone' | 'address']

/** Pictures that the fitter adds, by the name under which they are sent. */
export interface Photos {
  key: string
  label: string
  required?: true
  /** What must be seen on them. */
  note?: string
}

/** A field that only this kind has. */
export type OwnField =
  FormRow<Record<string, string>> | (Choice & { kind: 'dictionary' }) | (Asked & { kind: 'day'; yearsBack: number })
interface Asked {
  key: string
  label: string
  required?: string | boolean
}
type Choice = Asked & { type: DictionaryType }
/** Fields that belong together. */
export interface OwnCard {
  title?: string
  fields: OwnField[]
}

/** A list of materials, by the name under which it is sent. */
export interface MaterialGroup {
  key: string
  label: string
  /** Which of the order's materials belong there; all without it. */
  materialType?: number
  /** Whether there are any, and of which sort; 0 for none. */
  choice?: { key: string; options: Option[]; start: (order: GasOrder, stored: StoredMaterial[]) => number }
}

export interface OrderKind {
  type: InstallationType
  /** Where its pages lie. */
  folder:
    | 'safeOrder'
    | 'alarmSystemInstallation'
    | 'detectorCalibration'
    | 'flameoutProtectionInstallation'
    | 'gasCombustionApplianceInstallation'
    | 'exProofAxialFanInstallation'
  /** Where one is added, and the right to do so. */
  addPage: PagePath
  mayAdd: string
  calls: OrderCalls
  /** Stands in the search field. */
  search: string
  filter?: FilterFields
  /** What a row of the list is about, and what else says where that is. */
  titleOf: (row: OrderRow) => string
  showsAddress?: true
  customer: CustomerLine[]
  /** Which sort of customer it is, by a list of choices: the order's own page says so too. */
  category?: Choice
  /** Pictures of the order's page, with the materials after the first. */
  pictures: (readonly [title: string, field: string])[]
  /** Asked before somebody goes on with an order that was left unresolved. */
  goesOn: string
  /** The first step: what the fitter finds, and what he is going to use. */
  visit: {
    photos: Photos
    photosFirst?: true
    cards: OwnCard[]
    materials: MaterialGroup[]
    total: string
    /** The fitter reads what the service says as the second step begins. */
    isTold?: true
  }
  /** The second one. `repeats`: the pictures of the first go along. */
  work: { photos: Photos[]; isComplete: string; isNotLeakage: string; repeats?: true }
}

/** As the table of pages has them. */
export const pageOf = (
  { folder }: OrderKind,
  name: 'index' | 'detail' | 'execute' | 'correction',
): `/pagesPlugin/vornelDigital/${OrderKind['folder']}/${typeof name}` => `/pagesPlugin/vornelDigital/${folder}/${name}`
