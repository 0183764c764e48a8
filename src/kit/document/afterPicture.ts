import { runSafely } from '#core/log/runSafely';

/** So many milliseconds go to what the user has done meanwhile. */
const pause = 10;

let waiting: (() => void)[] = [];

function runAll(): void {
  const steps = waiting;
  waiting = [];
  for (const step of steps) runSafely(step);
}

/**
 * Runs a step that the next picture can do without, once the screen shows that picture. The browser begins the one
 * after it only then, however long the first has taken.
 */
export function afterPicture(step: () => void): void {
  waiting.push(step);
  if (waiting.length > 1) return;
  requestAnimationFrame(() => requestAnimationFrame(() => setTimeout(runAll, pause)));
}
