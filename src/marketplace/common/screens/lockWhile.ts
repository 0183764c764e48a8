/** Locks what the user has entered until it has been sent. A correction made meanwhile would be lost. */
export async function lockWhile<Result>(
  part: HTMLElement | null | undefined,
  sending: Promise<Result>,
): Promise<Result> {
  if (part) part.inert = true;
  try {
    return await sending;
  } finally {
    if (part) part.inert = false;
  }
}
