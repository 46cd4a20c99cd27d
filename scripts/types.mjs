// vue-tsc reads from a file which component stands behind a tag. The build's settings write it where there is none.
import { resolveConfig } from 'vite'

await resolveConfig({}, 'build')
