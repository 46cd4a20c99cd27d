import createPurifier from 'dompurify'

const LINK = /^(https?|mailto|tel):/i
// The allowed styles. None of them moves an element or paints outside of it, as position or box-shadow would.
const STYLES =
  /^(align|background|border|box-sizing|break|caption|clear|color|column|direction|display|flex|float|font|gap|grid|height|hyphens|justify|letter|line|list|margin|max|min|object|opacity|order|overflow|padding|place|row|table|text(?!-shadow)|vertical|white|width|word)/
const FOREIGN = /var\(|url\((?!["']?(https?:|data:image\/))/i

function staysInside(name: string, value: string) {
  if (name.startsWith('margin') && /[-(]/.test(value)) return false // it would pull the element over its neighbours
  return STYLES.test(name) && value !== '' && !FOREIGN.test(value)
}

const purifier = createPurifier() // not the shared one, as its hooks would apply everywhere

purifier.addHook('uponSanitizeAttribute', (element, attribute) => {
  const { attrName, attrValue } = attribute
  if (attrName === 'href') attribute.keepAttr = LINK.test(attrValue)
  // The kit's own classes could cover the page.
  if (attrName === 'class') attribute.attrValue = attrValue.replace(/(^|\s)van-\S*/g, '')
  if (attrName === 'style') {
    const { style } = element as HTMLElement
    for (const name of [...style]) if (!staysInside(name, style.getPropertyValue(name))) style.removeProperty(name)
    attribute.attrValue = style.cssText
  }
})

purifier.addHook('afterSanitizeAttributes', (element) => {
  if (element.matches('video, audio')) {
    element.removeAttribute('autoplay')
    element.setAttribute('preload', 'none')
    element.setAttribute('controls', '')
  }
  if (element.tagName !== 'INPUT') return
  if (element.getAttribute('type')?.toLowerCase() === 'checkbox') element.setAttribute('disabled', '')
  else element.remove()
})

/** Makes HTML safe to show: it can't run scripts, contain forms or cover the rest of the page. */
export const sanitizeHtml = (html?: string | null) =>
  purifier.sanitize(html ?? '', {
    USE_PROFILES: { html: true },
    FORBID_ATTR: ['role'], // the text can't pass for a dialog or an alert
    FORBID_TAGS: ['style', 'dialog', 'form', 'button', 'select', 'textarea'],
  })
