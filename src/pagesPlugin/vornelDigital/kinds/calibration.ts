import { unspoken } from '../fields'
import type { OwnCard, OwnField } from './kind'

/**
 * What is written down when detectors are calibrated: about the place, and about the detectors. `told` has what the user
 * hears of an empty field, by its name, or `true` where the service decides.
 */
export function calibration(told: Record<string, string | true>): { place: OwnField[]; detectors: OwnCard } {
  const asked = (fields: (OwnField & { key: string })[]): OwnField[] =>
    unspoken(fields.map((field) => ({ ...field, required: told[field.key] })))
  return {
    place: asked([
      { kind: 'day', key: 'validityPeriod', label: '校准有效期', yearsBack: 0 },
      { kind: 'text', key: 'calibrationSite', label: '校准地点' },
    ]),
    detectors: {
      title: '探测器校准信息统计：',
      fields: asked([
        { kind: 'text', key: 'detectorBrand', label: '探测器品牌' },
        { kind: 'text', key: 'modelSpecification', label: '型号规格' },
        { kind: 'text', key: 'instrumentSerialNumber', label: '仪器编号' },
        { kind: 'day', key: 'manufactureDate', label: '生产日期', yearsBack: 10 },
        { kind: 'number', key: 'quantity', label: '校准数量' },
        // Below zero in winter.
        { kind: 'number', key: 'ambientTemperature', label: '环境温度', unit: '℃', inputmode: 'text' },
        { kind: 'number', key: 'relativeHumidity', label: '相对湿度', unit: '%' },
        { kind: 'long', key: 'remark', label: '备注' },
        { kind: 'number', key: 'totalAmount', label: '金额', least: 0 },
      ]),
    },
  }
}
