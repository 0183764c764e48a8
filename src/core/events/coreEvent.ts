import { vq } from '../root';
import { isArray, isFunction } from '../values/kinds';
import { type Listener, Observable } from './observable';

declare global {
  interface VqCore {
    Event: typeof CoreEvent;
  }
}

/**
 * An observable that passes the exceptions of its listeners on to the caller that raises the event.
 */
export class CoreEvent extends Observable {
  addEvent(name: string): void {
    this.events.push(name);
  }

  /** Replaces the declared names. */
  override addEvents(names: string[]): void {
    this.events = names;
  }

  override raiseEvent(event: string, ...values: unknown[]): unknown[] {
    const entry = this.listeners?.[event];
    if (!entry || isFunction(entry)) return [];
    const records = isArray(entry) ? entry : [entry];
    // From now on, others can add listeners to the configured one, and it can be removed by its
    // scope.
    if (records !== entry) this.listeners = { ...this.listeners, [event]: records };
    return records.map(({ fn, scope }) => (fn as Listener).apply(scope, values));
  }
}

vq.core.Event = CoreEvent;
