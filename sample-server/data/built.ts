const [targets = ''] = Object.values(
  import.meta.glob<string>('../../src/features/jump/targets.ts', {
    query: '?raw',
    import: 'default',
    eager: true,
  }),
)
const routes = new Map(
  [...targets.matchAll(/\bpage\(\s*(\d+),\s*'[^']*',\s*'([^']*)'/g)].map(([, type, route]) => [type, route]),
)
const pages = Object.keys(import.meta.glob('../../src/pages/**/*.vue'))

/** Whether there is a page where a type of target leads: entries to those that are still to be built come with them. */
export function isBuilt(targetType: string): boolean {
  const route = routes.get(targetType)
  return !route || pages.some((file) => file.endsWith(`/pages${route}.vue`))
}
