import type { Flag } from '#core/values/flags';
import type { ViewType } from './viewTypes';

// The server describes a view with these records. A list without entries may come as the empty text.

export type DataType =
  | 'amount'
  | 'boolcheck'
  | 'date'
  | 'datetime'
  | 'eqccy'
  | 'float'
  | 'int'
  | 'list'
  | 'numstr'
  | 'percentage'
  | 'rate'
  | 'string'
  | 'time'
  | 'translatedvalue';

export type SelectionType = `${'ROW' | 'CELL'}_${'SINGLE' | 'MULTIPLE'}` | '';

export interface ForChannels {
  /** Is "A" for every channel, one channel, or several joined by ",". */
  FLD_CHANNEL_ID?: string;
}

export interface Column extends ForChannels {
  FLD_COLUMN_ID: string;
  FLD_COLUMN_DISPLAY_NAME_KEY?: string;
  FLD_DATA_TYPE?: DataType;
  FLD_VISIBLE_IND?: Flag;
  /** "Y" is for a column that users never see, not even in print. */
  FLD_HIDDEN_IND?: Flag;
  /** Counts from 1. */
  FLD_POSITION?: string;
  /** The user can't move the column. Both names are in use. */
  FLD_POSITION_FIXED?: Flag;
  FLD_POSITION_FIXED_IND?: Flag;
  /** The user can't hide the column. */
  FLD_MANDATORY_IND?: Flag;
  /** A column above 1 gives way on narrow screens. */
  FLD_PRIORITY?: string;
  FLD_SORTABLE_IND?: Flag;
  FLD_SORT_POSITION?: string;
  FLD_SORT_ORDER?: 'ASC' | 'DESC' | '';
  FLD_FILTER_ENABLE_IND?: Flag;
  FLD_GROUPABLE_IND?: Flag;
  FLD_GROUPED_IND?: Flag;
  FLD_POS_IN_GROUP?: string;
  /** "Y" keeps the records grouped by the column. */
  FLD_MAND_GROUP_IND?: Flag;
  /** Is "BEFORE_" or "AFTER_" and the id of the column that has to follow or to come first. */
  FLD_REL_POS_IN_GROUP?: string;
  FLD_SUMMARY_TYPE?: 'SUM' | 'MIN' | 'MAX' | 'AVG' | 'COUNT' | '';
  /** "Y" makes each value a drill-down link. */
  FLD_DD_REQ_IND?: Flag;
  /** Names the template of the column's cells, or holds it. Both names are in use. */
  FLD_COL_TEMPLATE?: string;
  TEMPLATE_CONFIG?: string;
  FLD_APPEND_CURRENCY_MODE?: 'PREFIX' | 'POSTFIX' | '';
  /** Names a field of the record, or a currency. */
  LINKED_SOURCE_CCY?: string;
  PARENT_ID?: string;
  /** Names the column with the id of the record above. Any of the view's columns may do so. */
  FLD_PARENT_COLUMN_ID?: string;
  /** A chart takes its categories from the X column, and a series from each Y column. */
  FLD_X_SERIES_IND?: Flag;
  FLD_Y_SERIES_IND?: Flag;
  /** These pin a series to the first or the second axis. */
  FLD_PRIMARY_IND?: Flag;
  FLD_SECONDARY_IND?: Flag;
}

export interface BottomButton extends ForChannels {
  FLD_BBAR_BTN_ID?: string;
  FLD_WIDGET_ID?: string;
  FLD_BTN_DISPLAY_NM?: string;
  FLD_IS_SYS_BUTTON?: Flag;
  BBAR_CLASS?: string;
}

export interface BottomButtons {
  POSITIVE_BUTTONS?: BottomButton[];
  NEGATIVE_BUTTONS?: BottomButton[];
}

export interface PossibleRange {
  IS_DEFAULT_FILTER?: Flag;
  FROM_DATE?: string;
  TO_DATE?: string;
  COLUMN_ID?: string;
}

export interface RangeLimits {
  MIN_DATE?: string;
  MAX_DATE?: string;
  MAX_SELECTION_PERIOD_VAL?: string;
  MAX_SELECTION_PERIOD_UNIT?: string;
  GLOBAL_MIN_DATE?: string;
}

