/** Taps form a series if they follow each other within this many milliseconds and pixels. */
const longestGap = 400;
const farthest = 25;

const none = { timeStamp: Number.NEGATIVE_INFINITY, clientX: 0, clientY: 0, number: 0 };

let latest = none;

/**
 * The `detail` of a click is its number within a series of taps. With it, the screens ignore the
 * second tap of a hasty user. Many phones' browsers give every tap the number 1, and others count
 * taps on different things together. So the taps of a finger are counted here.
 */
export function numberTap(event: MouseEvent): void {
  const { timeStamp, clientX, clientY, detail } = event;
  // Clicks by keys and by code have no number.
  if (detail === 0) return;
  // The clicks of a mouse have the right number. They end a series of taps.
  if ((event as PointerEvent).pointerType !== 'touch') {
    latest = none;
    return;
  }
  const distance = Math.hypot(clientX - latest.clientX, clientY - latest.clientY);
  const isNext = timeStamp - latest.timeStamp < longestGap && distance < farthest;
  latest = { timeStamp, clientX, clientY, number: isNext ? latest.number + 1 : 1 };
  Object.defineProperty(event, 'detail', { value: latest.number });
}
