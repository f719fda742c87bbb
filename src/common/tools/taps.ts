/**
 * The second half of a double tap falls on what has come in the place of the first. It must not delete, save or close that too:
 * `@click="isFirstTap($event) && remove()"`
 */
export const isFirstTap = ({ detail }: Event & { detail: number }): boolean => detail < 2
