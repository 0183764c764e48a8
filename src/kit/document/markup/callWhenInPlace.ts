import { isString } from '#core/values/kinds';
import type { WindowContent } from '#workspace/contract/window';
import { afterCleaner } from './cleaner';

interface ShownWindow {
  message?: WindowContent;
  items?: WindowContent;
  isOpen(): boolean;
}

/**
 * Runs the callback of `show` once the content is in place, since it may fill in an element of the message. A text has no
 * elements before the cleaner has loaded, and the user may close the window until then.
 */
export function callWhenInPlace(window: ShownWindow, callback?: () => void): void {
  const { message, items = message } = window;
  const run = () => {
    if (window.isOpen()) callback?.call(window);
  };
  if (isString(items) && items.includes('<')) afterCleaner(run);
  else run();
}
