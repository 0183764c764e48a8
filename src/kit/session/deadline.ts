/** With a longer delay, a browser's timer would run out at once. */
const longest = 2 ** 31 - 1;

/**
 * A timer that goes by the clock, because a phone stops ordinary timers while the app is in the
 * background.
 */
export class Deadline {
  private timer?: ReturnType<typeof setTimeout>;
  private end = Number.POSITIVE_INFINITY;

  constructor(private readonly run: () => void) {}

  /** Restarts the timer if it is running. */
  start(delay: number): void {
    this.cancel();
    this.end = Date.now() + delay;
    this.timer = setTimeout(() => this.runOut(), Math.min(delay, longest));
  }

  cancel(): void {
    clearTimeout(this.timer);
    this.end = Number.POSITIVE_INFINITY;
  }

  get isRunning(): boolean {
    return this.end !== Number.POSITIVE_INFINITY;
  }

  /** Checks the deadline when the app returns from the background. */
  checkClock(): void {
    if (Date.now() >= this.end) this.runOut();
  }

  private runOut(): void {
    this.cancel();
    this.run();
  }
}
