import { FrameworkWindow } from '../../windows/frameworkWindow';

/** The window of the store. */
export class StoreWindow extends FrameworkWindow {
  /** Closes the window, but first asks a user who would lose a design. "Cancel" does the same. */
  override escape(): void {
    this.leave();
  }
}
