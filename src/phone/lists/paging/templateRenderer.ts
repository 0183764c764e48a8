import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { $ } from '#kit/document/jquery';
import { announceFirstDrawing, announceToLaunch } from '#kit/views/viewAnnouncements';
import { showSort } from '../shared/sortIcons';
import '../shared/templateFunctions';
import { ColumnWidths } from './columnWidths';
import { ListEventHandlerRegistry } from './eventHandlers';
import { enableKeyNavigator } from './keyNavigation';
import type { ListRenderDataReady } from './renderState';
import { watchWidth } from './tableWidth';
import { bodyContext, filterContext, footerContext, headerContext } from './templateContexts';
import '../shared/listPages.css';
import '../shared/listTable.css';

declare global {
  interface VqLib {
    listDataRenderer: typeof ListDataRenderer;
  }
}

/**
 * Returns the number of the record that an element shows: a row, its details, or a row of a
 * template.
 */
const numberOf = ({ dataset }: HTMLElement): number =>
  Number(dataset.rowindex ?? dataset.detailsOf ?? dataset.rowIndex);

/** Draws the parts of a paging list, each with its own template, and adds them to the page. */
export class ListDataRenderer {
  readonly handlerRegistryObj: ListEventHandlerRegistry;
  declare listHeaderCont: HTMLElement;
  declare listBodyCont: HTMLElement;
  private widths?: ColumnWidths;
  /**
   * The elements that are not replaced, by their item ids. Searching for one would visit all rows.
   */
  private readonly parts = new Map<string | undefined, HTMLElement>();
  private readonly markerRow = $('<tr class="load-more"></tr>');

  constructor(readonly config: ListRenderDataReady) {
    this.handlerRegistryObj = new ListEventHandlerRegistry(config);
    this.noteParts(this.list);
  }

  private get list(): HTMLElement {
    return this.config.listview.elem;
  }

  private noteParts(drawn: HTMLElement): void {
    for (const part of [drawn, ...drawn.querySelectorAll<HTMLElement>('[data-item-id]')]) {
      this.parts.set(part.dataset.itemId, part);
    }
  }

  private part(name: string): HTMLElement {
    return this.parts.get(name) as HTMLElement;
  }

  draw(file: string, context: object, insert: (markup: string) => void): void {
    this.config.utility.registerTemplateFunctions(context);
    this.config.listview.draw(file, context, insert);
  }

  private fill(name: string, markup: string): void {
    $(this.part(name)).empty().prop('innerHTML', markup);
  }

  /** The frame of the table and its header are drawn only once. */
  withTable(drawRows: () => void): void {
    if (this.listBodyCont) {
      drawRows();
      return;
    }
    const { config } = this;
    const { viewID, rowTempUrl } = config;
    this.draw('listTableWrapper.vqtpl', { viewID, rowTempUrl }, (frame) => {
      this.fill('vq_listWrapper', frame);
      this.noteParts(this.part('vq_listWrapper'));
      this.listHeaderCont = this.part('vq_listHead');
      this.listBodyCont = this.part('vq_listBody');
      config.listview.own(watchWidth(config, this.part('table-wrapper-container')));
      if (config.keepsWidths) {
        this.widths = new ColumnWidths(config.listview, this.part('tableref') as HTMLTableElement);
      }
      this.draw('listHeader.vqtpl', headerContext(config), (head) => {
        this.fill('vq_listHead', head);
        drawRows();
      });
    });
  }

  /** The header is not replaced when the order of the rows changes. */
  showOrder(): void {
    const { actionParams } = this.config;
    showSort(this.list, actionParams);
    for (const cell of this.config.headerCells()) {
      const isSorted = cell.dataset.columnLinked === actionParams.colID;
      cell.classList.toggle('highlight-class', isSorted);
    }
  }

  renderFilters(): void {
    this.draw('listFilterCont.vqtpl', filterContext(this.config), (markup) =>
      this.fill('list-toolbar', markup),
    );
  }

  renderListFooter(): void {
    this.draw('listFooter.vqtpl', footerContext(this.config), (markup) =>
      this.fill('vq_listFoot', markup),
    );
  }

