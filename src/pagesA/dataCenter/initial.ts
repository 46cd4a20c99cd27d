import { getTemplateList, type ScreenEntry } from '@/api/dataCenter'
import { answerOf, type Envelope } from '@/service/request'

export interface Initial<T> {
  entries: ScreenEntry[]
  record?: T
}

/**
 * What a form begins with: the dashboards that there are, and the stored record where one is changed. Without both of them
 * it can't be filled in; the user then loads again.
 */
export async function askInitial<T>(stored?: () => Promise<Envelope<T>>) {
  const [list, record] = await Promise.all([answerOf(getTemplateList()), stored && answerOf(stored())])
  const { statusCode, msg } = record && record.statusCode !== 100 ? record : list
  const entries = statusCode === 100 ? list.data.filter((one) => !one.isCarouselGroup) : []
  const data: Initial<T> = { entries, record: record?.data }
  return { ...list, statusCode, msg, data }
}
