import { onBeforeUnmount, reactive, ref, shallowReactive, watch } from 'vue'
import type { Attachment } from '@/api/res'
import { joinForm } from '@/common/formFiles'
import { $app } from '@/common/mapp'
import { showModal } from '@/platform/dialogs'
import { onPageShow } from '@/platform/pages/page'
import { stopBack, userBack } from '@/platform/pages/stack'

/** A picture on its way to the service. */
interface Upload {
  file: File
  preview: string
  state: 'waiting' | 'sending' | 'failed'
}

/**
 * Sends chosen pictures one after the other, as several at once would all run out of time on a poor network. Pictures
 * that have failed stay in `uploads`, and can be sent again.
 */
function newUploads(onStored: (picture: Attachment) => void) {
  const uploads = shallowReactive<Upload[]>([])
  const choosing = ref(false)
  let last = Promise.resolve()

  function drop(upload: Upload) {
    URL.revokeObjectURL(upload.preview)
    uploads.splice(uploads.indexOf(upload), 1)
  }

  async function send(upload: Upload) {
    upload.state = 'sending'
    try {
      const picture = await $app.uploadPicture(upload.file)
      if (!picture) return
      onStored(picture)
      drop(upload)
    } finally {
      upload.state = 'failed'
    }
  }

  function queue(upload: Upload) {
    upload.state = 'waiting'
    last = last.catch(() => {}).then(() => send(upload))
  }

  async function add(choose: () => Promise<File[]>) {
    choosing.value = true
    try {
      for (const file of await choose()) {
        const upload = reactive<Upload>({ file, preview: URL.createObjectURL(file), state: 'waiting' })
        uploads.push(upload)
        queue(upload)
      }
    } finally {
      choosing.value = false
    }
  }

  return {
    uploads,
    choosing,
    add,
    retry: () => uploads.filter((one) => one.state === 'failed').forEach(queue),
    drop,
    /** True from the moment when the chooser opens until the last picture is stored or has failed. */
    isBusy: () => choosing.value || uploads.some((one) => one.state !== 'failed'),
  }
}

/**
 * For the component that lists the uploads, and takes what is stored. A form isn't sent without them; other pages ask
 * before the user leaves.
 */
export function useUploads(onStored: (picture: Attachment) => void) {
  const pictures = newUploads(onStored)
  const { uploads, choosing, isBusy } = pictures
  // Web views before 2023 don't report that the user has cancelled the chooser, only that the app is back.
  let back: ReturnType<typeof setTimeout> | undefined
  onPageShow(() => {
    back = setTimeout(() => {
      choosing.value = false
    }, 3000)
  })
  watch(choosing, () => clearTimeout(back)) // the chooser has closed, or a new one has opened

  const isMinded = joinForm(() => (isBusy() ? 'sending' : uploads.length ? 'failed' : undefined))
  watch(
    () => !isMinded && uploads.length > 0,
    (owes, _, onCleanup) => {
      if (!owes) return
      const release = stopBack(async () => {
        if (!(await showModal({ content: '附件还没有上传完，确定离开吗？' }))) return
        release()
        await userBack()
      })
      onCleanup(release)
    },
  )

  onBeforeUnmount(() => {
    for (const one of uploads) URL.revokeObjectURL(one.preview)
  })
  return pictures
}
