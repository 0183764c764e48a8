import type { Owner } from '#core/components/lifetime';
import { $ } from './jquery';
import { isTextPart } from './markup/controls';

type Target = EventTarget | JQuery<EventTarget>;

/** Owns the listeners of elements that stay as long as the page, or that jQuery removes with them. */
export const pageOwner: Pick<Owner, 'own'> = { own() {} };

/** Returning false stops the event, as everywhere in jQuery. */
export type Handler = (event: JQuery.TriggeredEvent, ...details: never[]) => unknown;

/**
 * Wraps a listener that jQuery calls for the elements that match a selector. It passes over what a text from outside has
 * brought with it.
 */
export const onControls =
  <E extends { currentTarget: Element }, D extends unknown[]>(
    handler: (event: E, ...details: D) => unknown,
  ) =>
  (event: E, ...details: D): unknown =>
    isTextPart(event.currentTarget) ? undefined : handler(event, ...details);

/**
 * Listens to events of the page until the owner ends. With a selector, the target listens for its
 * matching descendants, and the event's `currentTarget` is the match. A text from outside has no such descendants.
 */
export function listen(
  owner: Pick<Owner, 'own'>,
  target: Target,
  events: string,
  ...rest: [handler: Handler] | [selector: string | null, handler: Handler]
): void {
  const [selector, handler] = rest.length === 1 ? [null, rest[0]] : rest;
  // jQuery removes listeners by function, and two owners may share a handler.
  const run = (event: JQuery.TriggeredEvent, ...details: unknown[]) =>
    handler(event, ...(details as never[]));
  const listener = selector === null ? run : onControls(run);
  const elements = $(target as HTMLElement).on(events, selector, listener);
  owner.own(() => elements.off(events, selector as string, listener));
}
