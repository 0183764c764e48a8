/*
 * Builds layout columns whose widgets sit in a LayoutCarousel. The constructors create the
 * elements in columns, and add then places a widget, either as a slide of its own or in one of the
 * prepared slides.
 */
import { type Handles, LayoutCarousel } from './carousel';
import { element, fullWidth } from './element';
import { NumberedCells } from './numberedCells';

/** Each widget is a slide of its own. */
export class WidgetSlides {
  readonly columns: HTMLElement[];
  private readonly carousel: LayoutCarousel;

  constructor(layoutId: string, handles: Handles) {
    const attributes = { 'data-item-carousel': '', style: { minHeight: '50px' } };
    this.carousel = new LayoutCarousel(layoutId, attributes, handles);
    // Arrows only stand in for missing dots here, and go beside the slides, not among them.
    if (!this.carousel.hasDots) this.carousel.addArrows(false);
    const column = element(
      'div',
      {
        id: 'content-block',
        class: `CAROUSEL-COLUMN ${fullWidth}`,
        'data-layout-id': layoutId,
      },
      this.carousel.element,
    );
    this.columns = [element('div', { ITEM_ID: 'CAROUSEL' }, column)];
  }

  add(widget: Element, { POSITION }: { POSITION?: string }): void {
    // POSITION counts from 1 and slides from 0, so '3' becomes index 2.
    this.carousel.addSlide(widget, Number(POSITION) - 1);
  }
}

/** Each slide holds several widgets, like the cells of a row. */
export class CellSlides {
  readonly columns: HTMLElement[];
  private readonly cells: NumberedCells;

  constructor(count: number, layoutId: string, handles: Handles) {
    const carousel = new LayoutCarousel(layoutId, { 'data-layout-id': layoutId }, handles);
    const slides = Array.from({ length: count }, () =>
      element('div', { class: fullWidth, 'data-layout-id': layoutId }),
    );
    // The empty slides go in first and in order, so slide 0 is the active one before a widget
    // arrives.
    for (const [index, slide] of slides.entries()) carousel.addSlide(slide, index);
    carousel.addArrows(true);
    this.cells = new NumberedCells(slides);
    this.columns = [carousel.element];
  }

  add(widget: Element, record: { POSITION?: string }): void {
    this.cells.add(widget, record);
  }
}
