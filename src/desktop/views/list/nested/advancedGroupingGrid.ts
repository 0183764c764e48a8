import { showDialog } from '#core/dialogs/dialog';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { encode } from '#core/values/encoding';
import { htmlEncode } from '#core/values/texts';
import { inOrder } from '#kit/lists/columns';
import type { ServerGroup } from '#kit/lists/serverGroups';
import type { ColumnState } from '#workspace/contract/listView';
import { registerType } from '../../../toolkit/base/component';
import type { DropDown } from '../../../toolkit/fields/dropDown';
import type { ColumnEntry } from '../../../toolkit/grid/column';
import { ColumnModel } from '../../../toolkit/grid/columnModel';
import type { GridPanel } from '../../../toolkit/grid/gridPanel';
import { registerView } from '../../registerView';
import { ListGrid } from '../grid/listGrid';
import type { ListGridSettings } from '../grid/listGridTypes';
import { ListViewPanel } from '../panel/listViewPanel';
import { groupColumnId, type ListColumnSettings } from '../settings/columnSettings';
import type { GroupSettings } from '../settings/groupSettings';
import { groupingFault } from './groupingFault';
import { GroupSelectors } from './groupSelectors';
import {
  columnsInGroups,
  coveredColumns,
  type GroupColumnSettings,
  innerColumns,
  otherWidth,
  recordColumns,
} from './nestedColumns';
import { type ColumnSource, type GroupHeaders, NestedGrids, rowBody } from './nestedGrids';
import { RecordSelection } from './recordSelection';
import type { RowExpander } from './rowExpander';
import './advancedGroupingGrid.css';

/**
 * Shows groups of records, as the server has made them. Each opens into the groups of the next level, and the
 * innermost ones into their records.
 *
 * Events: "onRowExpand" (grid, group, headers), "onRowCollapse" (grid, headers, column), and for the records in a
 * group "advGrpGridChildRowClick" and "advGrpGridChildContextClick" (inner grid, row, event).
 */
export class AdvancedGroupingGrid extends ListGrid {
  declare selectionModel: RecordSelection;
  declare expander: RowExpander;
  groupingColumns?: string[];
  groupableColumns?: GroupSettings['groupableColumns'];
  relPosOfCol?: GroupSettings['relPosOfCol'];
  isGroupModifiable?: GroupSettings['isGroupModifiable'];
  /** The settings of all columns, also of those by which the records are grouped. */
  declare recordColumns: ListColumnSettings[];
  /** The ids of the columns by which the records are grouped now. */
  declare grouping: string[];
  /** Those of the last groups that have come. */
  declare private shownGrouping: string[];
  declare private nested: NestedGrids;
  declare private groupSelectors: GroupSelectors;

  protected override derive(settings: ListGridSettings): object {
    return {
      ...super.derive(settings),
      cls: 'vq-list-grid ADV_GROUP_GRID',
      recordColumns: [],
      viewSettings: { fitting: { leastWidth: otherWidth } },
    };
  }

  override initComponent(): void {
    this.recordType = [...(this.recordType ?? []), { name: groupColumnId }];
    this.grouping = this.groupingColumns ?? [];
    this.shownGrouping = this.grouping;
    this.selectionModel = new RecordSelection();
    super.initComponent();
    this.expander = this.cm.columnAt(0) as RowExpander;
    this.expander.tpl = rowBody;
    this.expander.init(this);
    this.nested = new NestedGrids(this);
    this.nested.follow(this.expander);
    this.groupSelectors = new GroupSelectors(this);
    this.on('viewready', () => this.handleViewReady());
  }

  /**
   * Also adds filters for the columns by which the records are grouped, since these become visible when the user
   * chooses others.
   */
  override onRender(parent: HTMLElement, before: Node | null): void {
    const { gridFilter, recordColumns: columns } = this;
    gridFilter?.addFilters(new ColumnModel(columns.filter(({ id }) => !gridFilter.getFilter(id))));
    super.onRender(parent, before);
  }

  override afterRender(): void {
    super.afterRender();
    this.groupSelectors.attach();
  }

  handleViewReady(): void {
    const isFiltered = this.store.baseParams.IS_FILTER_FORM && !this.isDataAvailable();
    this.view.showEmptyText(frameworkText(isFiltered ? 'FILTER_NO_DATA_MSG' : 'LOADING'));
  }

  /** The settings of the columns, with the user's own widths and order. */
  get cols(): GroupColumnSettings[] {
    const described = columnsInGroups(this.recordColumns, this.grouping);
    return this.cm.columns.map(({ id, width, hidden }) => ({
      ...described.find((column) => column.id === id),
      width,
      hidden,
    }));
  }

  override valuesOf(field: string): unknown[] {
    return this.nested.valuesOf(field);
  }

