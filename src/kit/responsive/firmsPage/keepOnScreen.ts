import { listen } from '../../document/listen';
import type { WindowInFirmsPage } from './firmsPage';

const moving = 'scroll resize animationend transitionend';

/**
 * Keeps a window on the screen. Another firm may move or filter the body of its page, if only while it fades in. Whatever
 * is fixed then lies on the whole page, and in the middle of a long one nobody would see it.
 */
export function keepOnScreen(element: HTMLElement, { lifetime }: WindowInFirmsPage): void {
  if (element.parentElement !== document.body) return;
  const place = () => {
    // A keyboard on the screen hides a part of it.
    const hiddenPart = (edge: 'above' | 'below') =>
      Number.parseFloat(getComputedStyle(element).getPropertyValue(`--hidden-${edge}`)) || 0;
    element.style.margin = '0';
    const { top, bottom } = element.getBoundingClientRect();
    const above = hiddenPart('above') - top;
    const below = hiddenPart('below') + bottom - innerHeight;
    element.style.margin = `${above}px 0 ${below}px`;
  };
  place();
  listen(lifetime, window, moving, place);
}
