/*
 * Builds a heading and a slider, then asks the server for one page of records. Each answer comes
 * back through loadData, which draws the records as slides and swaps them in for the earlier ones.
 * The arrow then moves through these slides without drawing them again.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { StoreRecord } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { listen } from '#kit/document/listen';
import { positive } from '#kit/lists/paging';
import { slideTo } from '#kit/responsive/carousel';
import type { Mark } from '../shared/recordMarks';
import { drawRecords } from '../shared/recordTemplate';
import { RecordView } from '../shared/recordView';
import { replaceContent } from '../shared/replaceContent';
import { createViewElement, noDataMessage, viewHeading } from '../shared/viewParts';
import './scrollerView.css';

/**
 * Stands in for a page size that isn't positive: '0' from the metadata makes a request for 3
 * records.
 */
const defaultPageSize = 3;

/** Shows one record at a time in a low window, and moves up to the next. */
export class ScrollerView extends RecordView {
  pageSize?: string;
  declare private arrow: HTMLElement;
  declare private frame: HTMLElement;

  override initialize(): void {
    this.pageSize = this.md.getRecordsPerPage();
    const root = createViewElement(this);
    root.append(...viewHeading(this, { outsideContainers: true }), this.createSlider());
    this.mount(root);
    listen(
      this,
      this.arrow,
      'click',
      everyTap(() => slideTo(this.frame, 'next')),
    );
    // Comes last, since an answer needs the area from createSlider and the template that mount has
    // read.
    this.ask('businessCode', positive(this.pageSize) || defaultPageSize);
  }

  loadData(records: StoreRecord[]): void {
    // The callback may run later, once the compiler has loaded. Drawing numbers the records from
    // 0, and by that number a marked element finds its record again.
    drawRecords(this, this.templateConfig, records, (drawn) => {
      const slides = drawn.map((content) =>
        element('div', { class: 'swiper-slide item' }, content),
      );
      // Without records the message becomes the only slide, so it gets the active class as well.
      this.show(slides.length > 0 ? slides : [noDataMessage(this)]);
    });
  }

  /**
   * Leaves out the index of a sub-record, so click and change events carry just the record and the
   * column.
   */
  protected override markOf(element: Element): Mark {
    const { record, columnId } = super.markOf(element);
    return { record, columnId };
  }

  private show(slides: HTMLElement[]): void {
    replaceContent(this.area, ...slides);
    slides[0]?.classList.add('active');
    // Set anew for each answer: two slides show the arrow, while one record or the message alone
    // hides it.
    this.arrow.hidden = slides.length < 2;
  }

  private createSlider(): HTMLElement {
    this.arrow = element('a', {
      id: 'conferences_arrow_up',
      class: 'buttons prev arrow_up',
      href: '#',
      'aria-label': frameworkText('LBL_NEXT', 'Next'),
      hidden: true,
    });
    this.area = element('div', { class: 'swiper-wrapper overview carousel-inner' });
    // Screen readers announce a change in here. The arrow stays outside, so replacing the slides
    // doesn't touch it.
    this.frame = element(
      'div',
      { id: 'conferences_swiper_container', class: 'swiper-container', 'aria-live': 'polite' },
      this.area,
    );
    return element(
      'div',
      {
        id: 'earnings-slider',
        class: 'earnings-slider widgetcontainer companyInterviews web-scroller',
      },
      element('div', { id: 'earning_slider', class: 'earnings-slider' }, this.arrow, this.frame),
    );
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'VERTICAL_SCROLLER_LIST' }, ScrollerView);
publish('vq.lib.view.verticalscollerlistview', ScrollerView);
