import type { ModelData } from '../model/modelData';

/** A widget's description of its date filter. All dates are texts "DD/MM/YYYY". */
export interface FilterSettings {
  VIEW_ID?: string;
  WIDGET_ID?: string;
  /**
   * The first day, the last day and the index in the list, joined by "|". With a blank, there is no
   * default.
   */
  DEFAULT_FILTER_VALUE?: string;
  COLUMN_DISP_NAME_KEY?: string;
  COLUMN_ID?: string;
  MIN_DATE?: string;
  MAX_DATE?: string;
  GLOBAL_MIN_DATE?: string;
  MAX_SELECTION_PERIOD_UNIT?: string;
  MAX_SELECTION_PERIOD_VALUE?: string;
  /** The form starts with these values instead of the default range. */
  chosen?: ModelData;
}

export interface FilterReceiver {
  applyDateFilter?(values: ModelData, reloads: boolean): void;
  clearDateFilter?(reloads: boolean): void;
  /** Runs a step of the user's that loads the records again, unless they want to keep what they have entered there. */
  replaceRecords?(step: () => void): void;
}

/** The widget receives the filter itself, unless it has a header object `mvh`. */
export interface FilteredWidget extends FilterReceiver {
  mvh?: FilterReceiver;
  ignoreFormPanel?: boolean;
  raiseEvent?(event: string, ...values: unknown[]): unknown;
  /** A desktop widget raises its events with this. */
  fireEvent?(event: string, ...values: unknown[]): unknown;
}

/** The form's listener reads this as the manager's `additionalConfig`. */
export type FilterConfig = {
  MULTI_VIEW: FilteredWidget;
  COL_NM_KEY?: string;
  MIN_DATE_RANGE?: string;
  MAX_DATE_RANGE?: string;
  DEFAULT_FILTER?: string;
  GLOBAL_MIN_DATE?: string;
  MAX_SELECTION_PERIOD_UNIT?: string;
  MAX_SELECTION_PERIOD_VALUE?: string;
  formPanelCls: string;
};

export const noChoice = ' ';

export const isEmptyRange = (range: unknown): boolean => String(range ?? '').trim() === '';

/** One entry in the list of ranges may mean all days. */
export const isUnlimited = (range: unknown): boolean => Number(String(range).split('|')[0]) === -1;

/** Returns the form's values for a range of the list. */
export function valuesOfRange(range = noChoice): ModelData {
  const [from = '', to = ''] = isEmptyRange(range) || isUnlimited(range) ? [] : range.split('|');
  return {
    FILTER_RADIO1: 'Y',
    FILTER_COMBO: isEmptyRange(range) ? noChoice : range,
    FILTER_RADIO2: '',
    FILTER_FROMDATE: from,
    FILTER_TODATE: to,
  };
}
