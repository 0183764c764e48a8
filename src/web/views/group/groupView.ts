/*
 * Draws the records of the store as a tree table whose outer rows stand for shared values and
 * whose leaves stand for records. The frame is built once, while each answer to the request
 * reaches loadData, which makes a new table, fills it, opens the groups that were open before and
 * then settles the boxes. Building rows is left to GroupRows and the logic of boxes to TreeChecks;
 * both belong to one table and are replaced with it. Listeners sit on the scrolling area, which
 * outlives the tables.
 */
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { StoreRecord } from '#core/store/storeRecord';
import { type Group, groupBy } from '#core/values/lists';
import { element } from '#kit/document/element';
import { listen } from '#kit/document/listen';
import { isTicked } from '#kit/lists/cells';
import { keepGroups } from '#kit/lists/keepGroups';
import { isOnCell } from '../../lists/table/tableCells';
import { columnWithId, tableColumns } from '../../lists/table/tableColumns';
import { headBoxCell, headRows } from '../../lists/table/tableHead';
import { dataTypes } from '../../widgets/dataTypes/dataTypes';
import { recordOf } from '../shared/recordMarks';
import { type AtElement, RecordView } from '../shared/recordView';
import { replaceContent } from '../shared/replaceContent';
import { createViewElement, noDataMessage, viewHeading, viewTitle } from '../shared/viewParts';
import { GroupRows } from './groupRows';
import { boxMark, TreeChecks } from './treeChecks';
import { drawnGroups, toggleRow } from './treeRows';
import './groupView.css';

/** Shows records as a tree, grouped by the values that they have in common. */
export class GroupView extends RecordView {
  declare grid: HTMLTableElement;
  declare thead: HTMLTableSectionElement;
  declare tbody: HTMLTableSectionElement;
  /**
   * The outermost group comes first, and its rows have level 0. An empty list makes loadData draw
   * plain records.
   */
  declare groupedCols: string[];
  /** Empty when the rows have no check boxes. */
  declare selectionModel: string;
  declare colTypeMap: Record<string, string>;
  declare private rows: GroupRows;
  declare private checks: TreeChecks;

  override initialize(): void {
    const { FLD_GROUPING_COLUMNS, FLD_SELECTION_TYPE, INITIAL_RECORDS_COUNT } =
      this.md.getViewMD() ?? {};
    this.groupedCols = [...(FLD_GROUPING_COLUMNS || [])];
    // Any other selection type becomes '', which leaves out the boxes, their listeners and the
    // settling after a load.
    this.selectionModel = FLD_SELECTION_TYPE === 'ROW_MULTIPLE' ? FLD_SELECTION_TYPE : '';
    // An empty body stands in until the first createTable, so that drawnGroups has something to
    // search from the start.
    this.tbody = element('tbody');
    this.area = element('div', { class: 'web-table-scroller side-scroller' });
    const root = createViewElement(this);
    root.append(...viewHeading(this, { byHeader: true }), this.area);
    this.mount(root);
    this.bindRows();
    this.ask('businessCode', Number(INITIAL_RECORDS_COUNT));
  }

  loadData(records: StoreRecord[]): void {
    const { store, groupedCols, selectionModel } = this;
    if (!store) return;
    // The store selects records by number, and the new records have the same numbers.
    store.removeEntireSelectedData();
    // The selection is rebuilt from the answer: of two records with one ticked, only that one's
    // REC_CURR is added.
    for (const { CHECKED, REC_CURR = '' } of records) {
      if (isTicked(CHECKED)) store.addSelectedData(REC_CURR);
    }
    this.colTypeMap = dataTypes.getColumnTypeMap();
    // This has to come before createTable replaces the body. The function reads the field at each
    // call, so it finds the old rows before the change and the new ones after it.
    const restoreGroups = keepGroups(() => drawnGroups(this.tbody));
    this.createTable();
    // TreeChecks keeps the body that it is given, so it has to be made after the new table.
    this.checks = new TreeChecks(this.tbody, store);
    const [first] = groupedCols;
    if (records.length === 0) this.area.append(noDataMessage(this));
    else if (first) this.draw({ result: groupBy(records, first), level: 0 });
    else this.tbody.append(...this.rows.ofRecords(records));
    restoreGroups();
    // Groups take their state from the boxes of drawn rows, so this has to follow the drawing.
    if (selectionModel) this.updateNodeCheckboxStateAll();
    this.records?.askForRest();
  }

  /**
   * Only appends, so the body has to be new or empty if the groups are not to appear beside
   * earlier ones.
   */
  draw({ result, level }: { result: Group<StoreRecord>[]; level: number }): void {
    this.tbody.append(...this.rows.ofGroups(result, level));
  }

