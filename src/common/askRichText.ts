import { ask } from '@/platform/pages/page'

/** The fields that the editor is opened for. Each name begins with the page that has the field. */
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
  /** The present text, as HTML. */
  taskContent?: string | null
  /** The user's own version of the text, if it couldn't be saved. */
  written?: string
  /** The AI may write a text for this title and these check items. */
  taskTitle?: string
  taskCheckItems?: string[]
  /** 1: the text belongs to a task, 4: to a project. */
  bizType: 1 | 4
}

/** Lets the user write formatted text. Resolves to its HTML, or to undefined if he leaves without saving. */
export const askRichText = (emitName: RichTextField, given: RichTextGiven) =>
  ask<string>('/pagesTeam/common/richEditor/editor', { emitName }, given)

/** Lets the user edit a text, and saves it. If it can't be saved, the editor opens again with the user's version. */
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
