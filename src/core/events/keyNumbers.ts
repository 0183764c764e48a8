/** Presses of a key form a series if they follow each other within this many milliseconds. */
export const longestGap = 400;

/** Returns whether a button takes the key for a press. */
export const pressesButton = ({ key }: KeyboardEvent): boolean => key === 'Enter' || key === ' ';

/** Returns whether a key acts on what has the focus. A second press may then hit something else. */
const actsOnFocus = (event: KeyboardEvent): boolean =>
  pressesButton(event) || event.key === 'Delete';

/** The latest key, and what had the focus at the first press of its series. */
let latest: { key: string; timeStamp: number; aim: EventTarget | null } | undefined;

/**
 * Gives a press of a key a number in `detail`, as taps have one, so that the second press of a hasty user is found in the
 * same way. As long as the focus stays where it was, each press is a first one, because the user means what it hits. A
 * button may still pass over the click that follows from it.
 */
export function numberKey(event: KeyboardEvent): void {
  const { key, timeStamp, target, isTrusted } = event;
  if (!isTrusted) return;
  const isNext = latest?.key === key && timeStamp - latest.timeStamp < longestGap;
  const aim = isNext && latest ? latest.aim : target;
  latest = { key, timeStamp, aim };
  if (!actsOnFocus(event)) return;
  Object.defineProperty(event, 'detail', { value: target === aim ? 1 : 2 });
}

/** A text that comes between two presses, also by voice or from the clipboard, shows that the user means the second one. */
export function endKeySeries({ target }: Event): void {
  if (target instanceof Element && target.matches(':read-write')) latest = undefined;
}
