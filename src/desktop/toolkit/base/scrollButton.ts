import { everyTap } from '#kit/document/gestures/repeatedTap';
import type { Emitter } from './emitter';
import { createIconButton } from './iconButton';
import { isMirrored } from './isMirrored';
import './scrollButton.css';

export type ScrollWay = 'back' | 'on';

/** Scrolls a row by so many pixels, or by most of its visible part. */
export function scrollRow(
  scroller: HTMLElement,
  way: ScrollWay,
  distance = scroller.clientWidth * 0.8,
): void {
  const isToRight = (way === 'on') !== isMirrored(scroller);
  scroller.scrollLeft += isToRight ? distance : -distance;
}

/** Makes a button that scrolls a row. Screen readers skip it, since the keys reach the whole row without it. */
export function createScrollButton(
  owner: Emitter,
  scroller: HTMLElement,
  way: ScrollWay,
  distance?: number,
): HTMLElement {
  const button = createIconButton(`x-tool vq-scroll-${way}`);
  button.tabIndex = -1;
  button.ariaHidden = 'true';
  owner.listen(
    button,
    'click',
    everyTap(() => scrollRow(scroller, way, distance)),
  );
  return button;
}
