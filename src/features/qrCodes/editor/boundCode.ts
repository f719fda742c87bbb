/** A printed code that a new one takes over: what it holds, and its short number. */
export interface BoundCode {
  qrCodeUrl: string
  code?: string
}
