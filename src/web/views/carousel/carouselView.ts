/*
 * Draws a widget's records through its template and puts each result on a slide. The frame with
 * the title is mounted once, and each load replaces only the content of the area below it.
 * Listeners are told after every drawing, also when there were no records.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { StoreRecord } from '#core/store/storeRecord';
import { element } from '#kit/document/element';
import { drawRecords } from '../shared/recordTemplate';
import { RecordView } from '../shared/recordView';
import { replaceContent } from '../shared/replaceContent';
import { createSlideRow } from '../shared/slideRow';
import { galleryTitle, noDataMessage, viewTitle } from '../shared/viewParts';

const sizes = { width: 200, height: 200, least: 1, most: 4 };

/** Shows each record on a slide, with up to four of them side by side. */
export class CarouselView extends RecordView {
  override initialize(): void {
    // Has to exist before the records are asked for, because loadData puts its content there.
    this.area = element('div');
    const title = galleryTitle('products-gallery-title', viewTitle(this));
    const heading = element('div', { class: 'brand-menu' }, title);
    this.mount(element('div', { class: 'content-brands' }, heading, this.area));
    this.ask('businessCode');
  }

  loadData(records: StoreRecord[]): void {
    drawRecords(this, this.templateConfig, records, (drawn) => {
      const slides = drawn.map((content) => element('div', {}, content));
      const id = `${this.WIDGET_ID}_${this.md.getViewId()}_CAROUSEL`;
      // The message takes the place of the slides inside the same element, so the id can be found
      // in both cases.
      const shown = element('div', { id }, ...(slides.length > 0 ? slides : [noDataMessage(this)]));
      replaceContent(this.area, slides.length > 0 ? createSlideRow(shown, sizes) : shown);
      // Comes last, so that listeners find the new content in the page.
      this.tellDrawn();
    });
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'CAROUSEL' }, CarouselView);
publish('vq.lib.view.CarouselView', CarouselView);
