/*
 * Shows records in one table that lasts as long as the view, while its rows change with each
 * answer. The frame is built from the metadata before the records are asked for, and loadData then
 * fills the body. A click on a sortable head leads to a new request, whose answer comes back
 * through loadData, so the rows are not reordered here. Clicks on cells and menu entries are
 * raised as events with the record they belong to.
 */
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { StoreRecord } from '#core/store/storeRecord';
import { VRB } from '#core/texts/resourceBundle';
import { element } from '#kit/document/element';
import { listen } from '#kit/document/listen';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { type ColumnOrder, listenToHead, sortBy } from '../../lists/table/sorting';
import { isOnCell, menuCell, messageRow } from '../../lists/table/tableCells';
import { type TableColumn, tableColumns } from '../../lists/table/tableColumns';
import { headRows, markOrder } from '../../lists/table/tableHead';
import type { Mark } from '../shared/recordMarks';
import { type AtElement, RecordView } from '../shared/recordView';
import { replaceContent } from '../shared/replaceContent';
import { createViewElement, viewHeading, viewTitle } from '../shared/viewParts';
import { outlookCell } from './outlookCells';
import './outlookView.css';

/** Shows records in a table with ratings and price targets, which the server sorts. */
export class OutlookView extends RecordView {
  declare grid: HTMLTableElement;
  declare contextMenu: ReturnType<WidgetMetadata['getContextMenu']>;
  declare private columns: TableColumn[];
  declare private tbody: HTMLTableSectionElement;

  override initialize(): void {
    const { md } = this;
    this.contextMenu = md.getContextMenu();
    this.columns = tableColumns(md);
    // Needs the menu and the columns set above, and makes the area that the heading and the
    // listeners below use.
    this.createTable();
    const root = createViewElement(this);
    root.append(...viewHeading(this, { byHeader: true }), this.area);
    this.mount(root);
    // All listeners sit on the area, so replacing the rows needs no new ones.
    listenToHead(this, this.area, (head, order) => this.handlesort(head, order));
    listen(this, this.area, 'click', 'td[record_curr]', (event) => {
      if (isOnCell(event)) this.handleCellClick(event as AtElement);
    });
    listen(this, this.area, 'click', '.wux-type-menu > a', (event) =>
      this.handleContextClick(event),
    );
    this.ask('businessCode', md.getRecordsPerPage());
  }

  loadData(records: StoreRecord[]): void {
    const { store, grid, tbody } = this;
    LOGGER.info(`${this.WIDGET_ID} has ${records.length} of ${store?.getTotalCount()} records.`);
    // The mark follows the parameters kept in the store, so the head changes together with the
    // rows and not already at the click.
    markOrder(grid, store?.getParams() ?? {});
    const rows = records.map((record, position) => this.createRow(record, position));
    // An empty answer gives a single row with a message, so the table doesn't stand without a body
    // row.
    replaceContent(tbody, ...(rows.length > 0 ? rows : [this.createMessage()]));
    this.records?.askForRest();
  }

  /**
   * Only the order counts; the head that was clicked isn't needed.
   */
  handlesort(_head: Element, order: ColumnOrder): void {
    sortBy(this, order);
  }

  handleCellClick({ currentTarget }: AtElement): void {
    this.viewConf.raiseEvent(VWEC.CELL_CLICK, this.markOf(currentTarget));
  }

  handleContextClick(event: JQuery.TriggeredEvent): void {
    // Keeps the browser from following the link that the menu entry is.
    event.preventDefault();
    const MENU_ID = event.currentTarget.getAttribute('menu-id');
    this.viewConf.raiseEvent(VWEC.CONTEXT_CLICK, { ...this.markOf(event.currentTarget), MENU_ID });
  }

  /** Business code gets only the record, whichever of its cells was clicked. */
  protected override markOf(cell: Element): Mark {
    // The inherited mark also tells the column, which is dropped here for cell clicks and menu
    // clicks alike.
    const { record } = super.markOf(cell);
    return { record };
  }

  private createTable(): void {
    const { columns, contextMenu } = this;
    // The empty head cell stands above the menus. It has the same condition as the menu cell in
    // createRow, and the two have to stay in step or head and rows would differ in width.
    const heads = headRows(columns, [], contextMenu.length > 0 ? [element('td')] : []);
    this.tbody = element('tbody');
    this.grid = element(
      'table',
      { class: 'web-table web-outlook', 'aria-label': viewTitle(this) },
      element('thead', {}, ...heads),
      this.tbody,
    );
    this.area = element('div', { class: 'web-table-scroller side-scroller' }, this.grid);
  }

  /**
   * The position is the index in the loaded list, counted from 0. It is written into the row and
   * its cells, and a click finds its record by it.
   */
  private createRow(record: StoreRecord, position: number): HTMLTableRowElement {
    const { columns, contextMenu } = this;
    const cells = columns.map((column) => outlookCell(column, record, position));
    if (contextMenu.length > 0) {
      // The text of the first cell tells the menus of different rows apart: the entry CALL in the
      // row of B is named "CALL, B". Without columns that text is empty.
      cells.push(menuCell(contextMenu, position, cells[0]?.textContent ?? ''));
    }
    return element('tr', { class: 'earn-up-text', record_curr: position }, ...cells);
  }

  private createMessage(): HTMLTableRowElement {
    const message = element('div');
    const text = VRB.getFWBundleValue('MSG_NO_DATA_NOW') || 'No data avilable at this time.';
    // Both texts may hold markup, so they are joined first and pass through cleanMarkup together
    // before they are parsed. A widget without its own text adds nothing.
    message.innerHTML = cleanMarkup(text + (this.rb?.LBL_EMPTY ?? ''));
    return messageRow(message);
  }
}

// Runs on import, so loading this module for its effect alone is enough to make the view
// available.
VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'OUTLOOK' }, OutlookView);
publish('vq.lib.view.outlook', OutlookView);
