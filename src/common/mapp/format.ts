export const formatScore = (score: number) => (score > 0 ? `+${score}` : score)
