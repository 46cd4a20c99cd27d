// All kinds of orders. To add one: a row like these, and in its folder a file of a few lines for each of its pages.
import { alarmSystem } from './alarmSystem'
import { appliance } from './appliance'
import { axialFan } from './axialFan'
import { detector } from './detector'
import { flameout } from './flameout'
import type { OrderKind } from './kind'
import { safeOrder } from './safeOrder'

export const KINDS: OrderKind[] = [alarmSystem, detector, flameout, appliance, safeOrder, axialFan]
