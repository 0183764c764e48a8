import type { Owner } from '#core/components/lifetime';
import { runSafely } from '#core/log/runSafely';
import type { WaitingCall } from '#forms/manager/callQueue';

/** Waiting calls run this many milliseconds after the drawing. */
const delay = 100;

/** Holds the calls that reach a field before it is drawn. While calls wait, later ones join them. */
export class FieldQueue {
  readonly calls: WaitingCall[] = [];
  private timer?: ReturnType<typeof setTimeout>;
  private isPassing = false;

  constructor(private readonly field: Owner & { formCompRendered: boolean }) {
    field.own(() => clearTimeout(this.timer));
  }

  get mustWait(): boolean {
    return !this.field.formCompRendered || (this.calls.length > 0 && !this.isPassing);
  }

  add(call: WaitingCall): void {
    if (this.field.hasEnded) return;
    this.calls.push(call);
    this.schedule();
  }

  /** Runs a step whose own calls go ahead of the waiting ones, and then sees to those. */
  pass(step: () => void): void {
    const wasPassing = this.isPassing;
    this.isPassing = true;
    runSafely(step);
    this.isPassing = wasPassing;
    this.schedule();
  }

  /** A call may start a redraw. The rest then waits for that drawing. */
  replay(): void {
    clearTimeout(this.timer);
    this.timer = undefined;
    this.pass(() => {
      while (this.canReplay) {
        const { fn, scope, args } = this.calls.shift() as WaitingCall;
        runSafely(() => fn.apply(scope, args));
      }
    });
  }

  private get canReplay(): boolean {
    return this.calls.length > 0 && this.field.formCompRendered && !this.field.hasEnded;
  }

  private schedule(): void {
    if (this.canReplay && !this.isPassing) this.timer ??= setTimeout(() => this.replay(), delay);
  }
}
