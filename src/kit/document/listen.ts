import type { Owner } from '#core/components/lifetime';
import { type Listener, onFirstTap, type Tap } from './gestures/repeatedTap';
import { $ } from './jquery';
import { isTextPart } from './markup/controls';

type Target = EventTarget | JQuery<EventTarget>;

/** Owns the listeners of elements that stay as long as the page, or that jQuery removes with them. */
export const pageOwner: Pick<Owner, 'own'> = { own() {} };

/** Returning false stops the event, as everywhere in jQuery. */
export type Handler = (event: JQuery.TriggeredEvent, ...details: never[]) => unknown;

/**
 * Wraps a listener that jQuery calls for the elements that match a selector. It passes over what a text from outside has
 * brought with it, and hears taps as with `listen`.
 */
function onControls<E extends Tap & { currentTarget: Element }, D extends unknown[]>(
  handler: Listener<E, D>,
): Listener<E, D> {
  const run = onFirstTap(handler);
  return (event, ...details) =>
    isTextPart(event.currentTarget) ? undefined : run(event, ...details);
}

/**
 * Listens to events of the page until the owner ends. With a selector, the target listens for its
 * matching descendants, and the event's `currentTarget` is the match. A text from outside has no such descendants.
 * The second tap of a hasty user reaches only handlers that are marked with `everyTap`.
 */
export function listen(
  owner: Pick<Owner, 'own'>,
  target: Target,
  events: string,
  ...rest: [handler: Handler] | [selector: string | null, handler: Handler]
): void {
  const [selector, handler] = rest.length === 1 ? [null, rest[0]] : rest;
  // jQuery removes listeners by function, and two owners may share a handler.
  const wrap = selector === null ? onFirstTap : onControls;
  const listener = wrap(handler as Listener<JQuery.TriggeredEvent, unknown[]>);
  const elements = $(target as HTMLElement).on(events, selector, listener);
  owner.own(() => elements.off(events, selector as string, listener));
}
