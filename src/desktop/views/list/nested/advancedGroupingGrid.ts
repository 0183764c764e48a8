import { showDialog } from '#core/dialogs/dialog';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import { encode } from '#core/values/encoding';
import { htmlEncode } from '#core/values/texts';
import { inOrder } from '#kit/lists/columns';
import { groupHeader, type ServerGroup } from '#kit/lists/serverGroups';
import { ListColumnModel } from '../../../columns/columnModels';
import { registerType } from '../../../toolkit/base/component';
import type { Row } from '../../../toolkit/data/row';
import { type PreparedLoad, Store } from '../../../toolkit/data/store';
import type { DropDown } from '../../../toolkit/fields/dropDown';
import type { ColumnEntry } from '../../../toolkit/grid/column';
import { GridPanel } from '../../../toolkit/grid/gridPanel';
import type { GridSettings } from '../../../toolkit/grid/gridTypes';
import { registerView } from '../../registerView';
import { GridEvents } from '../../renderer/gridEvents';
import type { GridState } from '../grid/gridState';
import { ListGrid } from '../grid/listGrid';
import type { ListGridSettings } from '../grid/listGridTypes';
import { ListViewPanel } from '../panel/listViewPanel';
import { selectionOf } from '../panel/selectionOf';
import { groupColumnId, type ListColumnSettings } from '../settings/columnSettings';
import type { GroupSettings } from '../settings/groupSettings';
import { DetailGrid } from './detailGrid';
import { groupingFault } from './groupingFault';
import { GroupSelectors } from './groupSelectors';
import {
  columnsInGroups,
  coveredIds,
  type GroupColumnSettings,
  innerColumns,
  recordColumns,
} from './nestedColumns';
import { RowExpander } from './rowExpander';
import './advancedGroupingGrid.css';

/** Holds the value of each group in which a row lies by the id of its column, the outermost first. */
type GroupHeaders = Record<string, string>;

/** Nested lists take their columns from it. */
interface ColumnSource {
  cols: GroupColumnSettings[];
}

/** Is below each open row, and takes the nested list. */
const boxClass = 'ux-row-expander-box';
const rowBody = `<div class="${boxClass}"></div>`;

/** Nested lists look like a part of the one around them. */
const look: GridSettings = {
  header: false,
  hasHeaderMenu: false,
  movesColumns: false,
  showsHeaders: false,
  striped: true,
  hasColumnLines: true,
};

/**
 * Shows groups of records, as the server has made them. Each opens into the groups of the next level, and the
 * innermost ones into their records.
 *
 * Events: "onRowExpand" (grid, group, headers), "onRowCollapse" (grid, headers, column), and for the records in a
 * group "advGrpGridChildRowClick" and "advGrpGridChildContextClick" (inner grid, row, event).
 */
export class AdvancedGroupingGrid extends ListGrid {
  declare expander: RowExpander;
  declare groupingColumns?: string[];
  declare groupableColumns?: GroupSettings['groupableColumns'];
  declare relPosOfCol?: GroupSettings['relPosOfCol'];
  declare isGroupModifiable?: GroupSettings['isGroupModifiable'];
  /** Holds the settings of all columns, also of those by which the records are grouped. */
  declare recordColumns: ListColumnSettings[];
  /** Holds the columns by which the records are grouped now. */
  declare private grouping: string[];
  declare private groupSelectors: GroupSelectors;

  protected override derive(settings: ListGridSettings): object {
    return {
      ...super.derive(settings),
      cls: 'vq-list-grid ADV_GROUP_GRID',
      recordColumns: [],
      striped: true,
      hasColumnLines: true,
    };
  }

  override initComponent(): void {
    this.recordType = [...(this.recordType ?? []), { name: groupColumnId }];
    this.grouping = this.groupingColumns ?? [];
    super.initComponent();
    this.selectionModel.lock();
    this.expander = this.cm.columnAt(0) as RowExpander;
    this.expander.tpl = rowBody;
    this.expander.init(this);
    this.openGroups(this.expander);
    this.groupSelectors = new GroupSelectors(this);
    this.on('viewready', () => this.handleViewReady());
  }

