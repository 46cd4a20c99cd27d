/*
 * Mounts a list whose rows call `goTo` as soon as they are mounted, lets it grow from 1 row to 70,
 * and expects that no error reaches Vue's handler.
 */
import { expect, test, vi } from 'vitest'
import { createApp, h, nextTick, onMounted, ref } from 'vue'
import LongList from './LongList.vue'

test('the list looks around anew between the drawing of its rows and their measuring', async () => {
  // With these sizes, a box of 2000 has room for 50 lines of 40, fewer than the 70 rows set below.
  vi.spyOn(HTMLElement.prototype, 'getBoundingClientRect').mockImplementation(function (this: HTMLElement) {
    return new DOMRect(0, 0, 300, this.className === 'line' ? 40 : 2000)
  })
  const rows = ref([{ id: 0 }])
  const list = ref<{ goTo: (index: number) => void }>()
  const Row = {
    setup() {
      onMounted(() => list.value?.goTo(0))
      return () => h('p')
    },
  }
  const faults: unknown[] = []
  const app = createApp(() => h(LongList, { ref: list, rows: rows.value }, () => h(Row)))
  app.config.errorHandler = (fault) => faults.push(fault)
  const box = document.createElement('div')
  box.style.overflowY = 'auto'
  document.body.append(box)
  app.mount(box)
  rows.value = Array.from({ length: 70 }, (_, id) => ({ id }))
  await nextTick()
  await nextTick()
  app.unmount()
  expect(faults).toEqual([])
})
