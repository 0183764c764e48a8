import { longestGap, pressesButton } from './keyNumbers';

interface Tap {
  detail?: number;
  /** The browser's event, for one that jQuery has made of it. */
  originalEvent?: object;
}

/** The latest click by a key. One of the pointer in between shows that the user means the next one. */
let latest: { target: EventTarget | null; timeStamp: number } | undefined;

/** The clicks by keys that are second ones. */
const repeated = new WeakSet<object>();

/**
 * Notes whether a click by a key follows one on the same element at once. Its `detail` stays 0, since menus, masks and others
 * tell by it that no pointer has pressed them. Clicks by code are left out, because each of them counts.
 */
export function noteClick(click: MouseEvent): void {
  const { detail, isTrusted, target, timeStamp } = click;
  if (!isTrusted) return;
  const isNext = latest?.target === target && timeStamp - latest.timeStamp < longestGap;
  const isByKey = detail === 0;
  if (isNext && isByKey) repeated.add(click);
  latest = isByKey ? { target, timeStamp } : undefined;
}

/** Whoever presses another key in between, such as Escape, means the next click. */
export function endClickSeries(event: KeyboardEvent): void {
  if (!pressesButton(event)) latest = undefined;
}

/**
 * Returns whether a tap follows another one on the same spot at once, like the second tap of a
 * hasty user, or a click by a key another one on the same element.
 */
export const isSecondTap = (tap: Tap): boolean =>
  (tap.detail ?? 0) > 1 || repeated.has(tap.originalEvent ?? tap);
