import { computed, onBeforeUnmount, reactive, ref, shallowReactive } from 'vue'
import type { Attachment } from '@/api/res'
import { $app } from '@/common/mapp'
import { onPageShow } from '@/platform/pages/page'

/** A picture on its way to the service. */
export interface Upload {
  file: File
  preview: string
  state: 'waiting' | 'sending' | 'failed'
}

/**
 * Sends chosen pictures one after the other: side by side on a poor network, all of them would run out of time.
 * Those that failed stay in `uploads`, to be sent again.
 */
export function useUploads(onStored: (picture: Attachment) => void) {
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

  // Web views before 2023 don't tell that the user left the chooser, only that the app is back.
  onPageShow(() =>
    setTimeout(() => {
      choosing.value = false
    }, 3000),
  )

  const retry = () => uploads.filter((one) => one.state === 'failed').forEach(queue)
  onBeforeUnmount(() => {
    for (const one of uploads) URL.revokeObjectURL(one.preview)
  })

  /** From the opening of the chooser until the last picture is stored or has failed. */
  const busy = computed(() => choosing.value || uploads.some((one) => one.state !== 'failed'))
  return { uploads, busy, add, retry, drop }
}
