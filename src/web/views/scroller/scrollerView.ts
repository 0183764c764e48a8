import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { StoreRecord } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { endWith } from '#kit/document/endWith';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { slideTo } from '#kit/responsive/carousel';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { marked, markOf } from '../shared/recordMarks';
import { drawRecords } from '../shared/recordTemplate';
import { createPlace, noDataMessage, viewHeading } from '../shared/viewPlace';
import { ViewRecords } from '../shared/viewRecords';
import { viewRequest } from '../shared/viewRequest';
import { WebView } from '../shared/webView';
import './scrollerView.css';

const defaultPageSize = 3;

type PageEvent = Pick<JQuery.TriggeredEvent, 'currentTarget'>;

/** Shows one record at a time in a low window, and moves up to the next. */
export class ScrollerView extends WebView {
  declare loaded: boolean;
  declare pageSize?: string;
  declare contextMenu: ReturnType<WidgetMetadata['getContextMenu']>;
  declare templateConfig?: string;
  declare private records: ViewRecords;
  declare private arrow: HTMLElement;
  declare private frame: HTMLElement;
  declare private slides: HTMLElement;

  override initialize(): void {
    const { elem, md } = this;
    this.loaded = false;
    this.pageSize = md.getRecordsPerPage();
    this.contextMenu = md.getContextMenu();
    this.templateConfig = md.getViewMD()?.TEMPLATE_CONFIG;
    const place = createPlace(this);
    this.addItem(place);
    place.append(...viewHeading(this, { outsideContainers: true }), this.createSlider());
    elem.append(place);
    endWith(this, place);
    listen(this, this.arrow, 'click', () => slideTo(this.frame, 'next'));
    listen(this, this.slides, 'click', marked.action, (event) => this.handleClick(event));
    listen(this, this.slides, 'change', marked.input, (event) => this.handleInputChange(event));
    this.records = new ViewRecords(this, {
      request: viewRequest(this, 'businessCode'),
      pageSize: this.pageSize || defaultPageSize,
      show: (records) => this.loadData(records),
    });
  }

  reloadData(): void {
    this.loaded = false;
    this.records.reload();
  }

  loadData(records: StoreRecord[]): void {
    this.loaded = true;
    if (records.length === 0) this.show([noDataMessage(this)]);
    else {
      drawRecords(this, this.templateConfig, records, (drawn) =>
        this.show(drawn.map((content) => element('div', { class: 'swiper-slide item' }, content))),
      );
    }
  }

  handleClick({ currentTarget }: PageEvent): void {
    const { record, columnId } = markOf(currentTarget, this.store);
    this.viewConf.raiseEvent(VWEC.CELL_CLICK, { record, columnId });
  }

  handleInputChange({ currentTarget }: PageEvent): void {
    const { record, columnId } = markOf(currentTarget, this.store);
    if (record && columnId) record[columnId] = currentTarget.value;
    this.viewConf.raiseEvent(VWEC.CELL_DATA_CHANGE, { record, columnId });
  }

  private show(slides: HTMLElement[]): void {
    $(this.slides)
      .empty()
      .append(...slides);
    slides[0]?.classList.add('active');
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
    this.slides = element('div', { class: 'swiper-wrapper overview carousel-inner' });
    this.frame = element(
      'div',
      { id: 'conferences_swiper_container', class: 'swiper-container', 'aria-live': 'polite' },
      this.slides,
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
