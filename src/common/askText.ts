import { ask } from '@/platform/pages/page'

/** Lets the user edit a long text on a page of its own. Resolves to the edited text. */
export const askText = (contents: string) => ask<string>('/pagesA/textAreaEdit/textAreaEdit', {}, { contents })
