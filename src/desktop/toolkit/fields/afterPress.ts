let isPressing = false;
let waiting: (() => void)[] = [];

function release(): void {
  isPressing = false;
  const steps = waiting;
  waiting = [];
  for (const step of steps) step();
}

window.addEventListener(
  'pointerdown',
  () => {
    isPressing = true;
  },
  true,
);
// The click follows right after these events.
for (const end of ['pointerup', 'pointercancel']) {
  window.addEventListener(end, () => setTimeout(release), true);
}

/**
 * Runs a step that moves other elements. While the user presses a button of the mouse, the step waits, since the click
 * would miss an element that has moved.
 */
export function afterPress(step: () => void): void {
  if (isPressing) waiting.push(step);
  else step();
}
