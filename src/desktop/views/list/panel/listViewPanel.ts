/*
 * Builds a list from the metadata of its view. While it initializes, the panel turns the metadata
 * into settings, derives a selection model, a grid type and the columns from them, and describes
 * one grid that fills it. Once the superclass has run, a filter form can be placed above the grid,
 * and the panel listens for loads, to select rows chosen earlier, and for changes of currency, to
 * pass them on. Fields such as `emptyText` and `forceRespectWidth` are read during initialization,
 * so they have to be set before it.
 */
import { publish } from '#core/registries/publish';
import { ListColumnModel } from '../../../controls/columns/columnModels';
import { type Component, registerType } from '../../../toolkit/base/component';
import type { Row } from '../../../toolkit/data/row';
import { CheckSelection, indexInChosen } from '../../../toolkit/grid/checkSelection';
import type { ColumnEntry } from '../../../toolkit/grid/column';
import type { GridSelection } from '../../../toolkit/grid/gridTypes';
import { Panel } from '../../../toolkit/panel/panel';
import { gridIdOf } from '../../../widgets/header/headerId';
import type { ViewSettings } from '../../view';
import { formColumns } from '../filters/form/formColumns';
import { ListFilterForm } from '../filters/form/listFilterForm';
import { GridFilters } from '../filters/gridFilters';
import type { ListGrid } from '../grid/listGrid';
import type { ListGridSettings, ListOwner } from '../grid/listGridTypes';
import { createNarrowColumns, type NarrowColumnModel } from '../narrow/narrowColumns';
import { ResponsiveGridPlugin } from '../narrow/responsiveGridPlugin';
import { columnsInGroups } from '../nested/nestedColumns';
import type { ListColumnSettings } from '../settings/columnSettings';
import { type DesktopListSettings, desktopListSettings } from '../settings/desktopListSettings';
import { withCurrency } from './currencyHeader';
import { withHeaderWidths } from './headerWidths';
import { actionColumn, contextColumn } from './iconColumns';
import { selectionOf } from './selectionOf';
import './listViewPanel.css';

/** The type of the grid for each type of view. */
const gridTypes: Record<string, string> = {
  PROPERTY: 'propertygrid',
  GROUP: 'groupgrid',
  PAGING: 'paginggrid',
  CLASSIC_GRID: 'simplelivegrid',
  ADVGROUP: 'advgroupinggrid',
  TREEGRID: 'varneltreegrid',
};

