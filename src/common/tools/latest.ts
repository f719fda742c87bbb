/**
 * Of several questions only the last one's answer counts: `const latest = latestOnly()`, and then
 * `rows.value = await latest(getRows(…))`. Whoever asked before waits for good.
 */
export function latestOnly() {
  let turn = 0
  return <Answer>(question: Promise<Answer>): Promise<Answer> => {
    const mine = ++turn
    return new Promise((resolve, reject) => {
      question.then(
        (answer) => mine === turn && resolve(answer),
        (error) => mine === turn && reject(error),
      )
    })
  }
}
