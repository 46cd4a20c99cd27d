// Builds the app and puts it into fresh projects for Android and iOS:
//   npm run phone                              with the service that the deployment's settings name
//   npm run phone -- http://192.168.1.5:5173   with the demo service that "npm start" runs on this machine
import { execFileSync } from 'node:child_process'
import { copyFileSync, existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { build, loadEnv } from 'vite'
import app from '../package.json' with { type: 'json' }
import { openBrowser } from './browser.mjs'
import {
  BRAND,
  COLOURS,
  edit,
  editAppDelegate,
  editInfo,
  editManifest,
  editProject,
  editStyles,
  NOTIFICATION_ICON,
  PRIVACY,
  raiseIos,
  SPLASH,
} from './phoneFiles.mjs'

const PLACES = {
  APP_BASE_URL: '/api',
  APP_BASE_URL_CONSOLE: '/console',
  APP_BASE_URL_IM: '/hub',
  APP_RESOURCE_URL: '/res',
}

const demo = process.argv[2]?.replace(/\/$/, '')
if (demo) {
  process.env.PHONE_DEMO = demo
  for (const [name, path] of Object.entries(PLACES)) process.env[name] = demo + path
}
const settings = loadEnv('production', process.cwd(), 'APP_')
const missing = Object.keys(PLACES).filter((name) => !URL.canParse(settings[name] ?? ''))
if (!demo) missing.push(...['APP_ID', 'APP_DOMAIN'].filter((name) => !settings[name]))
if (missing.length) {
  console.error(
    `A phone needs to know its service: set ${missing.join(', ')} as .env.template says, or name the address of this machine's demo, as in "npm run phone -- http://192.168.1.5:5173".`,
  )
  process.exit(1)
}

await build({ mode: demo ? 'demo' : 'production', logLevel: 'warn', build: { outDir: 'dist' } })

const change = (/** @type {string} */ file, /** @type {(text: string) => string} */ how) =>
  writeFileSync(file, how(readFileSync(file, 'utf8')))

for (const platform of ['android', 'ios']) {
  rmSync(platform, { recursive: true, force: true })
  execFileSync('npx', ['cap', 'add', platform], { stdio: 'inherit' })
}
if (existsSync('google-services.json')) copyFileSync('google-services.json', 'android/app/google-services.json')

const code = String(app.version.split('.').reduce((sum, part) => sum * 100 + Number(part), 0))
change('android/app/build.gradle', (text) =>
  edit(edit(text, 'versionCode 1', `versionCode ${code}`), 'versionName "1.0"', `versionName "${app.version}"`),
)
// Before Android 8 the shell sends empty files, and hardly a phone has an engine that is new enough.
change('android/variables.gradle', (text) => edit(text, 'minSdkVersion = 23', 'minSdkVersion = 26'))
change('ios/App/App.xcodeproj/project.pbxproj', (text) =>
  raiseIos(editProject(text))
    .replaceAll('MARKETING_VERSION = 1.0;', `MARKETING_VERSION = ${app.version};`)
    .replaceAll('CURRENT_PROJECT_VERSION = 1;', `CURRENT_PROJECT_VERSION = ${code};`),
)
const res = 'android/app/src/main/res'
change('android/app/src/main/AndroidManifest.xml', editManifest)
change(`${res}/values/styles.xml`, editStyles)
writeFileSync(`${res}/drawable/ic_notification.xml`, NOTIFICATION_ICON)
writeFileSync(`${res}/values/colors.xml`, COLOURS)
change('ios/App/Podfile', raiseIos)
change('ios/App/App/Info.plist', (text) => editInfo(text, !!demo))
change('ios/App/App/AppDelegate.swift', editAppDelegate)
writeFileSync('ios/App/App/PrivacyInfo.xcprivacy', PRIVACY)
await drawPictures()

async function drawPictures() {
  const assets = 'ios/App/App/Assets.xcassets'
  const icon = `data:image/svg+xml;base64,${readFileSync('public/favicon.svg', 'base64')}`
  const browser = await openBrowser()
  const page = await browser.newPage()

  async function draw(/** @type {string} */ file, /** @type {number} */ size, part = 1, background = BRAND) {
    await page.setViewportSize({ width: size, height: size })
    await page.setContent(
      `<body style="margin: 0; display: grid; place-items: center; height: 100vh; background: ${background}"><img src="${icon}" width="${size * part}">`,
    )
    await page.screenshot({ path: file, omitBackground: true })
  }

  for (const [folder, scale] of Object.entries({ mdpi: 1, hdpi: 1.5, xhdpi: 2, xxhdpi: 3, xxxhdpi: 4 })) {
    await draw(`${res}/mipmap-${folder}/ic_launcher.png`, 48 * scale, 1, 'transparent')
    await draw(`${res}/mipmap-${folder}/ic_launcher_round.png`, 48 * scale, 1, 'transparent')
    await draw(`${res}/mipmap-${folder}/ic_launcher_foreground.png`, 108 * scale, 2 / 3) // phones cut off a third
  }
  await draw(`${assets}/AppIcon.appiconset/AppIcon-512@2x.png`, 1024)
  for (const name of ['', '-1', '-2'])
    await draw(`${assets}/Splash.imageset/splash-2732x2732${name}.png`, 2732, 0.1, SPLASH)
  await browser.close()
}
