/*
 * Runs `upload` and `download` against a mocked shell on a pretended phone. `request` and `get`
 * stand in for the shell's calls and record what reaches them, and the last test also replaces
 * `fetch`, the way that large uploads take.
 */
import { expect, test, vi } from 'vitest'

const request = vi.fn(async (_question: { headers: Record<string, string>; data: string }) => ({
  status: 200,
  data: '{"statusCode":100}',
}))
const get = vi.fn()
vi.mock('@capacitor/core', () => ({ Capacitor: { isNativePlatform: () => true }, CapacitorHttp: { request, get } }))
/**
 * Imported only here, since a static import would run the mock's factory before `request` and
 * `get` exist.
 */
const { download, upload } = await import('./http')

test.each(['content-type', 'Content-Type'])(
  'a picture arrives as one, where the shell calls its kind %s',
  async (name) => {
    get.mockResolvedValue({
      status: 200,
      headers: { 'content-disposition': '勋章.png', [name]: 'image/png' },
      data: 'AAE=',
    })
    const { file } = await download('https://service/medal')
    // "AAE=" is base64 for the two bytes 0 and 1.
    expect([file.type, file.size]).toEqual(['image/png', 2])
  },
)

test('files made in the app leave the phone whole, whatever they are named', async () => {
  const bytes = Uint8Array.from({ length: 256 }, (_, at) => at)
  const files = [new File([bytes], '头像"一"\r\n.jpg', { type: 'image/jpeg' }), new File(['记录'], 'a.pcm')]
  const { body } = await upload('https://service/upload', { token: 't' }, files)
  expect(body).toEqual({ statusCode: 100 })

  const { headers, data } = request.mock.lastCall![0]
  expect(headers).toMatchObject({ token: 't' })
  // Latin-1 gives each byte one character of its own, so binary parts can be compared as text.
  const sent = Buffer.from(data, 'base64')
    .toString('latin1')
    .split(`--${headers['content-type']!.split('boundary=')[1]}`)
  // Nothing before the first boundary, the two files, and the end mark.
  expect(sent).toHaveLength(4)
  const head = (text: string) => Buffer.from(text).toString('latin1')
  expect(sent[1]).toBe(
    head('\r\nContent-Disposition: form-data; name="file"; filename="头像%22一%22%0D%0A.jpg"\r\n') +
      `Content-Type: image/jpeg\r\n\r\n${Buffer.from(bytes).toString('latin1')}\r\n`,
  )
  expect(sent[2]).toContain(`Content-Type: application/octet-stream\r\n\r\n${head('记录')}\r\n`)
  expect(sent[3]).toBe('--\r\n')
})

test('what the shell has no memory for leaves by the web view, and a slow network has time for it', async () => {
  const asked = vi.spyOn(globalThis, 'fetch').mockImplementation(async (_, { signal } = {}) => {
    await new Promise((done) => setTimeout(done, 50))
    signal?.throwIfAborted()
    return new Response('{"statusCode":100}')
  })
  request.mockClear()
  const film = new File([new Uint8Array(11_000_000)], '验收.mp4')
  // The answer takes 50 ms, so a limit of 10 alone would abort it. The size adds 11,000,000 / 50 =
  // 220,000 ms.
  expect(await upload('https://service/upload', { token: 't' }, [film], 10)).toEqual({
    status: 200,
    body: { statusCode: 100 },
  })
  expect(request).not.toHaveBeenCalled()
  const form = asked.mock.lastCall?.[1]?.body as FormData
  expect(form.get('file')).toMatchObject({ name: '验收.mp4', size: 11_000_000 })
})
