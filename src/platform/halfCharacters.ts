// A text that was cut in the middle of an emoji ends with half a character. `encodeURIComponent` throws at that, so
// that no page could be opened with the text, and no form could send it. Imported before everything else.
const encode = globalThis.encodeURIComponent

globalThis.encodeURIComponent = (text) => encode(String(text).replace(/\p{Surrogate}/gu, '\uFFFD'))