/** Turns the metadata of a list into its columns and its grid, which fills the widget. */
export class ListViewPanel extends Panel implements ListOwner {
  /**
   * `declare` adds a type but creates no field, so it can't overwrite a value that the superclass
   * constructor has assigned.
   */
  declare widgetId: string;
  declare viewConf: ViewSettings['viewConf'];
  declare mvConf: ListOwner['mvConf'];
  declare mvh: ListOwner['mvh'];
  showselectedRowsinLookUp?: ListOwner['showselectedRowsinLookUp'];
  /** The type of the grid. */
  declare gridType: string;
  declare cm: ListColumnModel;
  /** The settings of the columns. */
  declare cols: ColumnEntry[];
  declare groupingColumns: string[];
  /** Code that builds a list sets these three for its grid. The last is only for property lists. */
  filterparams?: ListGridSettings['filterparams'];
  emptyText?: string;
  cellActions?: ListGridSettings['plugins'];
  /** True if the columns keep the widths of the metadata. */
  forceRespectWidth?: boolean;
  /** A template for the records of a narrow grid, which replaces the usual one. */
  responsiveTemplate?: string;
  ccySelectHandler?: ViewSettings['ccySelectHandler'];
  /** The settings of all columns, also of those by which the server groups the records. */
  private recordColumns?: ListColumnSettings[];

  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), header: false, layout: 'fit' };
  }

  /**
   * The order matters. The selection model comes before the columns because it may supply the
   * column of boxes. The grid type, columns and column model come before `describeGrid`, which
   * reads them from `this`. The filter form and the listeners need the finished grid, so they
   * follow the call to the superclass.
   */
  override initComponent(): void {
    const settings = desktopListSettings(this.viewConf);
    this.showselectedRowsinLookUp = this.mvConf.showselectedRowsinLookUp;
    const { viewType = '', selectionType, groupingColumns } = settings;
    const selectionModel = selectionOf(selectionType);
    // A missing or unlisted view type falls back to `livegrid`, while PAGING, for example, gives
    // `paginggrid`.
    this.gridType = gridTypes[viewType] ?? 'livegrid';
    this.groupingColumns = groupingColumns;
    this.cols = this.columnsOf(settings, selectionModel);
    this.cm = new ListColumnModel({ columns: this.cols, grpColumns: settings.grpColumns });
    this.items = [this.describeGrid(settings, selectionModel)] as never;
    super.initComponent();
    if (settings.hasFilterForm) this.addFilterForm(settings);
    // Chosen rows can be found just among the rows that the store holds, so the selection is tried
    // again whenever one of these two events fires.
    this.listen(this.grid.store, 'load', () => this.selectChosen());
    this.listen(this.grid.view, 'buffer', () => this.selectChosen());
    // The handler is looked up when the event fires, so one that is set after initialization still
    // gets the call.
    this.listen(this.grid, 'currencychange', (key: string, currency?: string) =>
      this.ccySelectHandler?.(key, currency),
    );
  }

  /**
   * Until the superclass has initialized the panel, the first item is still the plain description
   * from `describeGrid`, so this getter must not be used earlier.
   */
  get grid(): ListGrid {
    return this.items[0] as Component as ListGrid;
  }

  /** The filter above the list may not be applied yet. */
  finishFilter(goOn: () => void): void {
    // With a filter form, the form decides when `goOn` runs. Without one it runs immediately.
    const { topBar } = this;
    if (topBar instanceof ListFilterForm) topBar.finish(goOn);
    else goOn();
  }

  private addFilterForm({ columns }: DesktopListSettings): void {
    const offered = formColumns(this.viewConf, columns);
    // If the metadata asks for a form but no column can be filtered, the list gets no top bar.
    if (!offered.length) return;
    this.topBar = new ListFilterForm({ grid: this.grid, columns: offered });
    this.topBar.owner = this;
  }

  /** Selects the rows that the user of a lookup has chosen before. */
  private selectChosen(): void {
    const { showselectedRowsinLookUp: chosen, grid } = this;
    if (!chosen) return;
    const selection = grid.getSelectionModel();
    // If only one row can be selected, the user may already have chosen another one.
    if (selection.singleSelect && selection.getCount() > 0) return;
    // `indexInChosen` gives a negative number for a row that was not chosen. Chosen values without
    // a row in the store are passed over until a later event finds them.
    const isChosen = (row: Row) => indexInChosen(chosen, row) >= 0;
    selection.selectRecords(grid.store.rows.filter(isChosen), true);
  }

  private columnsOf(settings: DesktopListSettings, selection: GridSelection): ColumnEntry[] {
    const { viewId, viewType, columns, hasContextMenu, groupingColumns } = settings;
    const isGrouped = viewType === 'ADVGROUP';
    // Only a grouped list puts the icons after the data, and there they are last unless the menu
    // column follows. The flag selects the matching title.
    const icons = actionColumn(viewId, isGrouped && !hasContextMenu);
    const keepsWidths = this.forceRespectWidth;
    // The header widths must be set first, because `withHeaderWidths` replaces the width and
    // `withCurrency` adds to it. A header of 50 pixels becomes 50 + 23 = 73, and a currency text
    // of 30 with the button of 20 makes it 123. In the reverse order the room for the currency
    // would be lost.
    const data = (keepsWidths ? columns : withHeaderWidths(columns)).map((column) =>
      withCurrency(column, gridIdOf(this.widgetId)),
    );
    const menus = hasContextMenu ? [contextColumn(viewId)] : [];
    if (isGrouped) {
      // The full set is kept for the grid, since the columns returned below are arranged by group.
      // For other view types `recordColumns` stays undefined.
      this.recordColumns = [...data, ...icons, ...menus] as ListColumnSettings[];
      return columnsInGroups(this.recordColumns, groupingColumns, keepsWidths);
    }
    const boxes = selection instanceof CheckSelection ? [selection.column] : [];
    // For example, this gives checker, ACTION, NO, CITY, CONTEXT.
    return [...boxes, ...icons, ...data, ...menus];
  }

  /** Returns the column in which a narrow grid shows each record. */
  getresponsivecm(selection: GridSelection): NarrowColumnModel | undefined {
    // This reads `gridType` and `cols`, so both must be set before the call.
    return createNarrowColumns({
      gridType: this.gridType,
      columns: this.cols,
      hasBoxes: selection instanceof CheckSelection,
      template: this.responsiveTemplate,
    });
  }

  /**
   * Returns a description, not a grid. It must run after `columnsOf`, which sets `recordColumns`.
   * Without grouping columns `groupingField` is undefined, and at most one of the two expand flags
   * is true. A lookup gets `stateful: false`; for other lists the key is absent, so the grid's own
   * default applies.
   */
  private describeGrid(
    settings: DesktopListSettings,
    selectionModel: GridSelection,
  ): ListGridSettings {
    const { widgetId, cm, mvConf, viewConf } = this;
    // If the view has no metadata, the empty object makes the three codes undefined instead of
    // throwing.
    const { PRODUCT_CODE, SUB_PRODUCT_CODE, FUNCTION_CODE } = viewConf.VIEW_MD ?? {};
    const { viewId, systemViewId, bundleKey, recordType, sortConfig, selectionType, fillColumn } =
      settings;
    return {
      xtype: this.gridType,
      id: gridIdOf(widgetId),
      itemId: gridIdOf(widgetId),
      view_id: viewId,
      systemViewId,
      productCode: PRODUCT_CODE,
      subProductCode: SUB_PRODUCT_CODE,
      functionCode: FUNCTION_CODE,
      bundle: bundleKey,
      extraParamsHandler: mvConf.extraParamsHandler,
      filterparams: this.filterparams,
      emptyText: this.emptyText,
      cellActions: this.cellActions,
      viewFilters: settings.viewFilters,
      gridFilter: new GridFilters(),
      responsivecm: this.getresponsivecm(selectionModel),
      plugins: [new ResponsiveGridPlugin()],
      recordType,
      sortConfig,
      cm,
      selectionModel,
      selectionType,
      fillColumn,
      recordColumns: this.recordColumns,
      groupingColumns: settings.groupingColumns,
      groupableColumns: settings.groupableColumns,
      relPosOfCol: settings.relPosOfCol,
      isGroupModifiable: settings.isGroupModifiable,
      perPage: settings.perPage,
      initialRecords: settings.initialRecords,
      groupingField: settings.groupingColumns[0],
      expandFirstRow: settings.openGroups === 'first',
      expandsAll: settings.openGroups === 'all',
      autoLoadStore: true,
      ...(mvConf.isLookup && { stateful: false }),
    } as ListGridSettings;
  }
}

registerType('listview', ListViewPanel);
publish('varnel.listview.listviewpanel', ListViewPanel);
