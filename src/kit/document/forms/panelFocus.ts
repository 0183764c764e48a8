import { Lifetime } from '#core/components/lifetime';
import { takeBackKeyFirst, tellOpening } from '#device/lifeCycle/backKey';
import { dropSecondTap } from '../gestures/dropSecondTap';
import { listen } from '../listen';

/**
 * Moves the focus into a panel that has slid in over the page. The panel closes on Escape, on the
 * back key, and when the focus moves on to the page. The returned function ends that, and gives the
 * focus back.
 */
export function focusPanel(panel: HTMLElement, close: () => void): () => void {
  const opener = document.activeElement as HTMLElement | null;
  const lifetime = new Lifetime();
  dropSecondTap();
  panel.tabIndex = -1;
  panel.focus({ preventScroll: true });
  listen(lifetime, window, 'hashchange', close);
  const takeBackKey = () => {
    const isOnPage = panel.isConnected;
    close();
    return isOnPage;
  };
  lifetime.own(takeBackKeyFirst(takeBackKey));
  tellOpening();
  listen(lifetime, panel, 'keydown', ({ key }) => {
    if (key === 'Escape') close();
  });
  listen(lifetime, panel, 'focusout', ({ originalEvent }) => {
    const next = (originalEvent as FocusEvent | undefined)?.relatedTarget as Element | null;
    if (next && !panel.contains(next)) close();
  });
  return () => {
    const hasFocus = panel.contains(document.activeElement);
    lifetime.end();
    dropSecondTap();
    if (hasFocus) opener?.focus({ preventScroll: true });
  };
}
