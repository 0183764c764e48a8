import type { RequestParams } from '#core/server/requestConfig';
import type { Plugin } from '../../../toolkit/base/component';
import type { SortInfo } from '../../../toolkit/data/store';
import type { GridSettings } from '../../../toolkit/grid/gridTypes';
import type { Panel } from '../../../toolkit/panel/panel';
import type { MultiViewHeader } from '../../../widgets/header/headerTypes';
import type { ChosenRecords, MultiView } from '../../../widgets/multiView/multiViewTypes';
import type { FilterRow, GridFilterPlugin } from '../filters/filterTypes';
import type { NarrowColumnModel } from '../narrow/narrowColumns';
import type { GridStore, RecordField } from '../store/gridStore';

/** The panel around a grid, with the members that the grid needs. */
export interface ListOwner extends Panel {
  /** The widget. Its item id is that of the widget, by which handlers are found. */
  mvConf: MultiView;
  mvh: MultiViewHeader;
  /** The records that a lookup has chosen so far. */
  showselectedRowsinLookUp?: ChosenRecords;
}

/** The settings from which the panel builds every list grid. Server scripts may build one, too. */
export interface ListGridSettings extends GridSettings {
  /** Only scripts give one. Its requests have no fields of a widget. */
  store?: GridStore;
  /** The id of the widget, followed by "__GRID". */
  id: string;
  view_id?: string;
  /** The beginning of the keys for texts that show when there are no records. */
  systemViewId?: string;
  productCode?: string;
  subProductCode?: string;
  functionCode?: string;
  /** The key of the widget's bundle. */
  bundle?: string;
  emptyText?: string;
  /** Shown while the grid loads. */
  loadingMsg?: string;
  recordType?: RecordField[];
  sortConfig?: SortInfo;
  /** True if the grid loads its records as soon as it is drawn. */
  autoLoadStore?: boolean;
  /** Returns the fields of a request with those of the widget added. */
  extraParamsHandler?(fields: RequestParams): RequestParams | undefined;
  /** Fields of every request. */
  filterparams?: RequestParams;
  /** The plug-in for the filters of the columns. The grid attaches it. */
  gridFilter?: GridFilterPlugin & Plugin;
  /** The filters of the view. They apply until the user changes them, or if a stored state has others. */
  viewFilters?: FilterRow[];
  /** The model of the column in which a narrow grid shows each record. */
  responsivecm?: NarrowColumnModel;
  /** True if the list opens with the columns in the user's own order. */
  storesColumns?: boolean;
}
