import { reactive, ref, shallowRef } from 'vue'
import * as applyApi from '@/api/scoreApply'
import * as standardApi from '@/api/standard'
import { formTable } from '@/common/form'
import { useFormPage } from '@/common/formPage'
import { cover } from '@/platform/dialogs'
import { emit } from '@/platform/events'
import { usePage } from '@/platform/pages/page'
import { answerOf, type Envelope } from '@/service/request'
import { store } from '@/store'
import { type Draft, join, newDraft, pickOf, prepare } from './draft'
import '../events'

type Preset = Partial<standardApi.StandardPreset>

/** A new application: what it begins with, who it is about, and how it is sent. The forms differ in what they send. */
export function useApplication(body: (draft: Draft) => Parameters<typeof applyApi.add>[0], filed = () => {}) {
  const { query, given, answer } = usePage()
  const { id = '', qrCodeId = '' } = query
  const draft = reactive(newDraft())
  draft.standards = prepare((given ?? []) as standardApi.ContributionStandard[])

  async function getPreset(): Promise<Envelope<Preset | null>> {
    if (qrCodeId) return standardApi.getStandardQrCodeDetail({ id: qrCodeId })
    const { data, ...answer } = await standardApi.getStandardItemDetail({ id })
    return { ...answer, data: { standardItemList: data ? [data] : [] } }
  }
  /** The form can be filled in also without what it was opened with: then it learns why that is missing. */
  async function start() {
    const answer = await answerOf(getPreset())
    const why = answer.statusCode === 100 ? '' : answer.msg || '加载失败'
    return { ...answer, statusCode: 100, data: { preset: answer.data ?? {}, why } }
  }
  const missing = ref('')
  function take({ preset, why }: { preset: Preset; why: string }) {
    const { standardItemList = [], objectUserList = [], notifyUserList = [], isAnonymous } = preset
    missing.value = why
    draft.standards = prepare(join(draft.standards, standardItemList), draft.standards)
    draft.users = join(draft.users, objectUserList.map(pickOf))
    draft.notified = join(draft.notified, notifyUserList.map(pickOf))
    draft.isAnonymous ||= !!isAnonymous
  }
  const form = useFormPage(draft, {
    start: id || qrCodeId ? start : undefined,
    take,
    offline: '网络错误',
  })
  /** What was typed meanwhile still isn't stored. */
  const retry = async () => (form.isTyped() ? take((await cover(start())).data) : form.load())

  /** What the user may ask for: undefined until the service has said so, null where it couldn't be asked. */
  const limits = shallowRef<applyApi.ApplicationInit | null>()
  async function loadLimits() {
    const { statusCode, data } = await answerOf(applyApi.getInit())
    limits.value = statusCode === 100 ? data : null
  }
  loadLimits()

  const { leadOfDepartment, isManager, isAllPermission } = store.userInfo ?? {}
  const mayNotify = leadOfDepartment || isManager || isAllPermission
  const people = formTable(draft, () => [
    {
      kind: 'people',
      key: 'users',
      label: '奖扣对象',
      hint: '选择奖扣对象',
      multiple: true,
      required: '奖扣对象不能为空',
    },
  ])
  const told = formTable(draft, () => [
    { kind: 'people', key: 'notified', label: '通报', hint: '选择通报的人', multiple: true, when: mayNotify },
    {
      kind: 'switch',
      key: 'isAnonymous',
      label: '匿名申请(开启后其他用户无法查看申请人)',
      when: mayNotify && limits.value?.enableAnonymous,
    },
  ])

  const send = () =>
    form.send(
      () => applyApi.add(body(draft)),
      () => {
        filed()
        emit('scoreApplyAfter')
        answer(true)
      },
    )
  return { draft, form, missing, retry, limits, loadLimits, people, told, mayNotify, send }
}
