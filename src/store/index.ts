/*
 * Gives the app one object through which it reaches its Pinia stores. A module's store is fetched
 * with the shared `pinia` when its getter is read, so defining this object creates none of them,
 * and it works outside components. The plain values are read through `this` from those modules and
 * have no setters: changes go through the module.
 */
import { pinia } from '@/service/session'
import { useAccount } from './modules/account'
import { useAiEmployee } from './modules/aiEmployee'
import { useBusinessUpdate } from './modules/businessUpdate'
import { useConfig } from './modules/config'
import { useEquipmentInspection } from './modules/equipmentInspection'
import { useErrorLog } from './modules/errorLog'
import { useWork } from './modules/work'

export { pinia }

/** What the whole app shares: the modules, and the values that nearly every page reads. In templates it is `$store`. */
export const store = {
  get account() {
    return useAccount(pinia)
  },
  get aiEmployee() {
    return useAiEmployee(pinia)
  },
  get businessUpdate() {
    return useBusinessUpdate(pinia)
  },
  get config() {
    return useConfig(pinia)
  },
  get equipmentInspection() {
    return useEquipmentInspection(pinia)
  },
  get errorLog() {
    return useErrorLog(pinia)
  },
  get work() {
    return useWork(pinia)
  },
  // The getters from here on read the module afresh, so `store.token` follows a renewal, while a
  // destructured `token` keeps the value of that moment.
  get appId() {
    return this.config.appId
  },
  get version() {
    return this.config.version
  },
  get token() {
    return this.config.token
  },
  get deviceId() {
    return this.config.deviceId
  },
  get userKey() {
    return this.config.userKey
  },
  get baseUrl() {
    return this.config.baseUrl
  },
  get baseUrlConsole() {
    return this.config.baseUrlConsole
  },
  get baseUrlIM() {
    return this.config.baseUrlIM
  },
  get appDomain() {
    return this.config.appDomain
  },
  get appConfig() {
    return this.config.appConfig
  },
  get userInfo() {
    return this.account.userInfo
  },
  get userConfig() {
    return this.account.userConfig
  },
  get confirmWork() {
    return this.work.confirmWork
  },
}
