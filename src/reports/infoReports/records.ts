import type { ModelData } from '#forms/model/modelData';

/** Every request about a report carries its three codes. */
export interface ReportCodes {
  REPORT_PROD_CODE?: string;
  REPORT_SUB_PROD_CODE?: string;
  REPORT_FUNC_CODE?: string;
}

export interface ReportColumn {
  ID: string;
  NAME: string;
  /** "date", "float", "string" or a type without rules of its own. */
  DATA_TYPE: string;
}

/** The definition form gets these as its `additionalConfig`. */
export interface ReportSettings {
  COLUMNS?: ReportColumn[];
  MAX_SORT_COLUMNS?: number | string;
  FROM_DATE?: string;
  TO_DATE?: string;
  /** The code of the schedule's frequency. Undefined without a schedule. */
  SCHEDULER_TYPE?: string;
  /** The day of a weekly schedule, or the date of a monthly one. */
  SCHEDULER_FREQUENCY_VALUE?: string;
  /** The version of the schedule. That of the definition is among its values. */
  VERSION?: string;
}

/** The data of a node in the tree of available reports. */
export interface AvailableReport extends ReportCodes, ReportSettings {
  REPORT_ID?: string;
  /** -1 for a system report. For a saved report, the id of the system report that it was made from. */
  PARENT_REPORT_ID?: number | string;
  IS_SCHEDULED?: string;
  /** The values of the definition form by field id. */
  DEFINITION?: ModelData;
}

/** A row in the list of generated reports, one for each run. */
export interface GeneratedReport {
  REPORT_NAME?: string;
  REPORT_INSTANCE_ID?: string;
  STATUS?: string;
  ERROR_MSG?: string;
  FORMAT_NAME?: string;
  OD_PRODUCT?: string;
  OD_SUB_PRODUCT?: string;
  OD_FUNC_CODE?: string;
}

/** The argument for the handler of a context menu's entry. On the desktop the node of a tree has attributes. */
export interface MenuContext<Subject> {
  record: { data: Subject } | { attributes: Subject };
}

/** Returns the row or node on which a menu was opened. */
export const subjectOf = <Subject>({ record }: MenuContext<Subject>): Subject =>
  'attributes' in record ? record.attributes : record.data;

export const isSystemReport = ({ PARENT_REPORT_ID }: { PARENT_REPORT_ID?: unknown } = {}) =>
  String(PARENT_REPORT_ID) === '-1';

export const codesOf = (source: ReportCodes): ReportCodes => ({
  REPORT_PROD_CODE: source.REPORT_PROD_CODE,
  REPORT_SUB_PROD_CODE: source.REPORT_SUB_PROD_CODE,
  REPORT_FUNC_CODE: source.REPORT_FUNC_CODE,
});

export const settingsOf = (form: { additionalConfig?: object }): ReportSettings =>
  form.additionalConfig ?? {};
