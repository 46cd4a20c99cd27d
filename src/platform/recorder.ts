import { openStream } from './permission'

const RATE = 16000

/** Converts a recording to the format of speech recognisers: one channel of 16-bit numbers, 16,000 a second. */
async function toPcm(recording: Blob): Promise<File> {
  const sound = await new OfflineAudioContext(1, 1, RATE).decodeAudioData(await recording.arrayBuffer())
  const samples = Int16Array.from(sound.getChannelData(0), (level) => Math.max(-1, Math.min(1, level)) * 32767)
  return new File([samples], 'speech.pcm', { type: 'audio/pcm' })
}

/** Starts a recording; `stop` ends it and resolves to its file. Without a microphone, the user is told so. */
export async function recordAudio() {
  const stream = await openStream('microphone', { audio: true })
  if (!stream) return
  const recorder = new MediaRecorder(stream)
  const recording = new Promise<Blob>((done) => {
    recorder.ondataavailable = ({ data }) => done(data)
  })
  recorder.start()
  return {
    async stop() {
      recorder.stop()
      for (const track of stream.getTracks()) track.stop()
      return toPcm(await recording)
    },
  }
}
