import { isSecondTap } from '#core/events/secondTap';

/** A click of the browser, or the event that jQuery makes of it. */
export interface Tap {
  type: string;
  detail?: number;
  target: unknown;
  currentTarget: unknown;
  originalEvent?: object;
  preventDefault(): void;
}

export type Listener<E extends Tap, D extends unknown[]> = (event: E, ...details: D) => unknown;

const field = 'input, label, select, textarea';

const forEveryTap = new WeakSet<object>();

/** Holds the controls that have passed over a tap. */
const droppedAt = new WeakMap<object, Node>();

/**
 * Marks a listener as one for each tap of a series, such as that of an arrow which turns pages. All others pass over
 * the second tap of a hasty user.
 */
export function everyTap<React extends (...given: never[]) => unknown>(listener: React): React {
  forEveryTap.add(listener);
  return listener;
}

export const takesEveryTap = (listener: object): boolean => forEveryTap.has(listener);

/** A field changes with each tap. One around the control, such as a label with a button, doesn't count. */
const isOnField = (target: unknown, control: Node): boolean => {
  const tapped = target instanceof Element ? target.closest(field) : null;
  return tapped !== null && control.contains(tapped);
};

/**
 * Returns whether a listener passes over a click, because it is the second tap of a hasty user. The browser then does
 * nothing either. Clicks by code always reach the listener.
 */
function isRepeatedTap(event: Tap, listener: object): boolean {
  const { type, target, currentTarget: control, originalEvent = event } = event;
  if (type !== 'click' || !isSecondTap(event) || !(control instanceof Node)) return false;
  if (takesEveryTap(listener)) {
    // A row takes both taps, but not those that a button within it has passed over.
    const inner = droppedAt.get(originalEvent);
    return inner !== undefined && inner !== control && control.contains(inner);
  }
  if (isOnField(target, control)) return false;
  event.preventDefault();
  if (!droppedAt.has(originalEvent)) droppedAt.set(originalEvent, control);
  return true;
}

/** Has a listener pass over the second tap of a hasty user, unless it is marked with `everyTap`. */
export function onFirstTap<E extends Tap, D extends unknown[]>(
  listener: Listener<E, D>,
): Listener<E, D> {
  return function (this: unknown, event, ...details) {
    return isRepeatedTap(event, listener) ? undefined : listener.call(this, event, ...details);
  };
}