  override afterRender(): void {
    super.afterRender();
    this.groupSelectors.place();
  }

  handleViewReady(): void {
    const isFiltered = this.store.baseParams.IS_FILTER_FORM && !this.isDataAvailable();
    this.view.showEmptyText(frameworkText(isFiltered ? 'FILTER_NO_DATA_MSG' : 'LOADING'));
  }

  /** Describes the columns as the user has arranged them. */
  get cols(): GroupColumnSettings[] {
    const described = columnsInGroups(this.recordColumns, this.grouping);
    return this.cm.columns.map(({ id, width, hidden }) => ({
      ...described.find((column) => column.id === id),
      width,
      hidden,
    }));
  }

  /** The columns that the groups have in their titles are on show, too. */
  override getState(): ReturnType<ListGrid['getState']> {
    const state = super.getState();
    const covered = coveredIds(this.recordColumns, this.grouping);
    const [expander, group, ...others] = state._colProperties;
    const entries = [
      ...[expander, group].filter((entry) => entry !== undefined),
      ...covered.map((id) => ({ _id: id, _hidden: 'N' as const, _dataindex: id, _position: 0 })),
      ...others,
    ];
    const _colProperties: GridState['_colProperties'] = entries.map((entry, place) => ({
      ...entry,
      _position: place + 1,
    }));
    return { ...state, _colProperties };
  }

  /** Returns the columns of a nested list. One without an expander holds records. */
  updateColModel(
    columns: GroupColumnSettings[],
    groupHeaders: GroupHeaders,
    expander?: RowExpander,
  ): ColumnEntry[] {
    const levels = Object.keys(groupHeaders).length;
    return expander ? [expander, ...innerColumns(columns, levels)] : recordColumns(columns, levels);
  }

  /** Shows the groups of the next level. */
  getGrid(
    source: ColumnSource,
    rows: object[],
    place?: HTMLElement,
    groupHeaders: GroupHeaders = {},
  ): GridPanel {
    const expander = new RowExpander({
      tpl: rowBody,
      actAsTree: true,
      prevGroupHeader: { ...groupHeaders },
      triggerExpand: this.expander.triggerExpand,
    });
    const columns = () => this.updateColModel(source.cols, groupHeaders, expander);
    const grid = new GridPanel({
      ...look,
      cls: 'ag-inner-grid-wrap',
      highlightsRows: false,
      store: new Store({ data: rows, reader: { idProperty: 'id' } }),
      cm: new ListColumnModel({ columns: columns() }),
      selectionModel: selectionOf(''),
      plugins: [expander],
    });
    this.openGroups(expander);
    this.lineUp(grid, columns);
    grid.on('rowclick', (...given: unknown[]) => this.fireEvent('rowclick', ...given));
    place?.classList.add('ag-inner-grid');
    if (place) grid.render(place);
    return grid;
  }

