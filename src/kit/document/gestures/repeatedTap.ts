import { isSecondTap } from '#core/events/secondTap';

export interface Tap {
  type: string;
  detail?: number;
  target: unknown;
  currentTarget: unknown;
  preventDefault(): void;
}

export type Listener<E extends Tap, D extends unknown[]> = (event: E, ...details: D) => unknown;

const field = 'input, label, select, textarea';

const forEveryTap = new WeakSet<object>();

/**
 * Marks a listener as one for each tap of a series, such as that of an arrow which turns pages. All others pass over
 * the second tap of a hasty user.
 */
export function everyTap<Listener extends (...given: never[]) => unknown>(
  listener: Listener,
): Listener {
  forEveryTap.add(listener);
  return listener;
}

export const takesEveryTap = (listener: object): boolean => forEveryTap.has(listener);

/** A field changes with each tap. One around the control, such as a label with a button, doesn't count. */
function isOnField({ target, currentTarget }: Tap): boolean {
  const tapped = target instanceof Element ? target.closest(field) : null;
  return tapped !== null && currentTarget instanceof Node && currentTarget.contains(tapped);
}

/**
 * Returns whether a listener passes over a click, because it is the second tap of a hasty user. The browser then does
 * nothing either. Clicks by keys and by code have no count, and always reach the listener.
 */
function isRepeatedTap(event: Tap, listener: object): boolean {
  const isRepeated =
    event.type === 'click' && isSecondTap(event) && !takesEveryTap(listener) && !isOnField(event);
  if (isRepeated) event.preventDefault();
  return isRepeated;
}

/** Has a listener pass over the second tap of a hasty user, unless it is marked with `everyTap`. */
export const onFirstTap =
  <E extends Tap, D extends unknown[]>(listener: Listener<E, D>): Listener<E, D> =>
  (event, ...details) =>
    isRepeatedTap(event, listener) ? undefined : listener(event, ...details);
