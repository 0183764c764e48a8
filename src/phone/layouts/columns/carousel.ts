import { frameworkText } from '#core/texts/frameworkText';
import { followSwipes } from '#kit/responsive/carousel';
import { element } from './element';
import './carousel.css';

export interface Handles {
  /** With "dot", each slide has a dot. */
  handler?: string;
  /** One more class for the dots. */
  handlerposition?: string;
}

/** Shows one part of a layout at a time. */
export class LayoutCarousel {
  readonly element: HTMLElement;
  private readonly slides: HTMLElement;
  private readonly dots?: HTMLElement;
  private readonly target: string;
  /** The current slide and its dot. */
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
   * Slides may be added in any order, so the index of a slide determines its dot. The first one
   * added is shown until the one with the index 0 is there, which may be missing on this device.
   */
  addSlide(slide: Element, index: number): void {
    const isShown = index === 0 || this.slides.childElementCount === 0;
    const dot = element('li', { 'data-target': this.target, 'data-slide-to': index });
    this.dots?.append(dot);
    this.slides.append(slide);
    slide.classList.add('item');
    if (!isShown) return;
    for (const shown of this.active) shown.classList.remove('active');
    this.active = [slide, dot];
    for (const shown of this.active) shown.classList.add('active');
  }

  addArrows(isAmongSlides: boolean): void {
    const arrow = (side: string, icon: string, step: string, text: string) =>
      element(
        'a',
        {
          class: `${side} carousel-control`,
          href: '#',
          'data-target': this.target,
          'data-slide': step,
        },
        element('span', { class: `flaticon-${icon}`, 'aria-hidden': true }),
        element('span', { class: 'sr-only' }, text),
      );
    const container = isAmongSlides ? this.slides : this.element;
    container.append(
      arrow('left', 'previous', 'prev', frameworkText('LBL_PREVIOUS', 'Previous')),
      arrow('right', 'next', 'next', frameworkText('LBL_NEXT', 'Next')),
    );
  }
}
