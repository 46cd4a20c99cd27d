// How the service's figures become what a dashboard shows.
import type { Chart, Shares } from '@/api/dataCenter'
import { dateOf } from '@/common/date'
import type { ChartOptions } from '@/components/quor/chart/options'

type Figures = Record<string, unknown>
const isMissing = (value: unknown) => value == null || (Array.isArray(value) && !value.length)
/** New figures, with what `keeps` names as it was before where they say nothing of it. */
export const renewed = (figures: Figures, before: Figures = {}, keeps: string[] = []): Figures => ({
  ...figures,
  ...Object.fromEntries(keeps.filter((name) => isMissing(figures[name])).map((name) => [name, before[name]])),
})

export const COLOURS = [
  '#86D560',
  '#59ADF3',
  '#FFC54B',
  '#AF89D6',
  '#FF999A',
  '#4facfe',
  '#38d9a9',
  '#ffd43b',
  '#c472ee',
]
export const REWARD = '#00f2fe'
export const DEDUCTION = '#ff6b6b'

const usual: ChartOptions = { live: true, itemCount: 6, legend: 'top', disableGrid: true }
export const LINES: ChartOptions = { ...usual, color: ['#39a8ff', '#ff4d5f', '#38d9a9', '#ffd43b'] }
export const COLUMNS: ChartOptions = { ...usual, color: ['#39a8ff', '#38d9a9', '#ffd43b', '#ff6b6b'], columnWidth: 28 }

/** Figures along an axis, as `<chart>` takes them. Without categories there is nothing to draw. */
export function chartOf(sent?: Chart | null) {
  const { xAxis, series } = sent ?? {}
  const categories = xAxis ?? []
  return {
    categories,
    series: (series ?? []).map(({ name, data }, at) => ({
      name: name || `系列${at + 1}`,
      data: categories.map((_, index) => Number(data?.[index]) || 0),
    })),
  }
}

export interface Share {
  name: string
  data: number
}
const share = (name?: string | null, data?: number | null): Share => ({ name: name ?? '', data: Number(data) || 0 })
/** The parts of a whole, in whichever shape the service has sent them. */
export function sharesOf(sent?: Shares | null): Share[] {
  if (!sent) return []
  if (Array.isArray(sent)) return sent[0]?.name ? sent.map(({ name, data }) => share(name, data)) : []
  if ('legend' in sent && sent.legend) return (sent.series ?? []).map(({ name, value }) => share(name, value))
  if ('xAxis' in sent) return (sent.series?.[0]?.data ?? []).map((value, at) => share(sent.xAxis?.[at], value))
  if ('nameList' in sent && sent.nameList && sent.countList)
    return sent.nameList.map((name, at) => share(name, sent.countList?.[at]))
  return []
}
/** Whole, or with one decimal. */
export const rounded = (value: number) => Math.round(value * 10) / 10
export const totalOf = (shares: Share[]) => rounded(shares.reduce((sum, { data }) => sum + data, 0))

/** So large is a figure that still fits beside another one on the smallest phone, however many digits it has. */
export const sizeFor = (text: string, longest = 0) =>
  `${Math.min(30, Math.floor(190 / Math.max(1, longest, text.length)))}px`

export const signed = (score?: number | null) => `${(score ?? 0) < 0 ? '' : '+'}${score ?? 0}`
export const plainText = (remark?: string | null) => (remark ?? '').replace(/<[^>]*>/g, '')

/** The service sends a part of one, or a percentage. */
export const percentOf = (progress?: number | null) =>
  progress == null ? undefined : progress >= 0 && progress <= 1 ? progress * 100 : progress

const UNITS = [
  ['天', 86_400_000],
  ['小时', 3_600_000],
  ['分钟', 60_000],
] as const
function spanOf(milliseconds: number) {
  const [name, size] = UNITS.find(([, one]) => milliseconds >= one) ?? []
  return name && size ? Math.floor(milliseconds / size) + name : ''
}
export function timeAgo(moment?: string | null) {
  const span = spanOf(Date.now() - Number(dateOf(moment ?? '')))
  return span ? `${span}前` : '刚刚'
}
const lateBy = (milliseconds: number) => `已超期 ${Math.max(1, Math.ceil(milliseconds / 3_600_000))}小时`
/** Whole units that are left, as a list has them. */
export function timeLeft(closingTime?: string | null) {
  const left = Number(dateOf(closingTime ?? '')) - Date.now()
  if (Number.isNaN(left)) return '--'
  return left <= 0 ? lateBy(-left) : `剩余 ${spanOf(left) || '1分钟'}`
}
/** Begun units too, as the traffic lights count: an hour that has begun is still there. */
export function timeLeftBegun(closingTime?: string | null) {
  const left = Number(dateOf(closingTime ?? '')) - Date.now()
  if (Number.isNaN(left)) return '--'
  if (left <= 0) return lateBy(-left)
  const hours = Math.max(1, Math.ceil(left / 3_600_000))
  return left < 86_400_000 ? `剩余 ${hours}小时` : `剩余 ${Math.ceil(left / 86_400_000)}天`
}
export function momentText(moment: string | undefined, format: string) {
  const date = dateOf(moment || '')
  return date.isValid() ? date.format(format) : '--'
}
