// A text that was cut in the middle of an emoji ends with half of one. `encodeURIComponent` throws at it, which would stop
// the page that is opened with that text and the form that sends it. Imported before everything else.
const encode = globalThis.encodeURIComponent

globalThis.encodeURIComponent = (text) => encode(String(text).replace(/\p{Surrogate}/gu, '\uFFFD'))
