import { type Listener, type ListenerRecord, Observable } from '#core/events/observable';
import { runSafely } from '#core/log/runSafely';
import { apply } from '#core/values/copy';
import { isFunction } from '#core/values/kinds';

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
export class Emitter extends Observable {
  declare scope?: unknown;
  declare private timers: Set<ReturnType<typeof setTimeout>>;
  declare private ending?: AbortController;
  declare private pauses: number;

  constructor(settings?: object) {
    super(settings);
  }

  override construct(settings: EmitterSettings = {}): void {
    super.construct();
    this.timers = new Set();
    this.pauses = 0;
    const { listeners, ...members } = settings;
    apply(this, members);
    for (const [event, fn] of Object.entries(listeners ?? {})) this.on(event, fn, this.scope);
  }

  override on(event: string, fn: Listener, scope?: unknown, options: ListenOptions = {}): void {
    const { single, delay } = options;
    const emitter = this;
    function run(this: unknown, ...values: unknown[]): unknown {
      if (single) emitter.off(event, fn, scope);
      if (delay === undefined) return fn.apply(this, values);
      emitter.later(delay, () => fn.apply(this, values));
    }
    this.bind(event, { fn: single || delay !== undefined ? run : fn, given: fn, scope });
  }

  override registerListener(event: string, fn: Listener, scope?: unknown): void {
    this.bind(event, { fn, given: fn, scope });
  }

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

  override raiseEvent(event: string, ...values: unknown[]): unknown[] {
    return this.pauses > 0 ? [] : super.raiseEvent(event.toLowerCase(), ...values);
  }

  override purgeListeners(event?: string, scope?: unknown): void {
    super.purgeListeners(event?.toLowerCase(), scope);
  }

  /** Drops all events until `resumeEvents` has been called as often as this. */
  pauseEvents(): void {
    this.pauses += 1;
  }

  resumeEvents(): void {
    this.pauses = Math.max(0, this.pauses - 1);
  }

  /** Listens to an element or to another emitter until this one ends. */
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
    target.addEventListener(event, fn, { ...options, signal: this.signal });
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

  override destroy(): void {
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
    this.endOwned();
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

  protected bind(event: string, binding: Binding): void {
    const name = event.toLowerCase();
    const added = { ...binding, scope: binding.scope ?? this };
    this.listeners = { ...this.listeners, [name]: [...this.bindings(name), added] };
  }

  private bindings(name: string): Binding[] {
    const bound = this.listeners?.[name];
    return (isFunction(bound) ? [] : (bound ?? [])) as Binding[];
  }
}
