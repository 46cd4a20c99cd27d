import { Capacitor } from '@capacitor/core'
import { isIos } from './device'
import { toast } from './dialogs'
import { askToAllow, explainPermission } from './permission'

export interface SpeechEvents {
  /** Gets the words so far while the user is still speaking. */
  onPartial?: (text: string) => void
  onFinal: (text: string) => void
  /** Called once at the end, with the error if there was one. */
  onEnd?: (error?: unknown) => void
}

/** What is used here of the browser's speech recogniser. TypeScript doesn't know its type yet. */
interface Recogniser {
  lang: string
  continuous: boolean
  interimResults: boolean
  onresult: (event: { resultIndex: number; results: SpeechRecognitionResultList }) => void
  onerror: (event: { error: string }) => void
  onend: () => void
  start: () => void
  stop: () => void
}
type Recognisers = { [name in 'SpeechRecognition' | 'webkitSpeechRecognition']?: new () => Recogniser }
const browsers = () => {
  const { SpeechRecognition, webkitSpeechRecognition } = window as Recognisers
  return SpeechRecognition ?? webkitSpeechRecognition
}

const LANGUAGE = 'zh-CN'
/**
 * After so many milliseconds without a new word, the recording ends on iPhones. Their recogniser would go on for a
 * minute; Android's notices a pause by itself.
 */
const PAUSE = 1500
const wait = (milliseconds: number) => new Promise((done) => setTimeout(done, milliseconds))

export async function speechAvailable(): Promise<boolean> {
  if (!Capacitor.isNativePlatform()) return !!browsers()
  const { SpeechRecognition } = await import('@capgo/capacitor-speech-recognition')
  return SpeechRecognition.available().then(
    ({ available }) => available,
    () => false,
  )
}

async function listenInShell(on: SpeechEvents, continuous: boolean, stopped: AbortSignal) {
  const { SpeechRecognition: recogniser } = await import('@capgo/capacitor-speech-recognition')
  const { speechRecognition } = await recogniser.requestPermissions()
  if (speechRecognition !== 'granted') {
    askToAllow('请在系统设置中允许使用麦克风') // not awaited, as the recording has already ended
    return
  }
  let words = ''
  let heard = 0
  let isOver = false
  const listeners = [
    await recogniser.addListener('partialResults', ({ matches: [said] = [] }) => {
      if (said !== words) heard = Date.now()
      words = said ?? words
      on.onPartial?.(words)
    }),
    await recogniser.addListener('listeningState', ({ state }) => {
      isOver = state === 'stopped'
    }),
  ]
  const pausing = () => isIos() && !!words && Date.now() - heard > PAUSE
  try {
    while (!stopped.aborted) {
      words = ''
      isOver = false
      await recogniser.start({ language: LANGUAGE, partialResults: true, popup: false })
      while (!isOver && !stopped.aborted && !pausing()) await wait(200)
      recogniser.stop()
      // The last words come a moment later. The recogniser can't start again before.
      do await wait(200)
      while (!isOver)
      if (words) on.onFinal(words)
      if (!continuous) break
    }
  } finally {
    for (const listener of listeners) listener.remove()
  }
}

const listenInBrowser = (on: SpeechEvents, continuous: boolean, stopped: AbortSignal) =>
  new Promise<void>((done, fail) => {
    const Recogniser = browsers()
    if (!Recogniser) {
      toast('当前浏览器不支持语音识别')
      return done()
    }
    const recogniser = Object.assign(new Recogniser(), { lang: LANGUAGE, continuous, interimResults: true })
    recogniser.onresult = ({ resultIndex, results }) => {
      const said = [...results].slice(resultIndex)
      const text = (final: boolean) =>
        said.flatMap((one) => (one.isFinal === final ? (one[0]?.transcript ?? '') : [])).join('')
      if (text(true)) on.onFinal(text(true))
      if (text(false)) on.onPartial?.(text(false))
    }
    recogniser.onerror = ({ error }) => fail(error)
    recogniser.onend = () => done()
    stopped.addEventListener('abort', () => recogniser.stop())
    recogniser.start()
  })

// There is only one recogniser. A new recording stops the last one, and waits for its last words.
let last = { stop: () => {}, ended: Promise.resolve() }

/** Turns speech into text until the speaker pauses; past every pause if `continuous`. Returns a function to stop. */
export function startSpeech(on: SpeechEvents, continuous = false): () => void {
  const stopper = new AbortController()
  const stop = () => stopper.abort()
  const listen = Capacitor.isNativePlatform() ? listenInShell : listenInBrowser
  last.stop()
  const ended = Promise.all([explainPermission('microphone'), last.ended])
    .then(() => (stopper.signal.aborted ? undefined : listen(on, continuous, stopper.signal)))
    .then(() => on.onEnd?.(), on.onEnd)
  last = { stop, ended }
  return stop
}
