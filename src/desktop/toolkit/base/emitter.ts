import { Root } from '#core/classes/construction';
import { Lifetime, type Owner } from '#core/components/lifetime';
import type { Listener, ListenerRecord } from '#core/events/observable';
import { runSafely } from '#core/log/runSafely';
import { apply } from '#core/values/copy';
import { onFirstTap } from '#kit/document/gestures/repeatedTap';

export interface ListenOptions {
  /** If true, the listener only runs once. */
  single?: boolean;
  /** The listener runs so many milliseconds after the event. */
  delay?: number;
}

export interface EmitterSettings {
  /** Listeners by event. They run with the `scope` of the settings as `this`. */
  listeners?: Record<string, Listener>;
  scope?: unknown;
}

export interface Binding extends ListenerRecord {
  /** The function that the caller passed, by which `off` finds the binding. */
  given: Listener;
}

/**
 * The root of the toolkit. Events need no declaration, and their names match in any letter case. What an emitter
 * starts ends with it. Its members stay, since callers read them afterwards.
 */
export class Emitter extends Root implements Owner {
  scope?: unknown;
  /** The table is replaced and never changed, so a running event keeps its listeners. */
  declare listeners: Record<string, Binding[]>;
  declare private life: Lifetime;
  declare private timers: Set<ReturnType<typeof setTimeout>>;
  private ending?: AbortController;
  declare private pauses: number;

  constructor(settings?: object) {
    super();
    this.construct(settings);
  }

  /** The work of the constructor, to which subclasses add theirs. */
  construct(settings: EmitterSettings = {}): void {
    this.listeners = {};
    this.life = new Lifetime();
    this.timers = new Set();
    this.pauses = 0;
    const { listeners, ...members } = settings;
    apply(this, members);
    for (const [event, fn] of Object.entries(listeners ?? {})) this.on(event, fn, this.scope);
  }

  on(event: string, fn: Listener, scope?: unknown, options: ListenOptions = {}): void {
    const { single, delay } = options;
    const emitter = this;
    function run(this: unknown, ...values: unknown[]): unknown {
      if (single) emitter.off(event, fn, scope);
      if (delay === undefined) return fn.apply(this, values);
      emitter.later(delay, () => fn.apply(this, values));
    }
    this.addBinding(event, { fn: single || delay !== undefined ? run : fn, given: fn, scope });
  }

  registerListener(event: string, fn: Listener, scope?: unknown): void {
    this.addBinding(event, { fn, given: fn, scope });
  }

  /** Does nothing. Business code declares its events, since other bindings have it so. */
  addEvents(..._names: unknown[]): void {}

  /** Removes exactly this listener. */
  off(event: string, fn: Listener, scope: unknown = this): void {
    const name = event.toLowerCase();
    const rest = this.bindings(name).filter(
      (binding) => binding.given !== fn || binding.scope !== scope,
    );
    this.listeners = { ...this.listeners, [name]: rest };
  }

  /** Calls the listeners. If one returns false, the others are skipped, and the result is false. */
  fireEvent(event: string, ...values: unknown[]): boolean {
    if (this.pauses > 0) return true;
    for (const { fn, scope } of this.bindings(event.toLowerCase())) {
      let answer: unknown;
      runSafely(() => {
        answer = fn.apply(scope, values);
      });
      if (answer === false) return false;
    }
    return true;
  }

  /** Calls the listeners, and returns their answers. An exception ends the event. */
  raiseEvent(event: string, ...values: unknown[]): unknown[] {
    const answers: unknown[] = [];
    if (this.pauses > 0) return answers;
    runSafely(() => {
      for (const { fn, scope } of this.bindings(event.toLowerCase())) {
        answers.push(fn.apply(scope, values));
      }
    });
    return answers;
  }

  /** Removes the event's first listener with this scope, all of its listeners, or those of all events. */
  purgeListeners(event?: string, scope?: unknown): void {
    if (!event) this.listeners = {};
    else {
      const name = event.toLowerCase();
      const bound = this.bindings(name);
      const first = bound.find((binding) => binding.scope === scope);
      const rest = scope ? bound.filter((binding) => binding !== first) : [];
      this.listeners = { ...this.listeners, [name]: rest };
    }
  }

  /** Drops all events until `resumeEvents` has been called as often as this. */
  pauseEvents(): void {
    this.pauses += 1;
  }

  resumeEvents(): void {
    this.pauses = Math.max(0, this.pauses - 1);
  }

  /**
   * Listens to an element or to another emitter until this one ends. The second click of a double one reaches only
   * listeners that are marked with `everyTap`.
   */
  listen<Name extends keyof HTMLElementEventMap>(
    target: EventTarget,
    event: Name,
    fn: (event: HTMLElementEventMap[Name]) => void,
    options?: AddEventListenerOptions,
  ): void;
  listen(target: EventTarget | Emitter, event: string, fn: Listener, options?: object): void;
  listen(
    target: EventTarget | Emitter,
    event: string,
    fn: Listener,
    options?: AddEventListenerOptions,
  ): void {
    if (target instanceof Emitter) {
      target.on(event, fn, this);
      this.own(() => target.off(event, fn, this));
    } else this.listenTo(target, event, fn, options);
  }

  protected listenTo(
    target: EventTarget,
    event: string,
    fn: Listener,
    options?: AddEventListenerOptions,
  ): void {
    const listener = event === 'click' ? onFirstTap(fn) : fn;
    target.addEventListener(event, listener, { ...options, signal: this.signal });
  }

  /** Returns a function that cancels the call. */
  later(delay: number, run: () => void): () => void {
    const timer = setTimeout(() => {
      this.timers.delete(timer);
      run();
    }, delay);
    return this.keepTimer(timer);
  }

  every(interval: number, run: () => void): () => void {
    return this.keepTimer(setInterval(run, interval));
  }

  /** Aborts when this emitter ends. */
  get signal(): AbortSignal {
    this.ending ??= new AbortController();
    if (this.hasEnded) this.ending.abort();
    return this.ending.signal;
  }

  get hasEnded(): boolean {
    return this.life.hasEnded;
  }

  own(cleanUp: () => void): void {
    this.life.own(cleanUp);
  }

  whileAlive<Given extends unknown[]>(callback: (...given: Given) => void) {
    return this.life.whileAlive(callback);
  }

  destroy(): void {
    if (this.hasEnded) return;
    this.end();
    this.fireEvent('destroy', this);
    this.purgeListeners();
  }

  /** Ends all that was started. Listeners are still told of the end. */
  protected end(): void {
    this.ending?.abort();
    for (const timer of this.timers) clearTimeout(timer);
    this.timers.clear();
    this.life.end();
  }

  /** An answer that comes late may still ask for a timer after the emitter has ended. */
  private keepTimer(timer: ReturnType<typeof setTimeout>): () => void {
    const cancel = () => {
      clearTimeout(timer);
      this.timers.delete(timer);
    };
    if (this.hasEnded) cancel();
    else this.timers.add(timer);
    return cancel;
  }

  protected addBinding(event: string, binding: Binding): void {
    const name = event.toLowerCase();
    const added = { ...binding, scope: binding.scope ?? this };
    this.listeners = { ...this.listeners, [name]: [...this.bindings(name), added] };
  }

  private bindings(name: string): Binding[] {
    return this.listeners[name] ?? [];
  }
}
