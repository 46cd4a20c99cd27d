// The least that a page of the same kit costs: what the app's start is measured against.
import 'vant/lib/index.css'
import { Button, Cell, CellGroup } from 'vant/es'
import { createApp, h } from 'vue'

const rows = Array.from({ length: 12 }, (_, index) => h(Cell, { title: `第${index + 1}行`, isLink: true }))
createApp({
  render: () => [h(CellGroup, () => rows), h(Button, { type: 'primary', block: true }, () => '就绪')],
}).mount('#app')
