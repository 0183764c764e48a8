import { clone } from '#core/values/copy';
import { isArray } from '#core/values/kinds';
import type { ModelData } from '#forms/model/modelData';
import { type AvailableReport, codesOf, isSystemReport } from '../records';
import { type Filter, rowDataOf, rowsId } from './filterRows';
import { editor } from './filterRules';

/** A system report is only a template for a new definition, which has no id until it is saved. */
function identityOf(report: AvailableReport): ModelData {
  const { REPORT_ID, PARENT_REPORT_ID, IS_SCHEDULED = 'N' } = report;
  return isSystemReport(report)
    ? { REPORT_ID: '', SYSTEM_REPORT_ID: REPORT_ID, IS_SCHEDULED: 'N' }
    : { REPORT_ID, SYSTEM_REPORT_ID: PARENT_REPORT_ID, IS_SCHEDULED };
}

/** Returns the values with which the definition form starts. They are copies of those in the tree's node. */
export function openingOf(report: AvailableReport) {
  const { COLUMNS, MAX_SORT_COLUMNS, FROM_DATE, TO_DATE, PARENT_REPORT_ID } = report;
  const { SCHEDULER_TYPE, SCHEDULER_FREQUENCY_VALUE, VERSION, DEFINITION } = report;
  const values: ModelData = { ...clone(DEFINITION), ...codesOf(report), ...identityOf(report) };
  // Values that were in the editor when the report was saved are no filter.
  for (const itemId of Object.values(editor)) delete values[itemId];
  const filters = values.REPORT_FILTER_LIST;
  if (isArray(filters)) values[rowsId] = rowDataOf(filters as Filter[]);
  const schedule = { FROM_DATE, TO_DATE, SCHEDULER_TYPE, SCHEDULER_FREQUENCY_VALUE, VERSION };
  return {
    values,
    extraParams: { PARENT_REPORT_ID },
    additionalConfig: { COLUMNS, MAX_SORT_COLUMNS, ...schedule },
  };
}
