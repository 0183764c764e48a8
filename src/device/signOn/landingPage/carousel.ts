import { isAtRest } from '../../display/carouselRest';

const showTime = 6000;

/**
 * The pictures are side by side in a strip, which the browser scrolls and snaps. This adds a dot
 * for each picture, and moves the strip on while the user does not touch or point at it.
 */
export function startCarousel(carousel: HTMLElement): void {
  const strip = carousel.querySelector('.strip') as HTMLElement;
  const pictures = [...strip.children];
  const prefersRest = matchMedia('(prefers-reduced-motion: reduce)');
  let shown = 0;
  let timer: ReturnType<typeof setTimeout> | undefined;

  const show = (position: number) =>
    strip.scrollTo({
      left: position * strip.clientWidth,
      behavior: prefersRest.matches ? 'auto' : 'smooth',
    });

  const dots = pictures.map((_, position) => {
    const dot = document.createElement('button');
    dot.type = 'button';
    dot.ariaLabel = `Picture ${position + 1} of ${pictures.length}`;
    dot.addEventListener('click', () => show(position));
    return dot;
  });
  const row = document.createElement('div');
  row.className = 'dots';
  row.append(...dots);
  carousel.append(row);

  const moveOn = () => {
    if (!isAtRest(carousel) && !document.hidden) show((shown + 1) % pictures.length);
    waitForNext();
  };

  const waitForNext = () => {
    clearTimeout(timer);
    timer = setTimeout(moveOn, showTime);
  };

  const markShown = () => {
    shown = Math.round(strip.scrollLeft / strip.clientWidth);
    dots.forEach((dot, position) => {
      dot.ariaCurrent = String(position === shown);
    });
    waitForNext();
  };

  strip.addEventListener('scroll', markShown, { passive: true });
  markShown();
}
