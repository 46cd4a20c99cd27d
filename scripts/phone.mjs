// Builds the app and puts it into fresh projects for Android and iOS:
//   npm run phone                              with the service that the deployment's settings name
//   npm run phone -- http://192.168.1.5:5173   with the demo service that "npm start" runs on this machine
import { spawnSync } from 'node:child_process'
import { copyFileSync, cpSync, existsSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { build, loadEnv } from 'vite'
import app from '../package.json' with { type: 'json' }
import {
  COLOURS,
  editAppDelegate,
  editGradle,
  editInfo,
  editManifest,
  editProject,
  editStyles,
  isOrigin,
  NOTIFICATION_ICON,
  PRIVACY,
  raiseIos,
} from './phoneFiles.mjs'

const PLACES = {
  APP_BASE_URL: '/api',
  APP_BASE_URL_CONSOLE: '/console',
  APP_BASE_URL_IM: '/hub',
  APP_RESOURCE_URL: '/res',
}

function stop(/** @type {string} */ why) {
  console.error(why)
  process.exit(1)
}

const demo = process.argv[2]?.replace(/\/$/, '')
if (demo) {
  if (!isOrigin(demo)) stop(`${demo} is no address that a phone could ask. Write it as in http://192.168.1.5:5173`)
  process.env.PHONE_DEMO = demo
  for (const [name, path] of Object.entries(PLACES)) process.env[name] = demo + path
}
const settings = loadEnv('production', process.cwd(), 'APP_')
const missing = Object.keys(PLACES).filter((name) => !URL.canParse(settings[name] ?? ''))
if (!demo) missing.push(...['APP_ID', 'APP_DOMAIN'].filter((name) => !settings[name]))
if (missing.length)
  stop(
    `A phone needs to know its service: set ${missing.join(', ')} as .env.template says, or name the address of this machine's demo, as in "npm run phone -- http://192.168.1.5:5173".`,
  )
const open = Object.keys(PLACES).filter((name) => !demo && !/^(https|wss):/.test(settings[name] ?? ''))
if (open.length) stop(`The app asks its service by HTTPS only: change ${open.join(', ')}.`)
if (Number.parseInt(process.versions.node, 10) < 24)
  stop(`The phones' projects need Node 24 or later; this is ${process.version}. Everything else runs with both.`)

await build({ mode: demo ? 'demo' : 'production', logLevel: 'warn', build: { outDir: 'dist' } })

const change = (/** @type {string} */ file, /** @type {(text: string) => string} */ how) =>
  writeFileSync(file, how(readFileSync(file, 'utf8')))

const code = String(app.version.split('.').reduce((sum, part) => sum * 100 + Number(part), 0))

function finishAndroid() {
  if (existsSync('google-services.json')) copyFileSync('google-services.json', 'android/app/google-services.json')
  change('android/app/build.gradle', (text) => editGradle(text, code, app.version))
  const main = 'android/app/src/main'
  change(`${main}/AndroidManifest.xml`, editManifest)
  change(`${main}/res/values/styles.xml`, editStyles)
  writeFileSync(`${main}/res/drawable/ic_notification.xml`, NOTIFICATION_ICON)
  writeFileSync(`${main}/res/values/colors.xml`, COLOURS)
}

function finishIos() {
  change('ios/App/App.xcodeproj/project.pbxproj', (text) =>
    raiseIos(editProject(text))
      .replaceAll('MARKETING_VERSION = 1.0;', `MARKETING_VERSION = ${app.version};`)
      .replaceAll('CURRENT_PROJECT_VERSION = 1;', `CURRENT_PROJECT_VERSION = ${code};`),
  )
  change('ios/App/App/Info.plist', (text) => editInfo(text, !!demo))
  change('ios/App/App/AppDelegate.swift', editAppDelegate)
  writeFileSync('ios/App/App/PrivacyInfo.xcprivacy', PRIVACY)
}

/** @type {string[]} */
const failures = []
for (const [platform, finish] of Object.entries({ android: finishAndroid, ios: finishIos })) {
  rmSync(platform, { recursive: true, force: true })
  try {
    const words = ['node_modules/@capacitor/cli/bin/capacitor', 'add', platform]
    if (spawnSync(process.execPath, words, { stdio: 'inherit' }).status !== 0)
      throw new Error('the line with [error] above says what is missing')
    finish()
    cpSync(`icons/phone/${platform}`, platform, { recursive: true })
  } catch (error) {
    rmSync(platform, { recursive: true, force: true }) // half a project would build into an app that lacks something
    failures.push(`There is no ${platform}/: ${error instanceof Error ? error.message : error}`)
  }
}
if (failures.length) stop(failures.join('\n'))
