/** What a review is made of. */
export const PARTS = [
  { key: 'content1', label: '价值与收获' },
  { key: 'content2', label: '不足与改进方法' },
  { key: 'content3', label: '改进计划' },
] as const
