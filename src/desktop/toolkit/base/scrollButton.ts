import type { Emitter } from './emitter';
import { createIconButton } from './iconButton';
import './scrollButton.css';

/**
 * Makes a button that scrolls a row, by so many pixels or by most of what shows. The keys reach all that
 * stands there without it, so readers don't hear of it.
 */
export function createScrollButton(
  owner: Emitter,
  scroller: HTMLElement,
  way: 'back' | 'on',
  distance?: number,
): HTMLElement {
  const button = createIconButton(`x-tool vq-scroll-${way}`);
  button.tabIndex = -1;
  button.ariaHidden = 'true';
  owner.listen(button, 'click', () => {
    const isForward = (way === 'on') === (getComputedStyle(scroller).direction === 'ltr');
    const step = distance ?? scroller.clientWidth * 0.8;
    scroller.scrollLeft += isForward ? step : -step;
  });
  return button;
}
