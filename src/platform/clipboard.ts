/** False: the phone refused. */
export async function copyText(text: string): Promise<boolean> {
  const { Clipboard } = await import('@capacitor/clipboard')
  return Clipboard.write({ string: text })
    .then(() => true)
    .catch(() => false)
}
