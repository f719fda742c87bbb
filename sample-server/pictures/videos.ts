/**
 * Serves sample videos that are bundled as base64 data URLs; videoFile decodes what follows the
 * comma, and unknown names give undefined.
 */
const files = import.meta.glob<string>('./videos/*.mp4', { query: '?inline', import: 'default', eager: true })

/** A video of the sample tenant: "video/1.mp4". */
export function videoFile(name: string): Buffer | undefined {
  const data = files[`./videos/${name.replace('video/', '')}`]
  return data === undefined ? undefined : Buffer.from(data.slice(data.indexOf(',') + 1), 'base64')
}
