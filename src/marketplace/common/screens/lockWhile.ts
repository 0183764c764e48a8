import { lockPart } from '#forms/submission/lockPart';

/** Locks what the user has entered until it has been sent. */
export async function lockWhile<Result>(
  part: HTMLElement | null | undefined,
  sending: Promise<Result>,
): Promise<Result> {
  const release = part && lockPart(part);
  try {
    return await sending;
  } finally {
    release?.();
  }
}
