/*
 * Runs an interval as long as the wait, and each tick compares the clock with the latest request
 * before it calls.
 */
import type { Listener } from '../events/observable';
import { vq } from '../root';
import { hasPassed } from './hasPassed';

declare global {
  interface VqUtil {
    DelayedTask: typeof DelayedTask;
  }
}

/** Calls a function once, after a delay that each new request restarts. */
export class DelayedTask {
  private wait = 0;
  private requested = 0;
  private timer?: ReturnType<typeof setInterval>;

  constructor(
    private fn?: Listener,
    private scope?: unknown,
    private args?: unknown[],
  ) {}

  delay(wait: number, fn?: Listener, scope?: unknown, args?: unknown[]): void {
    // A running interval keeps its old length, so another wait needs a new one.
    if (wait !== this.wait) this.cancel();
    this.wait = wait;
    this.requested = Date.now();
    this.fn = fn || this.fn;
    this.scope = scope || this.scope;
    this.args = args || this.args;
    // With waits of 100 at 0 and 50, the tick at 100 is too early and the one at 200 calls.
    this.timer ??= setInterval(() => this.callWhenDue(), wait);
  }

  cancel(): void {
    clearInterval(this.timer);
    this.timer = undefined;
  }

  private callWhenDue(): void {
    if (!hasPassed(this.wait, this.requested)) return;
    // Cancelling first lets the function request a new delay, which a later cancel would clear.
    this.cancel();
    this.fn?.apply(this.scope, this.args ?? []);
  }
}

vq.util.DelayedTask = DelayedTask;
