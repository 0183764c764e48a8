import { Emitter, type EmitterSettings } from '../base/emitter';
import type { Window } from './window';

/** Keeps the open windows in order. The one in front stands last. */
export class WindowGroup extends Emitter {
  declare windows: Window[];

  override construct(settings?: EmitterSettings): void {
    super.construct({ windows: [], ...settings } as EmitterSettings);
  }

  getActive(): Window | undefined {
    return this.windows.at(-1);
  }

  /** Enters a window that has just opened. */
  register(window: Window): void {
    this.release(window);
    this.windows.push(window);
  }

  release(window: Window): void {
    this.windows = this.windows.filter((other) => other !== window);
  }

  /** Lays an open window over the others. A modal one has been over them all along. */
  toFront(window: Window): void {
    if (window.modal || window === this.getActive() || !this.windows.includes(window)) return;
    this.register(window);
    const { element } = window;
    // What floats over the window comes along.
    for (const box of [element, ...element.querySelectorAll<HTMLElement>(':popover-open')]) {
      box.hidePopover();
      box.showPopover();
    }
  }
}

/** The windows of the page. */
export const pageWindows = new WindowGroup();