  /**
   * Works upwards and expects the row's own box to be set already. Checking the last unchecked
   * record of three also checks their group and goes on to the one around it; unchecking one
   * unchecks all groups above.
   */
  updateNodeCheckboxState(row: HTMLTableRowElement, isChecked: boolean): void {
    this.checks.settleAbove(row, isChecked);
  }

  /**
   * With two grouping columns it settles level 1 and then level 0, since outer groups read the
   * boxes of inner ones.
   */
  updateNodeCheckboxStateAll(): void {
    this.checks.settleGroups(this.groupedCols.length);
  }

  toggleAll(isChecked: boolean): void {
    this.checks.checkAll(isChecked);
  }

  /**
   * A record's row changes the store itself; a group's row passes the state down until it reaches
   * records, hidden ones too.
   */
  performCheck(nodeId: string | undefined, isChecked: boolean): void {
    this.checks.checkBelow(nodeId, isChecked);
  }

  override handleClick(event: AtElement): void {
    const { record, columnId } = this.markOf(event.currentTarget);
    LOGGER.info(`A click on the column ${columnId} of the record ${record?.REC_ID}.`);
    super.handleClick(event);
  }

  handleCellClick({ currentTarget }: AtElement): void {
    this.viewConf.raiseEvent(VWEC.CELL_CLICK, this.recordsOf(currentTarget));
  }

  handleContextClick(event: JQuery.TriggeredEvent): void {
    // The menu entry is a link, which the browser would otherwise follow.
    event.preventDefault();
    const MENU_ID = event.currentTarget.getAttribute('menu-id');
    this.viewConf.raiseEvent(VWEC.CONTEXT_CLICK, {
      ...this.recordsOf(event.currentTarget),
      MENU_ID,
    });
  }

  /** In this view the store also holds the records inside a record. */
  private recordsOf(cell: Element) {
    const subRecord = this.store?.getAt(cell.getAttribute('sub_record_curr') ?? '');
    return { record: recordOf(cell, this.store), subRecord };
  }

  private createTable(): void {
    const { md, groupedCols, selectionModel } = this;
    const hasBoxes = selectionModel !== '';
    const menu = md.getContextMenu();
    // Grouping columns go to GroupRows separately: grouping by CITY a table of CITY and NAME
    // leaves NAME as its only ordinary column.
    const columns = tableColumns(md).filter(({ id }) => !groupedCols.includes(id));
    const groupedBy = groupedCols.map((id) => columnWithId(md, id));
    this.rows = new GroupRows({ columns, groupedBy, hasBoxes, menu });
    // Sorting is turned off in copies, so GroupRows gets the columns unchanged. The cells for
    // boxes and menu depend on the same values as those of the rows.
    const heads = headRows(
      columns.map((column) => ({ ...column, isSortable: false })),
      hasBoxes ? [headBoxCell()] : [],
      menu.length > 0 ? [element('td')] : [],
    );
    this.thead = element('thead', {}, ...heads);
    this.tbody = element('tbody');
    this.grid = element(
      'table',
      { class: 'web-table web-tree', 'aria-label': viewTitle(this) },
      this.thead,
      this.tbody,
    );
    replaceContent(this.area, this.grid);
  }

  /**
   * Runs once for all tables: the handlers read the current body and checks when an event comes.
   */
  private bindRows(): void {
    const { area } = this;
    listen(this, area, 'click', '.web-tree__toggle', ({ currentTarget }) =>
      toggleRow(this.tbody, currentTarget),
    );
    listen(this, area, 'click', 'td[record_curr]', (event) => {
      if (isOnCell(event)) this.handleCellClick(event as AtElement);
    });
    listen(this, area, 'click', '.wux-type-menu > a', (event) => this.handleContextClick(event));
    if (!this.selectionModel) return;
    listen(this, area, 'change', 'thead [data-chk-all]', ({ currentTarget }) =>
      this.toggleAll(currentTarget.checked),
    );
    // The way down comes first, so that the store and the boxes below are up to date before the
    // groups above are settled. Setting a box from code fires no change event, so this doesn't
    // start itself again.
    listen(this, area, 'change', `tbody ${boxMark}`, ({ currentTarget }) => {
      const row = currentTarget.closest('tr');
      this.performCheck(row.dataset.ttId, currentTarget.checked);
      this.updateNodeCheckboxState(row, currentTarget.checked);
    });
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'GROUP' }, GroupView);
publish('vq.lib.view.groupview', GroupView);
