import { runSafely } from '#core/log/runSafely';

let waiting: (() => void)[] = [];

/** Runs a step that the next picture can do without, as soon as the screen shows that picture. */
export function afterPicture(step: () => void): void {
  waiting.push(step);
  if (waiting.length > 1) return;
  requestAnimationFrame(() => {
    setTimeout(() => {
      const steps = waiting;
      waiting = [];
      for (const one of steps) runSafely(one);
    });
  });
}
