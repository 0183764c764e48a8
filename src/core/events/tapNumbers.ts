/** Taps belong together when they follow each other within this many milliseconds and pixels. */
const longestGap = 400;
const farthest = 25;

const none = { timeStamp: Number.NEGATIVE_INFINITY, clientX: 0, clientY: 0, number: 0 };

let latest = none;

/**
 * A click tells in `detail` which one of a series it is, and by that the screens leave out the second tap of a hasty
 * user. Many phones' browsers number every tap 1, and others count taps that are meant for different things. So the
 * taps of a finger are counted here.
 */
function numberTap(event: MouseEvent): void {
  const { timeStamp, clientX, clientY, detail } = event;
  // Clicks by key and by code have no number.
  if (detail === 0) return;
  // Those of a mouse have the right one, and end a series of taps.
  if ((event as PointerEvent).pointerType !== 'touch') {
    latest = none;
    return;
  }
  const distance = Math.hypot(clientX - latest.clientX, clientY - latest.clientY);
  const isNext = timeStamp - latest.timeStamp < longestGap && distance < farthest;
  latest = { timeStamp, clientX, clientY, number: isNext ? latest.number + 1 : 1 };
  Object.defineProperty(event, 'detail', { value: latest.number });
}

// The window hears of a tap before anything on the page does.
addEventListener('click', numberTap, true);
