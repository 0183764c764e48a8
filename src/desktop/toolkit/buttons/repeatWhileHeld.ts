import type { Emitter } from '../base/emitter';

/** A plain click ends before this many milliseconds have passed. */
const firstPause = 400;
const pause = 80;

/** Runs at a press of the button, and again and again while it is held. */
export function repeatWhileHeld(owner: Emitter, button: HTMLElement, run: () => void): void {
  let stop = () => {};
  const repeat = (): void => {
    // A button that has left the page meanwhile gets no event for the release.
    if (!button.isConnected) return;
    run();
    stop = owner.later(pause, repeat);
  };
  owner.listen(button, 'pointerdown', (event) => {
    if (event.button) return;
    stop();
    run();
    stop = owner.later(firstPause, repeat);
  });
  for (const end of ['pointerup', 'pointerleave', 'pointercancel']) {
    owner.listen(button, end, () => stop());
  }
  // Keys and screen readers click without a press.
  owner.listen(button, 'click', (event) => {
    if (event.detail === 0) run();
  });
}
