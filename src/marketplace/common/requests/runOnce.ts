import { dropSecondTap } from '#kit/document/gestures/dropSecondTap';

const running = new Set<unknown>();

/**
 * Runs what a script of the server may start twice, as by a double tap on a button of its own. Until the first run has
 * ended, others with the same key do nothing, and resolve with false.
 */
export async function runOnce<Result>(
  key: unknown,
  run: () => Promise<Result>,
): Promise<Result | false> {
  if (running.has(key)) return false;
  dropSecondTap();
  running.add(key);
  try {
    return await run();
  } finally {
    running.delete(key);
  }
}
