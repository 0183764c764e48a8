/*
 * Loads a widget's records through a store and draws them as collapsible sections, one for each
 * value of the first grouping column. The constructor creates the store, which loads by itself; an
 * answer goes through postLoad to processData, which groups it, and on to renderComponent, which
 * replaces the content of the parent. The records on show stay in bd, and each item carries its
 * position there, so that a tap can find its record again.
 */
import { publish } from '#core/registries/publish';
import { listPaths, uniqueColumnPath } from '#core/store/listAnswer';
import { Store } from '#core/store/store';
import type { Fields, StoreRecord } from '#core/store/storeRecord';
import { isEmpty } from '#core/values/kinds';
import { element } from '#kit/document/element';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { type ColumnRecord, columnRecords } from '#kit/lists/columnRecords';
import { lacksRecords } from '#kit/lists/paging';
import { drawChanges } from '#kit/lists/shownChanges';
import { createSection } from '#kit/responsive/collapsible';
import type { FailedLoad } from '#kit/widgets/failedLoad';
import { touchRequests } from '#kit/widgets/requests/touchRequests';
import type { RequestingView } from '#kit/widgets/requests/viewRequest';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import type { AppEventRegistry } from '#workspace/widgets/appEvents';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { contextMenuRenderer } from '../../menus/records/contextMenuRenderer';
import { viewsModel } from '../../menus/viewsModel';
import { clearContent } from '../../widgets/clearContent';
import { noRecordsText } from '../records/noRecordsText';
import { createRecordItem, createRecordList } from '../records/recordItem';
import { formattedDate, shownAmount, shownValue } from '../records/shownValue';

/** The members that the widget's wrapper gives to the view that it builds. */
export interface GroupScope {
  md: ViewMetadata;
  /** The id of the view, which its menus have too. */
  id: string;
  widgetID: string;
  appEvtRegistry: AppEventRegistry;
  accumulate?: boolean;
  /** The `this` of the handler. */
  scope?: unknown;
  extraParamsHandler?: unknown;
  extraParams?: unknown;
  additionalParams?: unknown;
  parent?: HTMLElement;
  serverDateFormat?: string;
  outDateFormat?: string;
  failedLoad?: FailedLoad;
}

/** Values without a text still need a heading. */
const noTitle = '--';

/** Scripts find a record by either attribute. */
const marksOf = (index?: number): Record<string, string> => {
  // Position 0 gives "0". A record without a known position gives an empty text, which openMenu
  // has to tell from 0.
  const text = String(index ?? '');
  return { rec_index: text, 'data-row-index': text };
};

/** Shows the records of a widget in sections, one for each value of a column. */
export class GroupView {
  readonly utilityScope: GroupScope;
  readonly md: ViewMetadata;
  readonly id: string;
  readonly widgetID: string;
  readonly parent?: HTMLElement;
  readonly isContextEnable: boolean;
  declare store: Store;
  bd: StoreRecord[] = [];
  additionalData?: Fields;
  groupingColumns: string[] = [];
  groupingColumnName = '';
  processedGroupedData: ReturnType<Store['getGroupedRecords']> = [];

  constructor({ utilityScope }: { utilityScope: GroupScope }) {
    this.utilityScope = utilityScope;
    this.md = utilityScope.md;
    this.id = utilityScope.id;
    this.widgetID = utilityScope.widgetID;
    this.parent = utilityScope.parent;
    // Read once, when the view is built, so a menu that comes later does not give the items a
    // link.
    this.isContextEnable = !isEmpty(viewsModel.getContextMenuList(this.md.VIEW_ID ?? ''));
    // Comes last, because the store loads by itself, and generateParams and the listeners read the
    // fields set above.
    this.createStore();
  }

  createStore(): void {
    const { FLD_RECORDS_PER_PAGE: bufferSize, FLD_GROUPING_COLUMNS: groupingColumns } = this.md;
    // The listeners are handed over as plain methods and depend on scope for their `this`. The new
    // store is not assigned here; later steps read it from the store field.
    new Store({
      params: this.generateParams(),
      scope: this,
      listeners: {
        load: this.postLoad,
        beforeload: this.preLoad,
        loadfailed: () => this.utilityScope.failedLoad?.tell(),
        postupdate: drawChanges(() =>
          this.postLoad(this.store.consolidatedRecords, this.additionalData),
        ),
      },
      groupEnabled: true,
      groupingColumns,
      containerId: this.widgetID,
      dataController: true,
      id: `store-${this.widgetID}`,
      accumulate: this.utilityScope.accumulate ?? false,
      autoLoad: true,
      reader: { ...listPaths, idProperty: uniqueColumnPath },
      bufferSize,
    });
  }

  generateParams(): Fields {
    const { md: viewMd, widgetID: widgetId, utilityScope } = this;
    const multiView = utilityScope.appEvtRegistry.getMVObj() as RequestingView['multiView'];
    // The request takes the names widgetId and viewMd, which the scope spells widgetID and md, so
    // they are added to the spread scope.
    return viewRequest(touchRequests.group, { ...utilityScope, widgetId, viewMd, multiView });
  }

  /** Scripts may replace this step, which runs before each request. */
  preLoad(_params: Fields): void {}