  /** Draws records below the first rows, which are kept up to the given number. */
  renderListBody(records: StoreRecord[], kept: number): void {
    const { config, listBodyCont: body } = this;
    const context = bodyContext(config, records);
    // The list may have become shorter since the last page. It then just ends, without the text for
    // an empty list.
    if (kept > 0) context.NODATA = false;
    const hasEmptyContent = config.rowTempUrl !== '' && Boolean(context.NODATA);
    this.showEmptyContent(hasEmptyContent ? String(context.NODATA_MSG) : undefined);
    if (config.rowTempUrl) {
      this.removeRows(kept);
      const { templateClass, listData: dataStore } = config;
      templateClass.renderListBody({ listBodyData: context, dataStore });
      this.renderLoadMore();
      return;
    }
    this.draw('listBody.vqtpl', context, (markup) => {
      if (kept > 0) this.widths?.keep();
      this.removeRows(kept);
      if (kept === 0) this.widths?.release();
      body.insertAdjacentHTML('beforeend', markup);
      this.widths?.fit(records.length);
      if (config.rowSelection) this.handlerRegistryObj.markAllRowsBox();
      this.renderLoadMore();
      this.announceRows(records);
      enableKeyNavigator(config);
    });
  }

  /**
   * A list with a row template shows the text for an empty list in an element of its own. Without a
   * text, the element is hidden.
   */
  showEmptyContent(text?: string): void {
    const box = $(this.part('vq_empty_content')).toggleClass('hidden', text === undefined);
    if (text !== undefined) box.find('.vq-info_text').text(text);
  }

  clearRows(): void {
    $(this.listBodyCont).empty();
    this.config.templateClass.dropAwaitedRows();
  }

  /**
   * Removes the rows after those that are kept, such as local ones that the server's records
   * replace.
   */
  private removeRows(kept: number): void {
    const { listBodyCont: body } = this;
    if (kept === 0) this.clearRows();
    let last = body.lastElementChild as HTMLElement | null;
    while (last && !(numberOf(last) < kept)) {
      $(last).remove();
      last = body.lastElementChild as HTMLElement | null;
    }
  }

  announceRows(records: StoreRecord[]): void {
    const { config, listBodyCont: elem } = this;
    const { listview, headerCols, templateClass } = config;
    const columns = headerCols.filter(({ TEMPLATE_CONFIG }) => TEMPLATE_CONFIG);
    if (columns.length > 0) templateClass.renderColTemplate(elem, columns, records);
    listview.viewConf.raiseEvent(VWEC.AFTER_TEMPLATE_LOAD, { elem });
    this.announceList();
    listview.keptFocus.giveBack();
  }

  announceList(): void {
    const { listview } = this.config;
    const { viewConf, portlet, elem } = listview;
    announceFirstDrawing(portlet, { viewConf, elem });
    announceToLaunch(listview.widgetId, listview);
  }

  /** The list has a single control for further records, however often it is drawn. */
  private renderLoadMore(): void {
    if (this.part('load-more')) {
      this.showPager();
      return;
    }
    const context: Fields = { IS_PAGING: this.config.viewType === 'PAGING' };
    this.draw('loadMore.vqtpl', context, (markup) => {
      const wrapper = this.part('vq_listWrapper');
      wrapper.insertAdjacentHTML('beforeend', markup);
      this.noteParts(wrapper.lastElementChild as HTMLElement);
      this.showPager();
    });
  }

  /** Shows only the controls that lead to records. While a list can grow, a row marks its end. */
  showPager(): void {
    const { hasNextPage, viewType, actionParams } = this.config;
    const isGrowing = viewType === 'PAGING';
    const hasPreviousPage = !isGrowing && actionParams.currentPage > 1;
    const toggle = (name: string, isShown: boolean) =>
      this.part(name)?.classList.toggle('hidden', !isShown);
    toggle('load-more', hasNextPage || hasPreviousPage);
    toggle('load_next', hasNextPage);
    toggle('load_prev_parent', hasPreviousPage);
    if (isGrowing && hasNextPage) this.markerRow.appendTo(this.listBodyCont);
    else this.markerRow.remove();
  }
}

vq.lib.listDataRenderer = ListDataRenderer;
