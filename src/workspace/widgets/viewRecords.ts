import type { Flag } from '#core/values/flags';
import type { ViewType } from './viewTypes';

// These records are the server's description of a view. A list without entries may be the empty
// text.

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
  /** "A" for every channel, one channel, or several joined by ",". */
  FLD_CHANNEL_ID?: string;
}

export interface Column extends ForChannels {
  FLD_COLUMN_ID: string;
  FLD_COLUMN_DISPLAY_NAME_KEY?: string;
  FLD_DATA_TYPE?: DataType;
  FLD_VISIBLE_IND?: Flag;
  /** With "Y", users never see the column, not even in print. */
  FLD_HIDDEN_IND?: Flag;
  /** Counts from 1. */
  FLD_POSITION?: string;
  /** The user cannot move the column. Both names are in use. */
  FLD_POSITION_FIXED?: Flag;
  FLD_POSITION_FIXED_IND?: Flag;
  /** The user cannot hide the column. */
  FLD_MANDATORY_IND?: Flag;
  /** A column with a number above 1 is hidden on narrow screens. */
  FLD_PRIORITY?: string;
  FLD_SORTABLE_IND?: Flag;
  FLD_SORT_POSITION?: string;
  FLD_SORT_ORDER?: 'ASC' | 'DESC' | '';
  FLD_FILTER_ENABLE_IND?: Flag;
  FLD_GROUPABLE_IND?: Flag;
  FLD_GROUPED_IND?: Flag;
  FLD_POS_IN_GROUP?: string;
  /** With "Y", the records stay grouped by the column. */
  FLD_MAND_GROUP_IND?: Flag;
  /**
   * "BEFORE_" or "AFTER_" and the id of another column, which this one has to precede or follow.
   */
  FLD_REL_POS_IN_GROUP?: string;
  FLD_SUMMARY_TYPE?: 'SUM' | 'MIN' | 'MAX' | 'AVG' | 'COUNT' | '';
  /** With "Y", each value is a drill-down link. */
  FLD_DD_REQ_IND?: Flag;
  /** The name or the text of the template for the column's cells. Both names are in use. */
  FLD_COL_TEMPLATE?: string;
  TEMPLATE_CONFIG?: string;
  FLD_APPEND_CURRENCY_MODE?: 'PREFIX' | 'POSTFIX' | '';
  /** A field of the record, or a currency. */
  LINKED_SOURCE_CCY?: string;
  PARENT_ID?: string;
  /** The column with the id of the parent record. Any of the view's columns may have this. */
  FLD_PARENT_COLUMN_ID?: string;
  /** The X column holds the categories of a chart, and each Y column holds a series. */
  FLD_X_SERIES_IND?: Flag;
  FLD_Y_SERIES_IND?: Flag;
  /** These assign a series to the first or the second axis. */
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
  /** The currency that the user prefers for the view. */
  PREF_REF_CCY?: string;
  /** How the last column is treated. The user can change this, unless the flag is "N". */
  PREF_LST_COL_MTHD?: 'INCLUSIVE' | 'EXCLUSIVE' | '';
  PREF_LST_COL_MTHD_IND?: Flag;
}

export interface ViewMetadata {
  VIEW_ID?: string;
  SYSTEM_VIEW_ID?: string;
  VIEW_DISPLAY_NM?: string;
  DEFAULT_VIEW_IND?: Flag;
  /** A saved view goes back to the server with this, so that no save undoes one from another window. */
  VERSION?: string;
  FLD_VIEW_TYPE?: ViewType;
  FLD_BUNDLE_KEY?: string;
  FLD_OD_GCIF?: string;
  FLD_OD_USER_NO?: string;
  VIEW_ADDL_MD?: unknown;

  PRODUCT_CODE?: string;
  SUB_PRODUCT_CODE?: string;
  FUNCTION_CODE?: string;
  /** The form of a form view, or the page of a frame view. */
  FLD_DATA_SRC_ID?: string;
  TEMPLATE_ID?: string;
  /** The path of a template file, or markup. */
  TEMPLATE_CONFIG?: string;
  /** With "N", no data is requested. */
  FLD_AUTOLOAD_IND?: Flag;

  FLD_INIT_COLLAPSED?: Flag;
  FLD_DETAIL_MSG_IND?: Flag;
  FLD_TOOLS_LIST?: string;
  /** The tools as a list, or as JSON text. */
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
  /** Replaces the selection type while the list is used for a lookup. */
  FLD_SELECTION_TYPE_LOOKUP?: SelectionType;
  FLD_FILTER_IND?: Flag;
  /** With "Y", a list on the desktop has a form above it that filters it by two columns. */
  FLD_FILTER_FORM_IND?: Flag;
  /** The saved filters as a list, or as JSON text. */
  FILTERS?: unknown[] | string;
  FLD_CONTEXT_ACTION_IND?: Flag;
  FLD_CONTEXT_COLUMN?: Flag;
  FLD_DETAIL_ACTION_IND?: Flag;
  FLD_GROUPING_COLUMNS?: string[] | '';
  /** With "N", the user cannot change how the records are grouped. */
  FLD_GROUPED_IND?: Flag;
  FLD_INIT_GROUP_STAGE?: 'EFA' | 'EXPAND_FIRST_ROW' | 'EA' | 'EXPAND_ALL' | '';
  FLD_GROUP_HEADER_REQD?: Flag;
  /** With "Y", the user can view the amounts in another currency. */
  FLD_EQCCY_EXIST_IND?: Flag;
  /** With "N", the user cannot change the order of the columns in the window for preferences. */
  FLD_COL_ORDER_IND?: Flag;
  /** Only the first entry counts. */
  ADDN_PREFS?: AdditionalPreferences[] | '';
  /**
   * With "Y", the server caches the records. With the scope "INSTANCE", it keeps them until the
   * widget ends.
   */
  FLD_IS_DATA_CACHED?: Flag;
  FLD_DATA_CACHE_SCOPE?: string;
}
