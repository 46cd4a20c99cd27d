import { ask } from '@/platform/pages/page'

/** The fields that can be written, by the pages that they stand on. */
export type RichTextField =
  | 'task_add_content'
  | 'task_detail_content'
  | 'autotask_detail_content'
  | 'rewardtask_detail_content'
  | 'project_create_content'
  | 'project_detail_content'
  | 'project_task_content'
  | 'note_detail_content'

export interface RichTextGiven {
  /** HTML. */
  taskContent?: string | null
  /** What the user has made of it, and couldn't save. */
  written?: string
  /** What the AI may write about. */
  taskTitle?: string
  taskCheckItems?: string[]
  /** 1 the content of a task, 4 that of a project. */
  bizType: 1 | 4
  /** Of the record that the text belongs to, once there is one. */
  id?: string
}

/** Lets the user write formatted text, and promises its HTML, or nothing when it wasn't saved. */
export const askRichText = (emitName: RichTextField, { id, ...given }: RichTextGiven) =>
  ask<string>('/pagesTeam/common/richEditor/editor', { emitName, id }, given)

/** Lets the user write a text anew until it is saved, or given up. A refused one is there to be mended. */
export async function editRichText(
  field: RichTextField,
  given: RichTextGiven,
  save: (html: string) => Promise<boolean>,
) {
  for (let written: string | undefined; ; ) {
    const html = await askRichText(field, { ...given, written })
    if (html === undefined || (await save(html))) return
    written = html
  }
}
