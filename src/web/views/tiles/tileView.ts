/*
 * Shows records as tiles, one page at a time, above a bottom bar. Setup fills the paging fields,
 * mounts the empty view and only then asks for records. Each answer first settles the paging, and
 * tiles are drawn only if the current page exists. The functions of `lists/pages` receive the view
 * itself and share its paging fields, so a change to these fields affects both sides.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { StoreRecord } from '#core/store/storeRecord';
import { element } from '#kit/document/element';
import { preferences } from '#metadata/preferences/preferences';
import { choosePage, keepPage, type PagedView, paginateTable, takePage } from '../../lists/pages';
import { createBottomBar } from '../shared/bottomButtons';
import { drawRecords } from '../shared/recordTemplate';
import { RecordView, templateDelay } from '../shared/recordView';
import { replaceContent } from '../shared/replaceContent';
import { createViewElement, noDataMessage, viewHeading } from '../shared/viewParts';
import './tileView.css';

const defaultPageSize = 10;
/** Without records there is less to wait for. */
const emptyDelay = 100;

/** Shows the records as a catalogue, one page of tiles at a time. */
export class TileView extends RecordView implements PagedView {
  /**
   * `declare` states only the types of these fields. The values come from `initialize` and from
   * the paging functions.
   */
  declare perPage: number;
  declare pageSize: number;
  declare count: number;
  declare currentPage: number;
  declare divId: string;
  declare bbarId: string;
  declare paginationId: string;
  paginationSelector?: JQuery;
  declare paginationTriggered: boolean;

  override initialize(): void {
    const { md, WIDGET_ID } = this;
    const id = `${WIDGET_ID}_${md.getViewId()}`;
    this.divId = `${id}_CATALOG`;
    this.bbarId = `${id}_bbar`;
    this.paginationId = `${id}_pagination`;
    // The metadata goes before the preferences. A size that parses to 0 or to no number at all
    // becomes 10.
    const wanted = md.getRecordsPerPage() || preferences.getDefaultRecsPerPage();
    this.perPage = Number.parseInt(String(wanted), 10) || defaultPageSize;
    this.pageSize = this.perPage;
    this.count = 0;
    this.currentPage = 1;
    this.area = element('div', { class: `${this.divId} context-wrapper web-tiles` });
    const root = createViewElement(this);
    const heading = viewHeading(this, { byHeader: true, outsideContainers: true });
    const buttonClasses = { POSITIVE_BUTTONS: 'bBar-btn', NEGATIVE_BUTTONS: 'bBar-btn' };
    root.append(...heading, this.area, createBottomBar(this, buttonClasses, this.bbarId));
    this.mount(root);
    // The request comes last, since an answer needs the tile area and the paging fields to be in
    // place.
    this.ask('address', this.perPage, () => keepPage(this));
  }

  loadData(records: StoreRecord[]): void {
    // When the page lies beyond the end, the old tiles stay until the answer for the last page
    // arrives.
    if (this.updateBBar()) this.createCatalogItems(records);
  }

  /** Returns false for a page beyond the end, and asks for the last one then. */
  updateBBar(): boolean {
    return takePage(this);
  }

  createCatalogItems(records: StoreRecord[]): void {
    // An answer longer than a page is cut, so 15 records with 12 per page give 12 tiles.
    drawRecords(this, this.templateConfig, records.slice(0, this.perPage), (drawn) => {
      const tiles = drawn.map((content, index) => this.createTile(content, index));
      // Only an answer that was drawn in full gets the mark of a last row: 12 of 12 do, 12 of 15
      // don't. With no records `pop` returns undefined, and the message below takes the place of
      // the tiles.
      const last = tiles.length === records.length ? tiles.pop() : undefined;
      if (last) tiles.push(element('span', { class: 'last-row' }, last));
      replaceContent(this.area, ...(tiles.length > 0 ? tiles : [noDataMessage(this)]));
      this.tellDrawn(tiles.length > 0 ? templateDelay : emptyDelay);
    });
  }

  private createTile(content: DocumentFragment, index: number): HTMLElement {
    const name = `catalog-item-wrapper catalog-item-wrapper_${this.WIDGET_ID}`;
    // The index starts at 0, so the second, fourth and sixth tiles get the other background.
    return element('div', { class: index % 2 ? `${name} alternative-bg` : name }, content);
  }

  paginateTable(): void {
    paginateTable(this);
  }

  handlePaginationClick(page: number, click?: JQuery.TriggeredEvent): void {
    choosePage(this, page, click);
  }

  /** The next request has the new order, and asks for the first page. */
  sortUpdate(fields: unknown): void {
    this.updateParams(fields);
  }
}

// Registering happens on import, so a module that only needs the view type can import this one for
// its effect alone.
VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'TILE' }, TileView);
publish('vq.lib.view.TileView', TileView);
