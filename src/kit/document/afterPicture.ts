import { runSafely } from '#core/log/runSafely';

/** What the user does first goes before these steps. They wait this many milliseconds. */
const delay = 50;

let waiting: (() => void)[] = [];

function runAll(): void {
  const steps = waiting;
  waiting = [];
  for (const step of steps) runSafely(step);
}

/** Runs a step that the next picture can do without, soon after the screen shows that picture. */
export function afterPicture(step: () => void): void {
  waiting.push(step);
  if (waiting.length === 1) requestAnimationFrame(() => setTimeout(runAll, delay));
}
