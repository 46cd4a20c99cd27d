// Reads the formulas of salary items: + - * / ( ), numbers, and values by their names, in braces or bare.
export class FormulaError extends Error {}
/**
 * As it returns `never`, it can stand after `??` or in a conditional without widening the type.
 */
const fail = (why: string): never => {
  throw new FormulaError(why)
}

/**
 * The `y` flag matches only at `lastIndex`, so an unknown character stops the reading instead of
 * being skipped. Bare names must begin with `attendance.`; others need braces.
 */
const TOKEN = /\s*(?:(\d+(?:\.\d+)?|\.\d+)|\{\s*([\w.]+)\s*\}|(attendance\.\w+)|([-+*/()]))/y

function tokensOf(formula: string) {
  const tokens: { text: string; kind: 'number' | 'name' | 'sign' }[] = []
  // A space left at the end would have no token after it and be refused as unreadable.
  const text = formula.trim()
  TOKEN.lastIndex = 0
  while (TOKEN.lastIndex < text.length) {
    // Kept for the message, since a failed `exec` sets `lastIndex` back to 0.
    const at = TOKEN.lastIndex
    const found = TOKEN.exec(text) ?? fail(`无法识别“${text.slice(at, at + 10)}”`)
    const [, number, braced, bare, sign] = found
    if (number) tokens.push({ text: number, kind: 'number' })
    else if (sign) tokens.push({ text: sign, kind: 'sign' })
    else tokens.push({ text: (braced ?? bare)!, kind: 'name' })
  }
  return tokens
}

/** What the formula comes to, or a `FormulaError` that says why it comes to nothing. */
export function evaluate(formula: string, read: (name: string) => number): number {
  const tokens = tokensOf(formula)
  let at = 0
  // Moves on only if the next token is one of these signs.
  const takes = (...signs: string[]) => {
    const token = tokens[at]
    if (token?.kind !== 'sign' || !signs.includes(token.text)) return
    at++
    return token.text
  }

  // A sign before a value binds tighter than `*`, so `(1 + 2) * -3` is -9.
  function value(): number {
    if (takes('-')) return -value()
    if (takes('+')) return value()
    if (takes('(')) {
      const inner = sum()
      return takes(')') ? inner : fail('缺少右括号')
    }
    const token = tokens[at++] ?? fail('公式不完整')
    if (token.kind === 'sign') return fail(`“${token.text}”的位置不正确`)
    return token.kind === 'number' ? Number(token.text) : read(token.text)
  }
  function product() {
    let result = value()
    for (let sign = takes('*', '/'); sign; sign = takes('*', '/')) {
      const by = value()
      if (sign === '/' && !by) fail('除数为 0')
      result = sign === '*' ? result * by : result / by
    }
    return result
  }
  function sum() {
    let result = product()
    for (let sign = takes('+', '-'); sign; sign = takes('+', '-')) result += sign === '+' ? product() : -product()
    return result
  }

  const result = sum()
  // Tokens left over are an error: `2 {Basic}` ends after the 2.
  return at === tokens.length ? result : fail(`“${tokens[at]!.text}”的位置不正确`)
}
