import { Root } from '../classes/construction';
import { Lifetime, type Owner } from '../components/lifetime';
import { LOGGER } from '../log/logger';
import { vq } from '../root';
import { isArray, isFunction } from '../values/kinds';

// Each event defines the arguments of its own listeners.
// biome-ignore lint/suspicious/noExplicitAny: see above
export type Listener = (...given: any[]) => unknown;

export interface ListenerRecord {
  fn: Listener;
  scope: unknown;
}

declare global {
  interface VqRoot {
    Observable: typeof Observable;
    /** The events of the start-up are raised on this object. */
    Event: Observable;
  }
}

/** The lifetimes are stored here because a destroyed object loses all its members. */
const lifetimes = new WeakMap<Observable, Lifetime>();

function lifetimeOf(owner: Observable): Lifetime {
  const lifetime = lifetimes.get(owner) ?? new Lifetime();
  lifetimes.set(owner, lifetime);
  return lifetime;
}

/**
 * Calls listeners in the order in which they were registered, and catches their exceptions. The
 * table of listeners is replaced and never changed. So a running event keeps its listeners, and
 * objects built from one configuration do not share theirs. What an observable owns ends with it.
 */
export class Observable extends Root implements Owner {
  declare listeners: Record<string, ListenerRecord[] | ListenerRecord | Listener>;
  declare events: string[];

  constructor(...given: unknown[]) {
    super();
    this.construct(...given);
  }

  /** The work of the constructor, to which subclasses add theirs. */
  construct(..._given: unknown[]): void {
    this.listeners = {};
    this.events = [];
  }

  addEvents(...names: (string | string[] | Record<string, boolean>)[]): void {
    for (const given of names) {
      if (typeof given === 'string') this.events.push(given);
      else if (isArray(given)) this.events.push(...given);
      else this.events.push(...Object.keys(given).filter((name) => given[name] === true));
    }
  }

  registerListener(event: string, fn: Listener, scope: unknown = this): void {
    const records = this.listeners?.[event];
    const earlier = isArray(records) ? records : [];
    this.listeners = { ...this.listeners, [event]: [...earlier, { fn, scope }] };
    this.events ??= [];
  }

  on(event: string, fn: Listener, scope?: unknown): void {
    this.registerListener(event, fn, scope);
  }

  raiseEvent(event: string, ...values: unknown[]): unknown[] {
    const entry = this.listeners?.[event];
    const results: unknown[] = [];
    try {
      if (isFunction(entry)) results.push((entry as Listener)(...values));
      else if (isArray(entry)) {
        for (const { fn, scope } of entry) {
          if (isFunction(fn)) results.push((fn as Listener).apply(scope, values));
        }
      }
    } catch (error) {
      LOGGER.error(error);
    }
    return results;
  }

  /**
   * Removes the event's first listener with this scope. Without a scope it removes all listeners of
   * the event, and without an event all listeners.
   */
  purgeListeners(event?: string, scope?: unknown): void {
    if (!event) {
      this.listeners = {};
      return;
    }
    const { [event]: entry, ...others } = this.listeners ?? {};
    if (!scope) this.listeners = others;
    else if (isArray(entry)) {
      const found = entry.findIndex((record) => record.scope === scope);
      this.listeners = { ...others, [event]: entry.filter((_, position) => position !== found) };
    }
  }

  get hasEnded(): boolean {
    return lifetimeOf(this).hasEnded;
  }

  own(cleanUp: () => void): void {
    lifetimeOf(this).own(cleanUp);
  }

  whileAlive<Given extends unknown[]>(callback: (...given: Given) => void) {
    return lifetimeOf(this).whileAlive(callback);
  }

  /** The clean-ups run while the object still has its members. */
  destroy(): void {
    this.endOwned();
    this.raiseEvent('destroy');
    this.purgeListeners();
    this.forgetMembers();
  }

  protected endOwned(): void {
    lifetimeOf(this).end();
  }

  /** An event that is raised on a destroyed object must still find an empty table of listeners. */
  protected forgetMembers(): void {
    for (const name of Object.keys(this)) {
      if (name !== 'listeners' && name !== 'events') Reflect.deleteProperty(this, name);
    }
  }
}

export const globalEvents = new Observable();

vq.Observable = Observable;
vq.Event = globalEvents;
