import { runSafely } from '../log/runSafely';

/** A part needs this much of the component that owns it, in order to end together with it. */
export interface Owner {
  readonly hasEnded: boolean;
  /** Runs the clean-up when the owner ends, or at once if it has ended already. */
  own(cleanUp: () => void): void;
  /** Returns a callback that does nothing once the owner has ended. */
  whileAlive<Given extends unknown[]>(
    callback: (...given: Given) => void,
  ): (...given: Given) => void;
}

/** Collects the clean-ups of a component, or of something shorter-lived such as one drawing. */
export class Lifetime implements Owner {
  hasEnded = false;
  private readonly cleanUps: (() => void)[] = [];

  own(cleanUp: () => void): void {
    if (this.hasEnded) cleanUp();
    else this.cleanUps.push(cleanUp);
  }

  whileAlive<Given extends unknown[]>(callback: (...given: Given) => void) {
    return (...given: Given): void => {
      if (!this.hasEnded) callback(...given);
    };
  }

  /** Runs the latest clean-up first, since what was opened later may depend on the earlier. */
  end(): void {
    this.hasEnded = true;
    for (const cleanUp of this.cleanUps.splice(0).reverse()) runSafely(cleanUp);
  }
}
