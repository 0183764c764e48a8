let isPressing = false;
let waiting: (() => void)[] = [];
let end: ReturnType<typeof setTimeout> | undefined;

/** In milliseconds. The click of a finger comes a moment after it has left the screen. A drag ends without one. */
const longestGap = 100;

function release(): void {
  isPressing = false;
  const steps = waiting;
  waiting = [];
  for (const step of steps) step();
}

function endWithin(delay: number): void {
  clearTimeout(end);
  end = setTimeout(release, delay);
}

const listeners = {
  pointerdown() {
    clearTimeout(end);
    isPressing = true;
  },
  pointerup: () => endWithin(longestGap),
  pointercancel: () => endWithin(0),
  // The browser may keep the end of such a press to itself.
  contextmenu: () => endWithin(0),
  click() {
    // What follows from the click itself need not wait, but a label still has to press its field.
    isPressing = false;
    endWithin(0);
  },
};

for (const [type, listener] of Object.entries(listeners)) addEventListener(type, listener, true);

/**
 * Runs a step that moves or covers other elements. While the user presses something, the step waits, since the click
 * would miss an element that has moved, or that something covers by now.
 */
export function afterPress(step: () => void): void {
  if (isPressing) waiting.push(step);
  else step();
}
