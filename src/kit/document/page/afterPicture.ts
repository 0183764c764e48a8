import { runSafely } from '#core/log/runSafely';

/** The pause in milliseconds lets the browser handle what the user has done meanwhile. */
const pause = 10;

let waiting: (() => void)[] = [];

function runAll(): void {
  const steps = waiting;
  waiting = [];
  for (const step of steps) runSafely(step);
}

/**
 * Runs a step that is not needed for the next frame, once the screen shows that frame. The browser
 * begins another frame only after that, so the second request waits for it.
 */
export function afterPicture(step: () => void): void {
  waiting.push(step);
  if (waiting.length > 1) return;
  requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(runAll, pause)));
}
