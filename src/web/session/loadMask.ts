import { vq } from '#core/root';
import { afterPress } from '#kit/document/gestures/afterPress';
import { isUsersPress } from '#kit/document/gestures/pressByKey';
import './loadMask.css';

/** In milliseconds. A request that never reports its end must not lock the user out. */
const longestWait = 5000;

const mask = document.createElement('div');
mask.className = 'page-mask';

let waits = 0;
/** A new object each time the mask goes, so that the late end of an earlier request doesn't count. */
let round = {};
let guard: ReturnType<typeof setTimeout> | undefined;

/** The mask only blocks the pointer. A key can still press a button, and such a click has the detail 0. */
function dropKeyClick(event: MouseEvent): void {
  if (!isUsersPress(event) || event.detail > 0) return;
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

function cover(): void {
  // The last request may have ended during the user's press.
  if (waits <= 0 || mask.isConnected) return;
  document.body.append(mask);
  window.addEventListener('click', dropKeyClick, { capture: true });
}

/** Covers the page while any request runs, so that nothing is sent twice. A press that has begun before still counts. */
vq.LoadMask = {
  show() {
    waits += 1;
    clearTimeout(guard);
    guard = setTimeout(uncover, longestWait);
    // A modal window that has opened since the last request makes the mask inert with the rest of the page.
    mask.inert = false;
    afterPress(cover);
    return round;
  },

  hide(shown = round) {
    if (shown !== round) return;
    waits -= 1;
    if (waits <= 0) uncover();
  },
};
