// What the assistant's answers are made of, and what tells of them.

/** A value of unknown make, as the assistant's models write them. */
type Loose = unknown

/** One piece of an answer. Which fields it has depends on its type. */
export interface ChatPart {
  partId: string
  type: string
  /** A higher one takes the place of a lower one. */
  partVersion?: number
  /** Of "markdown"; the whole answer where the id begins with "answer_". */
  text?: string
  /** Of cards, and of results: the proposal that they are about. */
  token?: string
  title?: string
  status?: string
  items?: Loose[]
  expireTime?: string
  retryExhausted?: boolean
  /** Of "plan_card". */
  entityType?: string
  entityLabel?: string
  precheck?: { conflictCount?: number; invalidCount?: number } | null
  /** Of "operation_result". */
  results?: CallResult[]
  /** Of "visualization". */
  blocks?: Loose[]
}
export interface CallResult {
  title?: string
  callIndex?: number
  status?: string
  detail?: string
}

/** One event in the log of a conversation. */
export interface SessionEvent {
  schemaVersion: '2.0'
  eventId: string
  sessionSeq: number
  sessionId: string
  requestId?: string
  eventName: string
  payload: EventPayload
}
export interface EventPayload extends Partial<Omit<ChatPart, 'partId' | 'type'>> {
  part?: ChatPart
  requestId?: string
  summary?: string
  code?: number | string
  message?: string
}

/** What the service has noted down while it worked on one question. */
export interface TraceEvent {
  eventName?: string
  /** A record, or its JSON. */
  detailJson?: string | object | null
  deltaText?: string
  textDelta?: string
  payload?: { textDelta?: string; deltaText?: string } | null
}
