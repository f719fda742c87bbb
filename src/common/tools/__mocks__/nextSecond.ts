import { vi } from 'vitest'

export const nextSecond = vi.fn(async () => {})
