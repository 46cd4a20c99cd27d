/** What an appraisal can come to, each with its usual points. The extremes want a reason. */
export const GRADES = [
  { id: 1, name: '不合格', score: 0, isShowReason: true },
  { id: 2, name: '待改进', score: 1, isShowReason: true },
  { id: 3, name: '合格', score: 2, isShowReason: false },
  { id: 4, name: '良好', score: 3, isShowReason: false },
  { id: 5, name: '优秀', score: 5, isShowReason: false },
]
export const gradeOf = (score: number) => GRADES.findLast((one) => one.score <= score) ?? GRADES[0]!
