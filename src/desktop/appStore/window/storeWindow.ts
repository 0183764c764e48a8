import { askToCancel } from '#forms/containers/cancelQuestion';
import { FrameworkWindow } from '../../windows/frameworkWindow';
import type { Manager } from './manager';

/** The window of the store. Escape closes it, but first asks a user who would lose a design. */
export class StoreWindow extends FrameworkWindow {
  declare storeManager?: Manager;

  protected override escape(): void {
    const close = () => this.close();
    if (this.storeManager?.hasChanges()) askToCancel(close);
    else close();
  }
}
