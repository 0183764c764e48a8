import { LOGGER } from '#core/log/logger';

export type Step = () => Promise<unknown>;

/** Runs steps of which only the latest counts, while earlier ones may still wait for their answers. */
export class LatestStep {
  private current?: { step: Step };

  /** True while the latest step itself is at work, and false while it waits for an answer. */
  isInside = false;

  /** Returns a function that tells whether the current step is still the latest. */
  watch(): () => boolean {
    const { current } = this;
    return () => this.current === current;
  }

  /** Resolves with true at the end of the step, unless another one has started since. */
  async run(step: Step): Promise<boolean> {
    const own = { step };
    this.current = own;
    try {
      await this.goOn(step);
    } catch (error) {
      LOGGER.error(error);
    }
    if (this.current !== own) return false;
    this.current = undefined;
    return true;
  }

  /** Runs a part of the latest step, such as what follows an answer. */
  goOn<Result>(part: () => Result): Result {
    this.isInside = this.current !== undefined;
    try {
      return part();
    } finally {
      this.isInside = false;
    }
  }

  /** Runs a step that is still running again, since its answers may be older than this call. */
  renew(step: Step): Promise<boolean> {
    return this.run(this.current?.step ?? step);
  }
}
