import type { Owner } from '#core/components/lifetime';
import { $ } from './jquery';
import { isInText } from './markup/controls';

type Target = EventTarget | JQuery<EventTarget>;

/** Returning false stops the event, as everywhere in jQuery. */
export type Handler = (event: JQuery.TriggeredEvent, ...details: never[]) => unknown;

/**
 * Listens to events of the page until the owner ends. With a selector, the target listens for its
 * matching descendants, and the event's `currentTarget` is the match. A text from outside has no such descendants.
 */
export function listen(
  owner: Pick<Owner, 'own'>,
  target: Target,
  events: string,
  ...rest: [handler: Handler] | [selector: string, handler: Handler]
): void {
  const [selector, handler] = rest.length === 1 ? [undefined, rest[0]] : rest;
  // jQuery removes listeners by function, and two owners may share a handler.
  const listener = (event: JQuery.TriggeredEvent, ...details: unknown[]) =>
    selector !== undefined && isInText(event.currentTarget, event.delegateTarget)
      ? undefined
      : handler(event, ...(details as never[]));
  const elements = $(target as HTMLElement).on(events, selector, listener);
  owner.own(() => elements.off(events, selector as string, listener));
}
