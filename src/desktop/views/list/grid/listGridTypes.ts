import type { RequestParams } from '#core/server/requestConfig';
import type { Plugin } from '../../../toolkit/base/component';
import type { SortInfo } from '../../../toolkit/data/store';
import type { GridSettings as ToolkitSettings } from '../../../toolkit/grid/gridTypes';
import type { Panel } from '../../../toolkit/panel/panel';
import type { MultiViewHeader } from '../../../widgets/header/headerTypes';
import type { ChosenRecords, MultiView } from '../../../widgets/multiView/multiViewTypes';
import type { FilterRow, GridFilterPlugin } from '../filters/filterTypes';
import type { NarrowColumnModel } from '../narrow/narrowColumns';
import type { RecordField } from '../store/gridStore';

/** The panel around a grid carries these for it. */
export interface ListOwner extends Panel {
  /** Stands for the widget. Its item id is that of the widget, by which the handlers are found. */
  mvConf: MultiView;
  mvh: MultiViewHeader;
  /** Says which records a lookup has chosen so far. */
  showselectedRowsinLookUp?: ChosenRecords;
}

/** The panel builds every list grid from these. Server scripts may build one, too. */
export interface ListGridSettings extends Omit<ToolkitSettings, 'store'> {
  /** Is the id of the widget and "__GRID". */
  id: string;
  view_id?: string;
  /** Begins the keys of the texts that stand in place of records. */
  systemViewId?: string;
  productCode?: string;
  subProductCode?: string;
  functionCode?: string;
  /** Is the key of the widget's bundle. */
  bundle?: string;
  emptyText?: string;
  recordType?: RecordField[];
  sortConfig?: SortInfo;
  /** Asks for the records as soon as the grid is drawn. */
  autoLoadStore?: boolean;
  /** Takes the fields of a request, and returns them with those of the widget. */
  extraParamsHandler?(fields: RequestParams): RequestParams | undefined;
  /** These fields go with every request. */
  filterparams?: RequestParams;
  /** Looks after the filters of the columns. The grid attaches it. */
  gridFilter?: GridFilterPlugin & Plugin;
  /** Is in force until the user changes the filters, or comes back to a list that he has filtered. */
  viewFilters?: FilterRow[];
  /** Has the column in which a narrow grid shows each record. */
  responsivecm?: NarrowColumnModel;
  /** The list opens with its columns in the order that the user has given them. */
  storesColumns?: boolean;
}
