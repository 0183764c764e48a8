import { Emitter, type EmitterSettings } from '../base/emitter';
import type { Window } from './window';

/** The open windows in their order on the page. The one in front is the last. */
export class WindowGroup extends Emitter {
  declare windows: Window[];

  override construct(settings?: EmitterSettings): void {
    super.construct({ windows: [], ...settings } as EmitterSettings);
  }

  getActive(): Window | undefined {
    return this.windows.at(-1);
  }

  /** Adds a window that has just opened. */
  register(window: Window): void {
    this.release(window);
    this.windows.push(window);
  }

  release(window: Window): void {
    this.windows = this.windows.filter((other) => other !== window);
  }

  /** Brings a window in front of the others. A modal one is always in front of them. */
  toFront(window: Window): void {
    if (window.modal || window === this.getActive() || !this.windows.includes(window)) return;
    this.register(window);
    const { element } = window;
    // Boxes that float over the window move with it.
    for (const box of [element, ...element.querySelectorAll<HTMLElement>(':popover-open')]) {
      box.hidePopover();
      box.showPopover();
    }
  }
}

/** The windows of the page. */
export const pageWindows = new WindowGroup();
