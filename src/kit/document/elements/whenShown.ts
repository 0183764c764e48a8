import type { Owner } from '#core/components/lifetime';
import { sizeWatcher } from './sizeWatcher';

/** In a closed slide or a folded widget, an element has no size that could be read. */
export const isHidden = (element: Element): boolean => element.getClientRects().length === 0;

/** Calls back as soon as the user opens what hides the element. */
export function whenShown(owner: Owner, element: Element, callback: () => void): void {
  const watcher = sizeWatcher(owner, () => {
    if (isHidden(element)) return;
    watcher.disconnect();
    callback();
  });
  watcher.observe(element);
}
