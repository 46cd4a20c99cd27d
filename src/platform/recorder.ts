import { openStream } from './permission'

const RATE = 16000

/** Speech as recognisers take it: one channel of 16-bit numbers, 16,000 a second. */
async function toPcm(recording: Blob): Promise<File> {
  const sound = await new OfflineAudioContext(1, 1, RATE).decodeAudioData(await recording.arrayBuffer())
  const samples = Int16Array.from(sound.getChannelData(0), (level) => Math.max(-1, Math.min(1, level)) * 32767)
  return new File([samples], 'speech.pcm', { type: 'audio/pcm' })
}

/** Records until `stop`, which promises the recording. Nothing without a microphone, which the user has then been told. */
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
