import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { whenRemoved } from '#kit/document/elements/removal';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { isRightToLeft } from '#kit/layouts/direction';
import './slideRow.css';

/** The sizes may be texts, since templates take them from attributes. */
interface SlideRowSettings {
  /** In pixels, like the height. */
  width: number | string;
  height: number | string;
  /** The slides get narrower where fewer than this would fit. */
  least: number | string;
  most: number | string;
}

function createArrow(slides: HTMLElement, step: 1 | -1): HTMLButtonElement {
  const label =
    step > 0 ? frameworkText('LBL_NEXT', 'Next') : frameworkText('LBL_PREVIOUS', 'Previous');
  // An arrow shows when there is more than fits.
  const attributes = { type: 'button', 'aria-label': label, disabled: true };
  const arrow = element('button', attributes, step > 0 ? '›' : '‹');
  arrow.className = 'slide-row__arrow';
  arrow.addEventListener(
    'click',
    everyTap(() => {
      const way = isRightToLeft() ? -step : step;
      slides.scrollBy({ left: way * slides.clientWidth });
    }),
  );
  return arrow;
}

/** An arrow can be pressed while the last slide on its side is out of sight. */
function followEnds(slides: HTMLElement, back: HTMLButtonElement, on: HTMLButtonElement): void {
  const { firstElementChild: first, lastElementChild: last } = slides;
  const observer = new IntersectionObserver(
    (entries) => {
      for (const { target, isIntersecting } of entries) {
        if (target === first) back.disabled = isIntersecting;
        if (target === last) on.disabled = isIntersecting;
      }
    },
    { root: slides, threshold: 0.9 },
  );
  if (first) observer.observe(first);
  if (last) observer.observe(last);
  whenRemoved(slides, () => observer.disconnect());
}

/**
 * Lets the user move through the children of an element, several of which stand side by side. Returns a row with the
 * element and two arrows, which replaces the element on the page.
 */
export function createSlideRow(
  slides: HTMLElement,
  { width, height, least, most }: SlideRowSettings,
): HTMLElement {
  const row = element('div', { class: 'slide-row' });
  const back = createArrow(slides, -1);
  const on = createArrow(slides, 1);
  slides.replaceWith(row);
  row.append(back, slides, on);
  slides.classList.add('slide-row__slides');
  const sizes = { width: `${width}px`, height: `${height}px`, least, most };
  for (const [name, size] of Object.entries(sizes)) {
    row.style.setProperty(`--slide-${name}`, String(size));
  }
  followEnds(slides, back, on);
  return row;
}
