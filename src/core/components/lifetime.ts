import { runSafely } from '../log/runSafely';

/** What a part needs of the component that owns it, so that both end together. */
export interface Owner {
  readonly hasEnded: boolean;
  /** Runs the clean-up when the owner ends, or at once if it has ended already. */
  own(cleanUp: () => void): void;
  /** Returns a callback that does nothing once the owner has ended. */
  whileAlive<Given extends unknown[]>(
    callback: (...given: Given) => void,
  ): (...given: Given) => void;
}

/**
 * Collects the clean-ups of a component, or of something that ends earlier, such as one drawing.
 */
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

  /** Runs the latest clean-up first, since later steps may depend on earlier ones. */
  end(): void {
    this.hasEnded = true;
    for (const cleanUp of this.cleanUps.splice(0).reverse()) runSafely(cleanUp);
  }
}
