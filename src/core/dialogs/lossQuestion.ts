let waitForAnswer = async (): Promise<void> => {};

/**
 * The code that asks before the user's entries are lost also hands over what waits for the answer. Returns a function that
 * brings the former one back.
 */
export function followLossQuestion(given: () => Promise<void>): () => void {
  const former = waitForAnswer;
  waitForAnswer = given;
  return () => {
    waitForAnswer = former;
  };
}

/**
 * Resolves once the user isn't being asked whether to lose their entries. Call this after a wait and before a step that
 * can't be taken back, or that opens another page over the question. Then look whether the step is still wanted.
 */
export const untilAnswered = (): Promise<void> => waitForAnswer();
