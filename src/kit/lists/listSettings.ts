import type { SelectionType, ViewMetadata } from '#workspace/widgets/viewRecords';
import type { ViewType } from '#workspace/widgets/viewTypes';
import { isClassicGrid } from '#workspace/widgets/viewTypes';
import { namesTemplate, readTemplateConfig } from '../views/templateConfig';
import type { PageSizes } from './paging';
import { pageSizes } from './paging';

export interface ListSettings extends PageSizes {
  viewId: string;
  viewType?: ViewType;
  title: string;
  bundleKey?: string;
  /** Empty if the user can select nothing. */
  selectionType: SelectionType;
  hasFilters: boolean;
  /** Says whether the footer counts the records. */
  showsTotal: boolean;
  hasContextActions: boolean;
  hasDetailAction: boolean;
  /** Says whether the column "CONTEXT" offers the menu of a record. */
  hasContextColumn: boolean;
  /**
   * A template for the whole row, which replaces the cells, or the empty text. Groups always have
   * cells.
   */
  rowTemplate: string;
  /** These columns group the records at first, in a list that groups them itself. */
  groupingColumns: string[];
  openGroups: 'none' | 'first' | 'all';
}

const openGroups = {
  EFA: 'first',
  EXPAND_FIRST_ROW: 'first',
  EA: 'all',
  EXPAND_ALL: 'all',
} as const;

export function listSettings(view: ViewMetadata): ListSettings {
  const { FLD_VIEW_TYPE: viewType, FLD_TOTAL_RESULT_IND: total } = view;
  const stage = view.FLD_INIT_GROUP_STAGE;
  return {
    ...pageSizes(view),
    viewId: view.VIEW_ID ?? '',
    viewType,
    title: view.VIEW_DISPLAY_NM ?? '',
    bundleKey: view.FLD_BUNDLE_KEY,
    selectionType: view.FLD_SELECTION_TYPE ?? '',
    hasFilters: view.FLD_FILTER_IND === 'Y',
    // Without the flag, a classic list does not count the records, but a paging list does.
    showsTotal: isClassicGrid(viewType) ? total === 'Y' : total !== 'N',
    hasContextActions: view.FLD_CONTEXT_ACTION_IND === 'Y',
    hasDetailAction: view.FLD_DETAIL_ACTION_IND === 'Y',
    hasContextColumn: view.FLD_CONTEXT_COLUMN === 'Y',
    rowTemplate:
      namesTemplate(view) && viewType !== 'GROUP' ? readTemplateConfig(view.TEMPLATE_CONFIG) : '',
    groupingColumns: [...(view.FLD_GROUPING_COLUMNS || [])],
    openGroups: (stage && openGroups[stage]) || 'none',
  };
}
