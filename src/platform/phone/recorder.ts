import { chooseFiles } from './files'
import { askAbove } from './layer'
import Recorder from './Recorder.vue'

/** Where the browser can't record, the phone's own camera does. */
export async function recordSelf(): Promise<File> {
  if (navigator.mediaDevices && 'MediaRecorder' in globalThis) return askAbove(Recorder)
  return (await chooseFiles({ accept: 'video/*', camera: 'user' }))[0]!
}
