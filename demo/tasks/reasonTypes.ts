/** Why an executor may ask for a change. */
export const reasonTypes = ['等待他人', '工作量变化', '其他原因'].map((text) => {
  return { text, isMustInput: text === '其他原因' }
})
