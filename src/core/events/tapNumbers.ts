/** Taps belong together when they follow each other within this many milliseconds and pixels. */
const longestGap = 400;
const farthest = 40;

let latest = { timeStamp: Number.NEGATIVE_INFINITY, clientX: 0, clientY: 0, number: 0 };

/**
 * A mouse click tells in `detail` how many have followed each other, and by that the screens leave out the second tap
 * of a hasty user. Many phones' browsers number every tap 1, so the taps of a finger are counted here.
 */
function numberTap(event: MouseEvent): void {
  if ((event as PointerEvent).pointerType !== 'touch') return;
  const { timeStamp, clientX, clientY } = event;
  const distance = Math.hypot(clientX - latest.clientX, clientY - latest.clientY);
  const isNext = timeStamp - latest.timeStamp < longestGap && distance < farthest;
  latest = { timeStamp, clientX, clientY, number: isNext ? latest.number + 1 : 1 };
  if (event.detail < latest.number) {
    Object.defineProperty(event, 'detail', { value: latest.number });
  }
}

// The window hears of a tap before anything on the page does.
window.addEventListener('click', numberTap, true);
