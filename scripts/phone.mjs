// Builds the app and puts it into its projects for Android and iOS, which are made where there are none:
//   npm run phone                              with the service that the deployment's settings name
//   npm run phone -- http://192.168.1.5:5173   with the demo service that "npm start" runs on this machine
//   npm run phone -- --fresh                   makes both projects anew, without what was set by hand in them
import { spawnSync } from 'node:child_process'
import {
  copyFileSync,
  cpSync,
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  rmdirSync,
  rmSync,
  writeFileSync,
} from 'node:fs'
import { dirname } from 'node:path'
import { build, loadEnv } from 'vite'
import app from '../package.json' with { type: 'json' }
import {
  allowHttp,
  COLOURS,
  editAppDelegate,
  editGradle,
  editInfo,
  editManifest,
  editProject,
  editStyles,
  hideKeys,
  isDemo,
  NOTIFICATION_ICON,
  PRIVACY,
  raiseIos,
  releaseOf,
  setGradleVersion,
  setXcodeVersion,
} from './phoneFiles.mjs'

function stop(/** @type {string} */ why) {
  console.error(why)
  process.exit(1)
}

const ADDRESSES = ['APP_BASE_URL', 'APP_BASE_URL_CONSOLE', 'APP_BASE_URL_IM', 'APP_RESOURCE_URL']
/** An installed app has no server beneath it, whose address could go without saying. */
function checkSettings() {
  const settings = loadEnv('production', process.cwd(), 'APP_')
  const missing = [
    ...ADDRESSES.filter((name) => !URL.canParse(settings[name] ?? '')),
    ...['APP_ID', 'APP_DOMAIN'].filter((name) => !settings[name]),
  ]
  if (missing.length)
    stop(
      `A phone needs to know its service: set ${missing.join(', ')} as .env.template says, or name the address of this machine's demo, as in "npm run phone -- http://192.168.1.5:5173".`,
    )
  const open = ADDRESSES.filter((name) => !/^(https|wss):/.test(settings[name] ?? ''))
  if (open.length) stop(`The app asks its service by HTTPS only: change ${open.join(', ')}.`)
}

const isFresh = process.argv.includes('--fresh')
const demo = process.argv
  .slice(2)
  .find((word) => word !== '--fresh')
  ?.replace(/\/$/, '')
if (demo && !isDemo(demo))
  stop(`The demo answers to this machine's IP address or localhost, not to ${demo}: as in http://192.168.1.5:5173`)
if (demo) process.env.PHONE_DEMO = demo
else checkSettings()
if (Number.parseInt(process.versions.node, 10) < 24)
  stop(`The phones' projects need Node 24 or later; this is ${process.version}. Everything else runs with both.`)

await build({ mode: demo ? 'demo' : 'production', logLevel: 'warn', build: { outDir: 'dist' } })

const change = (/** @type {string} */ file, /** @type {(text: string) => string} */ how) =>
  writeFileSync(file, how(readFileSync(file, 'utf8')))

const release = releaseOf(app.version)
const bringVersion = (/** @type {string} */ file, /** @type {typeof setGradleVersion} */ set) =>
  change(file, (text) => {
    const now = set(text, release)
    if (!now.includes(release.version))
      console.warn(`${file} has a version of its own; this one is ${release.version}.`)
    return now
  })

/** @typedef {{ web: string, finish: () => void, renew: () => void }} Project */
/** @type {Record<string, Project>} */
const PROJECTS = {
  android: {
    web: 'android/app/src/main/assets/public',
    finish() {
      const main = 'android/app/src/main'
      change('android/app/build.gradle', editGradle)
      change('android/.gitignore', hideKeys)
      change(`${main}/AndroidManifest.xml`, editManifest)
      change(`${main}/res/values/styles.xml`, editStyles)
      writeFileSync(`${main}/res/drawable/ic_notification.xml`, NOTIFICATION_ICON)
      writeFileSync(`${main}/res/values/colors.xml`, COLOURS)
    },
    renew() {
      if (existsSync('google-services.json')) copyFileSync('google-services.json', 'android/app/google-services.json')
      bringVersion('android/app/build.gradle', setGradleVersion)
    },
  },
  ios: {
    web: 'ios/App/App/public',
    finish() {
      change('ios/App/App.xcodeproj/project.pbxproj', (text) => raiseIos(editProject(text)))
      change('ios/App/App/Info.plist', editInfo)
      change('ios/App/App/AppDelegate.swift', editAppDelegate)
      writeFileSync('ios/App/App/PrivacyInfo.xcprivacy', PRIVACY)
    },
    renew() {
      change('ios/App/App/Info.plist', (text) => allowHttp(text, !!demo))
      bringVersion('ios/App/App.xcodeproj/project.pbxproj', setXcodeVersion)
    },
  },
}

/** Brings the new build and the plugins into a project, or makes one with them. */
function capacitor(/** @type {'add' | 'sync'} */ how, /** @type {string} */ platform, /** @type {string} */ web) {
  const words = ['node_modules/@capacitor/cli/bin/capacitor', how, platform]
  const { status } = spawnSync(process.execPath, words, { stdio: 'inherit' })
  const page = `${web}/index.html` // what it couldn't copy, it only tells
  if (status !== 0 || !existsSync(page) || !readFileSync(page).equals(readFileSync('dist/index.html')))
    throw new Error('the line with [error] above says what is missing')
}

/** While a project is made, what stood there lies here, or an empty folder. */
const formerOf = (/** @type {string} */ platform) => `.cache/phone/${platform}`

/** Half a project would build into an app that lacks something: then the one that stood there comes back. */
function giveBack(/** @type {string} */ platform) {
  rmSync(platform, { recursive: true, force: true })
  renameSync(formerOf(platform), platform)
  if (!readdirSync(platform).length) rmdirSync(platform)
}

function make(/** @type {string} */ platform, /** @type {Project} */ { web, finish }) {
  const former = formerOf(platform)
  mkdirSync(dirname(former), { recursive: true })
  if (existsSync(platform)) renameSync(platform, former)
  else mkdirSync(former)
  try {
    capacitor('add', platform, web)
    finish()
    cpSync(`icons/phone/${platform}`, platform, { recursive: true })
  } catch (error) {
    giveBack(platform)
    throw error
  }
  if (readdirSync(former).length)
    renameSync(former, `${former}-${Date.now()}`) // a signing key may lie only there
  else rmdirSync(former)
}

/** @type {string[]} */
const failures = []
for (const [platform, project] of Object.entries(PROJECTS)) {
  try {
    if (existsSync(formerOf(platform))) giveBack(platform) // the last run was broken off
    if (isFresh || !existsSync(platform)) make(platform, project)
    else capacitor('sync', platform, project.web)
    project.renew()
  } catch (error) {
    failures.push(`${platform}/ lacks the new app: ${error instanceof Error ? error.message : error}`)
  }
}
if (failures.length) stop(failures.join('\n'))
