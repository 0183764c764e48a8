/** In milliseconds. The bank, the consignee and the buyer wait this long before each of their steps. */
const PAUSE = 15 * 1000;

interface Step {
  due: number;
  take: (time: Date) => void;
}

/**
 * The steps of the other side that follow a user's. They are taken at the next request, with the time at which they
 * were due, so the sample needs no timers.
 */
export class Agenda {
  readonly #now: () => Date;
  #steps: Step[] = [];

  constructor(now: () => Date) {
    this.#now = now;
  }

  /** Plans the step that follows one of the user's, or one of the other side's that was due at that time. */
  plan(take: Step['take'], after = this.#now()): void {
    this.#steps.push({ due: after.getTime() + PAUSE, take });
  }

  /** Takes the steps that are due, the earliest first. One of them may plan another. */
  catchUp(): void {
    const now = this.#now().getTime();
    for (;;) {
      const [next] = this.#steps.filter(({ due }) => due <= now).sort((a, b) => a.due - b.due);
      if (!next) return;
      this.#steps = this.#steps.filter((step) => step !== next);
      next.take(new Date(next.due));
    }
  }
}
