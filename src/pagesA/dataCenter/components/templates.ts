// The types of dashboards: what each asks the service, and what draws the answer.
import type { Component } from 'vue'
import * as dataCenterApi from '@/api/dataCenter'
import { dateOf } from '@/common/date'
import type { Envelope } from '@/service/request'
import { askStrategy } from './strategy'
import Template1 from './Template1.vue'
import Template2 from './Template2.vue'
import Template3 from './Template3.vue'
import Template4 from './Template4.vue'
import Template5 from './Template5.vue'
import Template6 from './Template6.vue'
import Template7 from './Template7.vue'

type Figures = Record<string, unknown>
interface Described<T> {
  /** Takes the figures, and what is said of the dashboard itself. */
  view: Component
  ask: (data: { templateId: string }) => Promise<Envelope<T>>
  /** What stays as it was where an answer lacks it. */
  keeps?: (keyof T & string)[]
  /** The line above it; without one it has its own. */
  head?: (figures: T, now: Date) => string | undefined
  /** Nothing is shown where the service refuses to say what the dashboard is about. */
  needsHeader?: boolean
  refused?: string
  /** Says each time that nothing newer has come. */
  tells?: boolean
  /** On a wall, where all of it is in sight: into how many columns its panels are laid. */
  columns: number
}
export type Template = Described<Figures>
const template = <T extends object>(described: Described<T>) => described as unknown as Template

const today = ({ nowDateStr }: { nowDateStr?: string }) => nowDateStr
const dayInWords = ({ dateInfo: { date, week } }: dataCenterApi.DeviationFigures) => {
  const [year, month, day] = date.split(' ')[0]!.split('-')
  return day ? `${year}年${month}月${day}日 ${week.replace('星期', '周')}` : ''
}

export const TEMPLATES: Record<number, Template> = {
  1: template({
    view: Template1,
    ask: dataCenterApi.getTemplateFirstQuery,
    keeps: ['count'],
    head: today,
    needsHeader: true,
    columns: 4,
  }),
  2: template({
    view: Template2,
    ask: dataCenterApi.getTemplateSecondQuery,
    keeps: ['taskNumInfo', 'scoreInfo', 'targetExcAnalysis'],
    head: today,
    columns: 2,
  }),
  3: template({ view: Template3, ask: dataCenterApi.getTemplateThirdQuery, head: today, columns: 2 }),
  4: template({
    view: Template4,
    ask: dataCenterApi.getTemplateFourthQuery,
    head: (figures, now) => `${dayInWords(figures)} ${dateOf(now).format('HH:mm')}`,
    columns: 3,
  }),
  5: template({
    view: Template5,
    ask: dataCenterApi.getTemplateFifthQuery,
    keeps: ['restockData', 'sellData', 'customerSales', 'carNumberData', 'carByFactoryData', 'portData'],
    head: today,
    columns: 3,
  }),
  6: template({
    view: Template6,
    ask: askStrategy,
    keeps: ['roiAnalysisList', 'indexTrendChartData', 'last'],
    head: (_, now) => dateOf(now).format('YYYY年M月D日 HH:mm:ss'),
    needsHeader: true,
    columns: 12,
  }),
  7: template({
    view: Template7,
    ask: dataCenterApi.getTemplateSeventhQuery,
    needsHeader: true,
    refused: '获取模板信息失败',
    tells: true,
    columns: 4,
  }),
}
