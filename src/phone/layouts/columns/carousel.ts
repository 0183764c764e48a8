import { followSwipes } from '#kit/responsive/carousel';
import { element } from './element';

export interface Handles {
  /** "dot" gives a dot for each slide. */
  handler?: string;
  /** Names one more class for the dots. */
  handlerposition?: string;
}

/** Shows one part of a layout at a time. */
export class LayoutCarousel {
  readonly element: HTMLElement;
  private readonly slides: HTMLElement;
  private readonly dots?: HTMLElement;
  private readonly target: string;
  /** Holds the slide on show, and its dot. */
  private active: Element[] = [];

  constructor(layoutId: string, attributes: object, { handler, handlerposition = '' }: Handles) {
    const id = `vq-Carousel-${layoutId}`;
    this.target = `#${id}`;
    this.slides = element('div', { class: 'carousel-inner' });
    this.element = element(
      'div',
      {
        id,
        class: 'carousel slide',
        'data-ride': 'carousel',
        'data-interval': 'false',
        ...attributes,
      },
      this.slides,
    );
    if (handler === 'dot') {
      this.dots = element('ol', { class: `carousel-indicators ${handlerposition}`.trim() });
      this.slides.before(this.dots);
    }
    followSwipes(this.element);
  }

  get hasDots(): boolean {
    return Boolean(this.dots);
  }

  /**
   * A slide's index decides its dot, since slides may arrive in another order. The first that arrives
   * shows until the one with the index 0 does, which may be missing on this device.
   */
  addSlide(slide: Element, place: number): void {
    const isShown = place === 0 || this.slides.childElementCount === 0;
    const dot = element('li', { 'data-target': this.target, 'data-slide-to': place });
    this.dots?.append(dot);
    this.slides.append(slide);
    slide.classList.add('item');
    if (!isShown) return;
    for (const shown of this.active) shown.classList.remove('active');
    this.active = [slide, dot];
    for (const shown of this.active) shown.classList.add('active');
  }

  addArrows(isAmongSlides: boolean): void {
    const arrow = (side: string, step: string, text: string) =>
      element(
        'a',
        {
          class: `${side} carousel-control`,
          href: '#',
          'data-target': this.target,
          'data-slide': step,
        },
        element('span', { class: `flaticon-${text.toLowerCase()}`, 'aria-hidden': true }),
        element('span', { class: 'sr-only' }, text),
      );
    const place = isAmongSlides ? this.slides : this.element;
    place.append(arrow('left', 'prev', 'Previous'), arrow('right', 'next', 'Next'));
  }
}
