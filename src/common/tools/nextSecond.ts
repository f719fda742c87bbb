/** What a server tells by its clock, such as signatures, is the same in all answers of a second: waits for another one. */
export const nextSecond = (): Promise<void> => new Promise((resolve) => setTimeout(resolve, 1000))
