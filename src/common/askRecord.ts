import { ask } from '@/platform/pages/page'
import type { LoadRows } from './listPart'

export interface Found {
  id: string
  name?: string | null
}
/** Loads the records whose names contain the keyword. An empty keyword finds all records. */
export type Search = (keyword: string) => LoadRows<Found>

/** Lets the user look for one record by its name. */
export async function askRecord(title: string, search: Search, presentId?: string) {
  const one = await ask<Found>('/pagesTeam/common/choose/choose', { title }, [presentId, search])
  return one && { id: one.id, name: one.name || '-' }
}
