import { isFromEdge } from '../document/gestures/gestures';
import { everyTap } from '../document/gestures/repeatedTap';
import { onTap } from '../document/gestures/taps';
import { controlAt } from '../document/markup/controls';
import { isRightToLeft } from '../layouts/direction';
import './carousel.css';

declare global {
  interface GlobalEventHandlersEventMap {
    /** A carousel is about to move to the slide with this index. Whoever cancels the event keeps it where it is. */
    slide: CustomEvent<number>;
    /** A carousel has moved to the slide with this index. */
    slid: CustomEvent<number>;
  }
}

function mark(elements: Element[], index: number): void {
  for (const [other, element] of elements.entries()) {
    element.classList.toggle('active', other === index);
  }
}

/**
 * Shows a slide by its index, or the previous or the next one. The first slide follows the last.
 */
export function slideTo(carousel: Element, wanted: number | 'prev' | 'next'): void {
  const slides = [...carousel.querySelectorAll(':scope > .carousel-inner > .item')];
  const now = slides.findIndex((slide) => slide.classList.contains('active'));
  const next = wanted === 'next' ? now + 1 : Math.max(now, 0) - 1 + slides.length;
  const index = typeof wanted === 'number' ? wanted : next % slides.length;
  const tell = (name: string) =>
    carousel.dispatchEvent(
      new CustomEvent(name, { detail: index, bubbles: true, cancelable: true }),
    );
  if (index === now || !slides[index] || !tell('slide')) return;
  carousel.classList.toggle('backwards', wanted === 'prev' || (wanted !== 'next' && index < now));
  mark(slides, index);
  mark([...carousel.querySelectorAll(':scope > .carousel-indicators > li')], index);
  tell('slid');
}

/**
 * Shows the next slide after a swipe. The innermost carousel takes the swipe. One from the edge of
 * the screen opens the side bar instead.
 */
export function followSwipes(carousel: HTMLElement): void {
  for (const swipe of ['swiperight', 'swipeleft'] as const) {
    carousel.addEventListener(swipe, ({ target, detail }) => {
      const isMeant = controlAt(target as Element, '.carousel') === carousel;
      const isForwards = (swipe === 'swipeleft') !== isRightToLeft();
      if (isMeant && !isFromEdge(detail)) slideTo(carousel, isForwards ? 'next' : 'prev');
    });
  }
}

onTap(
  '.carousel [data-slide], .carousel [data-slide-to]',
  everyTap((control, event) => {
    event.preventDefault();
    const { slide, slideTo: index } = control.dataset;
    const carousel = control.closest('.carousel');
    if (carousel) slideTo(carousel, slide ? (slide as 'prev' | 'next') : Number(index));
  }),
);