  postLoad(records: StoreRecord[], additionalData?: Fields): void {
    this.utilityScope.failedLoad?.end();
    this.bd = records;
    this.additionalData = additionalData;
    // Both branches draw, since processData ends in renderComponent too.
    if (records.length > 0) this.processData();
    else this.renderComponent(false);
    const total = Number(this.store.getTotalCount());
    if (!lacksRecords(records.length, total, this.store.params.limit)) return;
    // A group is only complete when all its records are there. With a total of 120 the second
    // request therefore has the limit 120, and reloadData sets its start to 0.
    this.store.updateParams({ limit: total });
    this.reloadData();
  }

  reloadData(): void {
    // The store keeps its start, and would otherwise load the records after those on show.
    this.store.updateParams({ start: 0 });
    this.store.reload();
  }

  /**
   * Only the first column groups: with the columns CITY and TYPE there is one section for each
   * city. An empty text in place of the list counts as no columns, and then renderComponent shows
   * the text for no records.
   */
  processData(): void {
    this.groupingColumns = this.md.FLD_GROUPING_COLUMNS || [];
    const [column = ''] = this.groupingColumns;
    this.groupingColumnName = column;
    this.processedGroupedData = column ? this.store.getGroupedRecords(column) : [];
    this.renderComponent(column !== '');
  }

  renderComponent(hasRecords: boolean): void {
    const { parent } = this;
    if (!parent) return;
    let content = this.getNoRecordText();
    if (hasRecords) {
      // The sections must be built before clearContent runs, because closedTitles reads from the
      // old ones on the page which of them are closed.
      const sections = this.createCollapsibleElements();
      content = element('div', { class: this.md.VIEW_ID ?? '' }, ...sections);
      // One listener serves all items. It hangs on the element of this drawing, so a redraw does
      // not leave the new items with two.
      listen(pageOwner, content, 'click', 'li', (event) => this.openMenu(event));
    }
    clearContent(parent);
    parent.append(content);
  }

  getNoRecordText(): HTMLElement {
    return noRecordsText(this.md);
  }

  createCollapsibleElements(): HTMLElement[] {
    const columns = columnRecords(this.md);
    const groupColumn = columns.find(({ COL_ID }) => COL_ID === this.groupingColumnName);
    // Positions count through bd and not within a group, as openMenu looks them up in bd. If bd
    // holds A, B and C, and a group has A and C, its items get 0 and 2. Should two records share a
    // REC_ID, the later position wins.
    const indexes = new Map(this.bd.map(({ REC_ID }, index) => [REC_ID, index]));
    const closed = this.closedTitles();
    return this.processedGroupedData.map(({ key, values }) => {
      const [first = {}] = values;
      // The heading is formatted like a cell, from the group's first record. Without a column
      // record for the grouping column, the raw key has to do.
      const value = groupColumn ? this.shown(groupColumn, first) : key;
      // Null, undefined and blanks become "--", while the number 0 keeps the title "0". The title
      // is also what closed sections are remembered by, so groups with equal titles share that
      // state.
      const title = String(value ?? '').trim() || noTitle;
      const section = createSection({ title, isOpen: !closed.includes(title) });
      const items = values.map((record) =>
        createRecordItem({
          columns: columns.filter((column) => column !== groupColumn),
          shownOf: (column) => this.shown(column, record),
          marks: marksOf(indexes.get(record.REC_ID)),
          hasLink: this.isContextEnable,
        }),
      );
      section.append(createRecordList(items));
      return section;
    });
  }

  /** What the user has closed stays closed when the records come again. */
  private closedTitles(): (string | null)[] {
    // The page itself holds the closed state, so there is no field to keep in step with it.
    // Without a parent the list is empty.
    const titles = $(this.parent ?? []).find('[data-collapsed="true"] > h3');
    return titles.get().map(({ textContent }) => textContent);
  }

  getFloatValue(value: unknown): unknown {
    return shownAmount(value);
  }

  getDateValue(value: unknown): unknown {
    return formattedDate(
      value,
      this.utilityScope.serverDateFormat,
      this.utilityScope.outDateFormat,
    );
  }

  /**
   * Amounts and dates are formatted from the bare value, all other types from the whole record.
   */
  private shown(column: ColumnRecord, record: StoreRecord): unknown {
    const value = record[column.COL_ID];
    if (column.DATA_TYPE === 'float') return this.getFloatValue(value);
    if (column.DATA_TYPE === 'date') return this.getDateValue(value);
    return shownValue(column, record);
  }

  private openMenu(event: JQuery.TriggeredEvent): void {
    event.preventDefault();
    // An empty attribute has to be sorted out before the conversion: Number('') is 0 and would
    // open the menu of the first record. A position beyond the end of bd finds nothing, and no
    // menu opens.
    const index = event.currentTarget.getAttribute('rec_index');
    // While the store reloads, or after a failed load, the earlier records are still on the screen.
    const record = isEmpty(index) ? undefined : this.bd[Number(index)];
    const { id, widgetID: widgetId } = this;
    if (record) contextMenuRenderer.getContextMenu(id, record, event, { widgetId });
  }
}

publish('vq.lib.view.group', GroupView);