export interface AdditionalPreferences {
  /** Names the currency that the user prefers for the view. */
  PREF_REF_CCY?: string;
  /** Says how the last column is treated. The user can change that, unless the flag is "N". */
  PREF_LST_COL_MTHD?: 'INCLUSIVE' | 'EXCLUSIVE' | '';
  PREF_LST_COL_MTHD_IND?: Flag;
}

export interface ViewMetadata {
  VIEW_ID?: string;
  SYSTEM_VIEW_ID?: string;
  VIEW_DISPLAY_NM?: string;
  DEFAULT_VIEW_IND?: Flag;
  FLD_VIEW_TYPE?: ViewType;
  FLD_BUNDLE_KEY?: string;
  FLD_OD_GCIF?: string;
  FLD_OD_USER_NO?: string;
  VIEW_ADDL_MD?: unknown;

  PRODUCT_CODE?: string;
  SUB_PRODUCT_CODE?: string;
  FUNCTION_CODE?: string;
  /** Names the form of a form view, and the page of a frame view. */
  FLD_DATA_SRC_ID?: string;
  TEMPLATE_ID?: string;
  /** Holds the path of a template file, or markup. */
  TEMPLATE_CONFIG?: string;
  /** "N" asks for no data. */
  FLD_AUTOLOAD_IND?: Flag;

  FLD_INIT_COLLAPSED?: Flag;
  FLD_DETAIL_MSG_IND?: Flag;
  FLD_TOOLS_LIST?: string;
  /** Holds the tools as a list, or as the JSON text of one. */
  FLD_CUSTOM_TOOLS_LIST?: unknown[] | string;
  FLD_TBAR_BUTTONS?: { TBAR_CONFIG?: { FORM_ID?: string; TEMPLATE_CONFIG?: string }[] } | '';
  FLD_BBAR_BUTTONS?: BottomButtons | '';
  FLD_GLOBAL_DATE_FILTER_IND?: Flag;
  FLD_POSSIBLE_DATE_FILTERS?: PossibleRange[] | '';
  FLD_DATE_FILTERS_RANGE?: RangeLimits[] | '';
  FLD_CHART_TYPE?: string;
  FLD_SWITCHING_CHARTS?: unknown[] | string;

  FLD_COLUMN_LIST?: Column[] | '';
  FLD_RECORDS_PER_PAGE?: string;
  INITIAL_RECORDS_COUNT?: string;
  FLD_TOTAL_RESULT_IND?: Flag;
  FLD_SELECTION_TYPE?: SelectionType;
  /** Takes the place of the selection type while the list serves a lookup. */
  FLD_SELECTION_TYPE_LOOKUP?: SelectionType;
  FLD_FILTER_IND?: Flag;
  /** Holds the saved filters as a list, or as the JSON text of one. */
  FILTERS?: unknown[] | string;
  FLD_CONTEXT_ACTION_IND?: Flag;
  FLD_CONTEXT_COLUMN?: Flag;
  FLD_DETAIL_ACTION_IND?: Flag;
  FLD_GROUPING_COLUMNS?: string[] | '';
  /** With "N" the user can't change by what the records are grouped. */
  FLD_GROUPED_IND?: Flag;
  FLD_INIT_GROUP_STAGE?: 'EFA' | 'EXPAND_FIRST_ROW' | 'EA' | 'EXPAND_ALL' | '';
  FLD_GROUP_HEADER_REQD?: Flag;
  /** "Y" lets the user read the amounts in another currency. */
  FLD_EQCCY_EXIST_IND?: Flag;
  /** With "N" the user can't change the order of the columns in the window for preferences. */
  FLD_COL_ORDER_IND?: Flag;
  /** Only the first entry counts. */
  ADDN_PREFS?: AdditionalPreferences[] | '';
  /** "Y" lets the server keep the records: with the scope "INSTANCE" for as long as the widget stands. */
  FLD_IS_DATA_CACHED?: Flag;
  FLD_DATA_CACHE_SCOPE?: string;
}
