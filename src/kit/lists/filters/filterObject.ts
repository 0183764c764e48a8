/** The filter on one column, as the server knows it. */
export interface ColumnFilter {
  _FIELD: string;
  _CONSTRAINT: string;
  /** Holds the value of a text or an amount; empty for dates. */
  _VALUE_TXT?: unknown;
  /** A date with day, month and four-digit year, separated by slashes. */
  _VALUE_DATE?: unknown;
  _VALUE_DATE2?: unknown;
  /** Holds a number of days or months. */
  _VALUE_PERIOD?: unknown;
  _VALUE_TIME?: unknown;
  _VALUE_TIME2?: unknown;
  /** Users read this in place of a stored value. */
  _badge_label?: string;
}

/**
 * A value of the filter form, in the form's order. The inputs have different names in different
 * lists.
 */
export interface FormValue {
  name: string;
  value: unknown;
  /** The plain amount for the server. The user has typed the value in a format of their own. */
  amount?: string;
}

/** Describes the filter that a user asks for on a column. */
export interface FilterRequest {
  datatype?: string;
  searchtype: string;
  column: string;
  /** This holds the system date for "previous-month". */
  formData?: FormValue[] | string;
  display_badge_label?: string;
}

/** Describes what a user chose in the filter menu. */
export interface FilterChoice {
  /** Holds the data type of the column. */
  xType: string;
  searchType: string;
  column: string;
  display_badge_label?: string;
}

/** A header entry of a list. Paging lists and classic lists name its heading differently. */
export interface FilterColumn {
  COL_ID: string;
  DATA_TYPE?: string;
  HEADER_VAL?: string;
  LIST_DATA?: string;
}

export const headingOf = (column: FilterColumn | undefined): string =>
  column?.HEADER_VAL || column?.LIST_DATA || column?.COL_ID || '';
