/*
 * Overrides one step of the shared link, so that its taps raise CLICK without a wait.
 */
import { followTaps } from '#kit/fields/base/taps';
import { Hyperlink as SharedHyperlink } from '#kit/fields/link/hyperlink';

/** Raises CLICK at once. */
export class Hyperlink extends SharedHyperlink {
  protected override followLink(): void {
    followTaps(this, this.link, 0);
  }
}
