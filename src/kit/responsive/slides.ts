/*
 * Turns the children of an element into a carousel: they move into an inner wrapper, one of them
 * is marked as active, and a list of dots is built to match. The wrapper and the list are found
 * again by their classes, so a repeated call reuses them and takes in what now stands beside them.
 * The dots are built anew each time, while the active slide is kept.
 */
import { followSwipes } from './carousel';
import './slides.css';

function addPart(carousel: Element, name: string, className: string): HTMLElement {
  const part = document.createElement(name);
  part.className = className;
  carousel.append(part);
  return part;
}

/**
 * Looks at direct children alone, so the parts of a carousel nested in a slide aren't taken for
 * this one's.
 */
const partOf = (carousel: Element, className: string): HTMLElement | null =>
  carousel.querySelector(`:scope > .${className}`);

/**
 * The attribute counts from 0 and the label from 1: the third dot has slideTo "2" and the label
 * "3".
 */
function createDot(index: number, isActive: boolean): HTMLElement {
  const dot = document.createElement('li');
  dot.dataset.slideTo = String(index);
  dot.classList.toggle('active', isActive);
  const button = document.createElement('button');
  button.type = 'button';
  button.ariaLabel = String(index + 1);
  dot.append(button);
  return dot;
}

/**
 * Shows the children of an element one at a time, with a dot for each. A swipe shows the next one.
 * Call it again when children have been added or slides removed.
 */
export function showSlides(carousel: HTMLElement): void {
  // This must be read before addPart makes the wrapper. Afterwards it would be false even on the
  // first call, and no swipe would be followed.
  const isNew = !partOf(carousel, 'carousel-inner');
  const children = [...carousel.children];
  const slides = partOf(carousel, 'carousel-inner') ?? addPart(carousel, 'div', 'carousel-inner');
  const dots =
    partOf(carousel, 'carousel-indicators') ?? addPart(carousel, 'ol', 'carousel-indicators');
  if (isNew) {
    carousel.classList.add('carousel');
    followSwipes(carousel);
  }
  // Earlier slides are inside the wrapper already, so the new ones go behind them in their own
  // order.
  slides.append(...children.filter((child) => child !== slides && child !== dots));
  for (const slide of slides.children) slide.classList.add('item');
  // If the active slide has been removed, the first one takes over. Without slides this is null,
  // and no dot is made.
  const shown = slides.querySelector(':scope > .active') ?? slides.firstElementChild;
  shown?.classList.add('active');
  dots.replaceChildren(
    ...Array.from(slides.children, (slide, index) => createDot(index, slide === shown)),
  );
  dots.hidden = slides.children.length < 2;
}
