/*
 * Connects a reward to the detail logic that tasks use. `read` renames the record's fields to
 * those the shared parts expect, drops custom field groups meant for claimants, and formats file
 * sizes, so that 1.5 becomes 1.50MB. `useReward` loads through it and hands over the requests for
 * editing, records and attachments.
 */
import { GroupOf } from '@/api/customField'
import type { Label } from '@/api/label'
import { RecordsOf } from '@/api/operationRecord'
import * as rewardApi from '@/api/rewardTask'
import { getOperateList } from '@/api/task'
import { BusinessType } from '@/common/businessUpdate'
import { GONE } from '@/common/detail'
import { readJsonList } from '@/common/json'
import { useTaskDetail } from '@/components/task/taskDetail'
import { emit } from '@/platform/events'

/** As the pages of all tasks call its parts. */
const read = ({
  contents,
  items,
  cUsers,
  checker,
  labelId,
  attaList,
  customItemList,
  ...reward
}: rewardApi.RewardTaskRecord) => ({
  ...reward,
  content: contents,
  checkItems: items,
  ccUsers: cUsers,
  setChecker: checker,
  customItemList: customItemList?.filter(({ type }) => type === GroupOf.record), // the others are for whoever has claimed it
  userLabels: readJsonList<Label>(labelId),
  attachments: attaList?.map((file) => ({
    ...file,
    fileSizeStr: file.fileSize ? `${Number(file.fileSize).toFixed(2)}MB` : '',
  })),
})
/**
 * Derived from `read`, so a field renamed or dropped there changes this type and the rows built on
 * it.
 */
export type Reward = ReturnType<typeof read>

/**
 * A missing `canEdit` counts as no permission.
 */
export const mayEdit = ({ canEdit }: Reward) => canEdit === true

/** A reward on its own page. */
export const useReward = (id: string) =>
  useTaskDetail<Reward>({
    id,
    // Status and message pass through untouched. An answer without data skips `read`, which would
    // throw when taking undefined apart.
    async load(loadingText) {
      const answer = await rewardApi.getRewardTaskDetail({ id }, loadingText)
      return { ...answer, data: answer.data && read(answer.data) }
    },
    post: ({ type, content, extra }) => rewardApi.rewardTaskSingleEdit({ id, type, content, extra }),
    closesOn: [GONE],
    updates: { businessType: BusinessType.task, module: 'rewardTask', businessId: id },
    // Lists of rewards aren't touched from here; whoever listens for this event can refresh.
    onChange: () => emit('rewardTaskRefresh'),
    can: mayEdit,
    content: 'rewardtask_detail_content',
    checkItems: 3,
    customFields: 46,
    records: () => getOperateList({ id, type: RecordsOf.reward }),
    attach: ({ url }) => rewardApi.addAttachment({ id, url }),
    unsaved: '网络错误',
    undetached: '删除失败，请重试',
  })