  /** Shows the records of a group, for which it asks the server. */
  getChildGrid(
    source: ColumnSource,
    _group: ServerGroup,
    place: HTMLElement,
    groupHeaders: GroupHeaders,
  ): GridPanel {
    const columns = () => this.updateColModel(source.cols, groupHeaders);
    const grid = new DetailGrid({
      ...look,
      cls: 'ag-inner-grid-wrap-final',
      cm: new ListColumnModel({ columns: columns() }),
      selectionModel: selectionOf(this.selectionType ? 'ROW_SINGLE' : ''),
      prepareLoad: (options) => this.askForRecords(options, groupHeaders),
    });
    this.lineUp(grid, columns);
    grid.on('contextmenu', (event: Event) => this.childGridRowContext(grid, event));
    grid.on('rowclick', (_grid, row: number, event: Event) =>
      this.childGridRowClick(grid, row, event),
    );
    const { mvConf, viewConf } = (this.owner ?? {}) as Partial<ListViewPanel>;
    // Links, clicks and menus of the records work as in any list.
    if (mvConf && viewConf) new GridEvents(grid, mvConf, viewConf);
    place.classList.add('ag-inner-grid-final');
    grid.render(place);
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

  /** Has the selectors in the title bar, by which the user groups the records, the outermost first. */
  get grpSelectorComp(): DropDown[] {
    return this.groupSelectors.selectors;
  }

  getGrpSelectorComp(): DropDown[] {
    return this.groupSelectors.create();
  }

  changeGrouping(selector: DropDown): void {
    this.groupSelectors.change(selector);
  }

  /** Says whether the records can be grouped by these columns, and tells the user why not. */
  validateSelection(columns: string[]): boolean {
    const fault = groupingFault(columns, this.relPosOfCol);
    if (fault) this.showMessage(fault);
    return !fault;
  }

  showMessage(text: string): void {
    const title = frameworkText('LBL_WARNING', 'Warning');
    showDialog({ dialogType: 'WARNING', title, message: htmlEncode(text) });
  }

  destroyGrpSelectorComp(): void {
    this.groupSelectors.destroy();
  }

  /** Asks for the groups by these columns. The others get a place in the list. */
  groupBy(columns: string[]): void {
    this.grouping = columns;
    this.store.baseParams.GROUPS = encode({ COLUMN_IDS: columns });
    const known = this.cm.columns.filter(({ id }) => id !== groupColumnId);
    const next = columnsInGroups(this.recordColumns, columns).map(
      (column) => known.find(({ id }) => id === column.id) ?? column,
    );
    const ids = this.cm.columns.map(({ id }) => id);
    this.cm.setConfig(inOrder<ColumnEntry>(next, ids, ({ id }) => String(id)));
    if (this.rendered) this.refresh();
  }

  private openGroups(expander: RowExpander): void {
    const headersOf = ({ json }: Row): GroupHeaders => {
      const { columnId, value } = groupHeader(json as ServerGroup);
      return { ...expander.prevGroupHeader, [columnId]: value };
    };
    expander.on('expand', (_expander, record: Row, body: HTMLElement) => {
      const group = record.json as ServerGroup & { IS_LEAF?: string };
      const place = body.querySelector(`.${boxClass}`) as HTMLElement;
      if (!group.CHILD && group.IS_LEAF === 'true') {
        this.getChildGrid(this, group, place, headersOf(record));
      } else this.getGrid(this, group.CHILD ?? [], place, headersOf(record));
      this.fireEvent('onRowExpand', this, group, headersOf(record));
    });
    expander.on('collapse', (_expander, record: Row) => {
      const { columnId } = groupHeader(record.json as ServerGroup);
      this.fireEvent('onRowCollapse', this, headersOf(record), columnId);
    });
  }

  /** The columns of a nested list stay below those of this one, whatever the user does with them. */
  private lineUp(grid: GridPanel, columns: () => ColumnEntry[]): void {
    for (const event of ['widthchange', 'hiddenchange', 'columnmoved', 'configchange']) {
      grid.listen(this.cm, event, () => grid.cm.setConfig(columns()));
    }
  }

  /** The records of a group pass the same filters as the groups, and show the same currency. */
  private askForRecords({ params }: PreparedLoad, groupHeaders: GroupHeaders): void {
    const { GROUPS: _, ...fields } = this.store.baseParams;
    const page = { ...params };
    this.completeRequest(Object.assign(params, fields, page));
    Object.assign(params, { DATA_REQ_TYPE: 'CHILDDATA', GROUP_FILTERS: encode(groupHeaders) });
  }
}

registerType('advgroupinggrid', AdvancedGroupingGrid);
registerView('ADVGROUP', ListViewPanel);
publish('varnel.listview.advancegroupinggrid', AdvancedGroupingGrid);
