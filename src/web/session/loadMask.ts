import { vq } from '#core/root';
import './loadMask.css';

/** A wait whose end nobody has told must not lock the user out. */
const longestWait = 5000;

const mask = document.createElement('div');
mask.className = 'page-mask';

let waits = 0;
/** Each new one leaves the waits before it behind, whose late ends then count for nothing. */
let round = {};
let guard: ReturnType<typeof setTimeout> | undefined;

/** The mask keeps off the pointer. Keys press buttons, too, and such clicks have no detail. */
function dropKeyClick(event: MouseEvent): void {
  if (!event.isTrusted || event.detail > 0) return;
  event.preventDefault();
  event.stopImmediatePropagation();
}

function uncover(): void {
  clearTimeout(guard);
  waits = 0;
  round = {};
  mask.remove();
  window.removeEventListener('click', dropKeyClick, { capture: true });
}

/** Covers the page while any request runs, so that nothing is sent twice. */
vq.LoadMask = {
  show() {
    waits += 1;
    clearTimeout(guard);
    guard = setTimeout(uncover, longestWait);
    // A window that has opened since the last request takes the rest of the page out of use, and the mask too.
    mask.inert = false;
    if (!mask.isConnected) {
      document.body.append(mask);
      window.addEventListener('click', dropKeyClick, { capture: true });
    }
    return round;
  },

  hide(shown = round) {
    if (shown !== round) return;
    waits -= 1;
    if (waits <= 0) uncover();
  },
};
