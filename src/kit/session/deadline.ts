/** Longer waits would run out at once. */
const longest = 2 ** 31 - 1;

/** A timer by the clock: a phone stops the ordinary ones while the app is in the background. */
export class Deadline {
  private timer?: ReturnType<typeof setTimeout>;
  private end = Number.POSITIVE_INFINITY;

  constructor(private readonly run: () => void) {}

  /** Starts it anew when it runs already. */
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
