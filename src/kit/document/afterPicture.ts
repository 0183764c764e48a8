import { runSafely } from '#core/log/runSafely';

/** A timer of no length could still run before the picture is on the screen. */
const delay = 10;

let waiting: (() => void)[] = [];

function runAll(): void {
  const steps = waiting;
  waiting = [];
  for (const step of steps) runSafely(step);
}

/** Runs a step that the next picture can do without, as soon as the screen shows that picture. */
export function afterPicture(step: () => void): void {
  waiting.push(step);
  if (waiting.length === 1) requestAnimationFrame(() => setTimeout(runAll, delay));
}