  /** Exports and saved views also need the columns that stand in the titles of the groups. */
  override getState(): ReturnType<ListGrid['getState']> {
    const state = super.getState();
    const covered = coveredColumns(this.recordColumns, this.grouping).map(({ id, hidden }) => ({
      _id: id,
      _hidden: hidden ? ('Y' as const) : ('N' as const),
      _dataindex: id,
    }));
    const _colProperties = state._colProperties
      .toSpliced(2, 0, ...(covered as ColumnState[]))
      .map((column, index) => ({ ...column, _position: index + 1 }));
    return { ...state, _colProperties };
  }

  /** Returns the columns of a nested list. If it has no expander, it shows records. */
  updateColModel(
    columns: GroupColumnSettings[],
    groupHeaders: GroupHeaders,
    expander?: RowExpander,
  ): ColumnEntry[] {
    const levels = Object.keys(groupHeaders).length;
    return expander ? [expander, ...innerColumns(columns, levels)] : recordColumns(columns, levels);
  }

  /** Makes a list with the groups of the next level. */
  getGrid(
    source: ColumnSource,
    rows: object[],
    parent?: HTMLElement,
    groupHeaders: GroupHeaders = {},
  ): GridPanel {
    const grid = this.nested.createGroups(source, rows, groupHeaders);
    parent?.classList.add('ag-inner-grid');
    if (parent) grid.render(parent);
    return grid;
  }

  /** Makes a list with the records of a group, which it loads from the server. */
  getChildGrid(
    source: ColumnSource,
    _group: ServerGroup,
    parent: HTMLElement,
    groupHeaders: GroupHeaders,
  ): GridPanel {
    const grid = this.nested.createRecords(source, groupHeaders);
    parent.classList.add('ag-inner-grid-final');
    grid.render(parent);
    return grid;
  }

  childGridRowContext(grid: GridPanel, event: Event): void {
    event.preventDefault();
    const target = event.target as Element;
    const row = grid.view.rowOf(target);
    if (row === false || grid.view.columnOf(target) === false) return;
    this.fireEvent('advGrpGridChildContextClick', grid, row, event);
  }

  childGridRowClick(grid: GridPanel, row: number, event: Event): void {
    event.preventDefault();
    this.fireEvent('advGrpGridChildRowClick', grid, row, event);
  }

  /** The selectors in the title bar, by which the user groups the records, the outermost first. */
  get grpSelectorComp(): DropDown[] {
    return this.groupSelectors.selectors;
  }

  getGrpSelectorComp(): DropDown[] {
    return this.groupSelectors.create();
  }

  changeGrouping(selector: DropDown): void {
    this.groupSelectors.change(selector);
  }

  /** Returns the header of a column, also of one by which the records are grouped. */
  titleOf(columnId: string): string {
    return this.recordColumns.find(({ id }) => id === columnId)?.header ?? columnId;
  }

  /** Says whether the records can be grouped by these columns, and tells the user why not. */
  validateSelection(columns: string[]): boolean {
    const fault = groupingFault(columns, this.relPosOfCol, (id) => this.titleOf(id));
    if (fault === undefined) return true;
    this.showMessage(fault);
    return false;
  }

  showMessage(text: string): void {
    const title = frameworkText('LBL_WARNING', 'Warning');
    showDialog({ dialogType: 'WARNING', title, message: htmlEncode(text) });
  }

  destroyGrpSelectorComp(): void {
    this.groupSelectors.destroy();
  }

  /** Loads the groups by these columns. After a failure, the groups on show stay, and so do their columns. */
  groupBy(columns: string[]): void {
    this.arrangeColumns(columns);
    if (!this.rendered) return;
    this.store.load({
      callback: (_rows, _options, isLoaded) => {
        if (isLoaded) {
          this.shownGrouping = columns;
          return;
        }
        this.arrangeColumns(this.shownGrouping);
        this.groupSelectors.showGrouping();
      },
    });
  }

  /** All columns that don't group the records are visible in the list. */
  private arrangeColumns(columns: string[]): void {
    this.grouping = columns;
    this.store.baseParams.GROUPS = encode({ COLUMN_IDS: columns });
    const known = this.cm.columns.filter(({ id }) => id !== groupColumnId);
    const next = columnsInGroups(this.recordColumns, columns).map(
      (column) => known.find(({ id }) => id === column.id) ?? column,
    );
    const ids = this.cm.columns.map(({ id }) => id);
    this.cm.setConfig(inOrder<ColumnEntry>(next, ids, ({ id }) => String(id)));
    this.view.layout();
  }
}

registerType('advgroupinggrid', AdvancedGroupingGrid);
registerView('ADVGROUP', ListViewPanel);
publish('varnel.listview.advancegroupinggrid', AdvancedGroupingGrid);
