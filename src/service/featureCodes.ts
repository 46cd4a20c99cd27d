// Status codes that have a meaning of their own in the calls of a single feature.

/** Gas orders: nothing was stored, as the fitter must confirm his open bills first. */
export const UNSIGNED_BILLS = 147

/** Codes of the assistant's calls. `acceptAnswer` has already shown their message to the user. */
export enum AssistantCode {
  inMaintenance = 105,
  expired = 244,
  missing = 404,
  withdrawn = 410,
}

const GAS_ORDERS = /^\/plugin\/vornelDigital\//
const ASSISTANT = /\/chatai\/(send|stream|result|realtimepull|stop|approval\/confirm|approval\/cancel)/i

interface FeatureCode {
  paths: RegExp
  code: number
  /** Shown to the user if the answer has no `msg`. */
  text: string
  /** Matches a `msg` that doesn't help the user: he reads `text` instead. */
  unclear?: RegExp
  /** The message is shown at once, and the call rejects. */
  rejects?: true
  /** The event that tells the feature's open pages. */
  event?: 'chatAI_v2_cursor_expired'
}

const FEATURE_CODES: FeatureCode[] = [
  {
    paths: GAS_ORDERS,
    code: UNSIGNED_BILLS,
    text: '您有待确认的派发/收回单，请先到“我的背包-派发收回单”完成确认后再提交。',
    unclear: /待确认/,
  },
  { paths: ASSISTANT, code: AssistantCode.inMaintenance, text: '服务维护中，请稍后重试', rejects: true },
  {
    paths: ASSISTANT,
    code: AssistantCode.expired,
    text: '会话事件已过期，请重新加载会话',
    rejects: true,
    event: 'chatAI_v2_cursor_expired',
  },
  { paths: ASSISTANT, code: AssistantCode.missing, text: '该功能暂不可用，请稍后重试', unclear: /./, rejects: true },
  { paths: ASSISTANT, code: AssistantCode.withdrawn, text: '该功能已下线', rejects: true },
]

export const featureCode = (path: string, statusCode: number) =>
  FEATURE_CODES.find(({ paths, code }) => code === statusCode && paths.test(path))
