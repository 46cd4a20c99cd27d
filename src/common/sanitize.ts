import createPurifier from 'dompurify'

const LINK = /^(https?|mailto|tel):/i
// Nothing that moves an element or paints outside of it, such as position, transform or box-shadow.
const STYLES =
  /^(align|background|border|box-sizing|break|caption|clear|color|column|direction|display|flex|float|font|gap|grid|height|hyphens|justify|letter|line|list|margin|max|min|object|opacity|order|overflow|padding|place|row|table|text(?!-shadow)|vertical|white|width|word)/
const FOREIGN = /var\(|url\((?!["']?(https?:|data:image\/))/i

function staysInside(name: string, value: string) {
  if (name.startsWith('margin') && /[-(]/.test(value)) return false // pulled over its neighbours
  return STYLES.test(name) && value !== '' && !FOREIGN.test(value)
}

const purifier = createPurifier() // its own, as hooks hold for everyone who shares one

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

/** HTML from people and from the service, fit to be shown: it runs nothing, asks for nothing and stays in its box. */
export const sanitizeHtml = (html?: string | null) =>
  purifier.sanitize(html ?? '', {
    USE_PROFILES: { html: true },
    FORBID_ATTR: ['role'], // nor does it call itself a dialog, or an alert
    FORBID_TAGS: ['style', 'dialog', 'form', 'button', 'select', 'textarea'],
  })
