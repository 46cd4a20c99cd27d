// A phone around the app: the shell's own bridge, with a pretended other side. It lacks what isn't listed here.
import { readFileSync } from 'node:fs'

/**
 * Read as text when this module loads, from a path relative to the working directory: started
 * elsewhere, the import itself throws.
 */
export const bridge = readFileSync('node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js', 'utf8')

export interface Phone {
  /** What the app asked of the phone, by plugin and method. */
  asked: Record<string, unknown[]>
  /** Tells the app something, or keeps it until the app listens. */
  tell: (event: string, data: object) => void
}

/** Runs before the bridge, in a browser too: it may use nothing from outside. An Android, unless an iPhone is wanted. */
export function makePhone(isIphone = false): Phone {
  type Call = { callbackId: string; pluginId: string; methodName: string; options: Record<string, string> }
  type Told = { Capacitor: { fromNative: (result: object) => void } }
  const listeners = new Map<string, Call>()
  // Holds one value per event: a second `tell` before the app listens replaces the first.
  const waiting = new Map<string, object>()
  const phone: Phone = {
    asked: {},
    tell(event, data) {
      const listener = listeners.get(event)
      // Saved, so that the bridge keeps the listener's callback for later events.
      if (listener) answer(listener, data, true)
      else waiting.set(event, data)
    },
  }
  // 'capacitor-storage_app_token' becomes 'app_token', so tests can read the entry from
  // localStorage by its plain name.
  const plain = (key = '') => key.replace('capacitor-storage_', '')
  // Empty stands for no access: `savePhoto` throws until the settings have been opened.
  let album = ''
  const methods: Record<string, (options: Record<string, string>) => unknown> = {
    'App.getInfo': () => ({ version: '3.2.1' }),
    'Device.getInfo': () => ({ operatingSystem: 'android', osVersion: '15', model: 'P1', manufacturer: 'Phone' }),
    'SecureStorage.internalGetItem': ({ prefixedKey }) => ({ data: localStorage.getItem(plain(prefixedKey)) }),
    'SecureStorage.internalSetItem': ({ prefixedKey, data }) => localStorage.setItem(plain(prefixedKey), data!),
    'SecureStorage.internalRemoveItem': ({ prefixedKey }) => localStorage.removeItem(plain(prefixedKey)),
    'Browser.open': () => {},
    'NativeSettings.open': () => {
      album = '/pictures' // what has been refused is allowed there
    },
    'Media.createAlbum': () => {},
    'Media.getAlbumsPath': () => ({ path: album }),
    'Media.savePhoto': () => {
      if (!album) throw { message: 'refused', code: 'accessDenied' }
    },
    'CapacitorHttp.request': async ({ url, method, headers, data, dataType, disableRedirects }) => {
      // A file comes as base64. `atob` makes one character of each byte, whose code goes into the
      // array: 'AQI=' gives the bytes 1 and 2.
      const body = dataType === 'file' ? Uint8Array.from(atob(data!), (sign) => sign.charCodeAt(0)) : data
      const redirect = disableRedirects ? 'manual' : 'follow'
      const given = await fetch(url!, { method, headers: headers as unknown as HeadersInit, body, redirect })
      // With 'manual', fetch hides a redirect behind status 0, so it is told as 302; its body is
      // empty.
      return { status: given.type === 'opaqueredirect' ? 302 : given.status, data: await given.text() }
    },
    'PushNotifications.register': () => phone.tell('registration', { value: 'push-id' }),
    'LocalNotifications.requestPermissions': () => ({ display: 'granted' }),
    'LocalNotifications.schedule': () => ({ notifications: [] }),
    'Badge.set': () => {},
    'Filesystem.getUri': ({ path }) => ({ uri: `file:///data/${path}` }),
    'Filesystem.mkdir': () => {},
    'Filesystem.writeFile': ({ path }) => ({ uri: `file:///cache/${path}` }),
    'FileTransfer.downloadFile': () => {},
    'FileViewer.openDocumentFromLocalPath': () => {},
    'Keyboard.hide': () => {},
    'Keyboard.setAccessoryBarVisible': () => {},
    'Vendors.share': () => {},
    'ScreenOrientation.lock': () => {},
    'ScreenOrientation.unlock': () => {},
    'SystemBars.hide': () => {},
    'SystemBars.show': () => {},
  }

  // Looks up `Capacitor` at each call, because the bridge adds `fromNative` only after this
  // function has run.
  const answer = ({ callbackId, pluginId, methodName }: Call, data: unknown, save = false, error?: unknown) =>
    (globalThis as unknown as Told).Capacitor.fromNative({
      callbackId,
      pluginId,
      methodName,
      success: !error,
      error,
      data,
      save,
    })

  async function postMessage(text: string) {
    const call: Call = JSON.parse(text)
    const name = `${call.pluginId}.${call.methodName}`
    const { eventName = '' } = call.options
    if (call.methodName === 'addListener') {
      listeners.set(eventName, call)
      // Taken out before it is delivered, so a later listener for the same event doesn't get it
      // again. Without a kept event, the listener hears nothing yet.
      const kept = waiting.get(eventName)
      waiting.delete(eventName)
      if (kept) answer(call, kept, true)
      return
    }
    // Noted before the method runs, so refused calls count too. Listeners have returned above and
    // never show up here.
    phone.asked[name] = [...(phone.asked[name] ?? []), call.options]
    try {
      // Methods that return nothing, and those not listed, succeed with an empty object.
      answer(call, (await methods[name]?.(call.options)) ?? {})
    } catch (error) {
      // What a method throws reaches the app as its rejection, such as the code 'accessDenied' of
      // a refused photo.
      answer(call, undefined, false, error)
    }
  }

  const plugins = [...new Set(Object.keys(methods).map((name) => name.split('.')[0]!))]
  // The app learns from these headers what the phone can do. 'promise' makes a call return its
  // result; the listener methods go without it, as they take a callback.
  const PluginHeaders = plugins.map((name) => ({
    name,
    methods: [
      { name: 'addListener' },
      { name: 'removeListener' },
      ...Object.keys(methods)
        .filter((method) => method.startsWith(`${name}.`))
        .map((method) => ({ name: method.split('.')[1], rtype: 'promise' })),
    ],
  }))
  // An iPhone's handler is given an object, Android's a text: turned into text here, both share
  // one `postMessage`.
  const bridge = { postMessage: (call: object) => postMessage(JSON.stringify(call)) }
  // The bridge tells the platform by which of these globals it finds, so just one may exist.
  const shell = isIphone ? { webkit: { messageHandlers: { bridge } } } : { androidBridge: { postMessage } }
  Object.assign(globalThis, { phone, ...shell, Capacitor: { Plugins: {}, PluginHeaders } })
  return phone
}
