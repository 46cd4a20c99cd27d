/** Resolves to the content as Base64, which the phone's plugins take. */
export const toBase64 = (blob: Blob) =>
  new Promise<string>((done, fail) => {
    const reader = new FileReader()
    reader.onload = () => done(String(reader.result).replace(/^[^,]*,/, ''))
    reader.onerror = () => fail(reader.error)
    reader.readAsDataURL(blob)
  })

// Only these types open in a tab. Scripts in a web page or an SVG could do there all that the app can.
const SHOWN = /^(application\/pdf|text\/plain|audio\/|video\/)/

/** Hands a file to the browser, which shows it in a tab of its own or saves it among its downloads. */
export function handToBrowser(blob: Blob, name: string) {
  const link = document.createElement('a')
  const text = blob.type === 'text/plain' // browsers read it as Latin unless its type names UTF-8
  link.href = URL.createObjectURL(text ? new Blob([blob], { type: 'text/plain;charset=utf-8' }) : blob)
  if (SHOWN.test(blob.type)) link.target = '_blank'
  else link.download = name
  link.click()
  setTimeout(() => URL.revokeObjectURL(link.href), 60000)
}
