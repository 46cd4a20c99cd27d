/**
 * Names a dashboard by its type number, falling back to 未知模板.
 */
const NAMES: Record<number, string> = {
  1: '任务工作看板',
  2: '目标数字大屏',
  3: '工作进展大屏',
  4: '目标偏差大屏',
  5: '进货出货大屏',
  6: '战略综合大屏',
  7: '红绿灯数据看板',
}
export const getTemplateTypeName = (type?: number) => NAMES[type ?? 0] ?? '未知模板'
