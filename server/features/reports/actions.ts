/*
 * Carries out the report actions on the user's library: saving, running, scheduling and deleting.
 * Each entry of `actions` is a small function wrapped by `action`, which finds the library and
 * turns a thrown `Refusal` into an error answer. Input is reduced to known keys and columns before
 * it is stored. The functions check everything first and change the library last, so a refusal
 * leaves it unchanged.
 */
import type { Action } from '../../core/feature';
import { header } from '../../core/transport/envelopes';
import { listInField, objectInField } from '../../core/transport/jsonField';
import type { Fields } from '../../core/transport/request';
import { isOlder, olderReason, versionOf } from '../../core/versions';
import { type Filter, maxSortColumns, sortableDay } from './definition';
import { type Library, libraryOf, type Report, type SavedReport } from './library';
import { systemReports } from './systemReports';

type Values = Record<string, unknown>;

/** The app shows the message in the action's dialog. */
class Refusal extends Error {}

/**
 * Because it returns `never`, it can stand after `??`, and the compiler then knows that the value
 * exists.
 */
function refuse(message: string): never {
  throw new Refusal(message);
}

const textOf = (value: unknown) => String(value ?? '').trim();
const listOf = (value: unknown): unknown[] => (Array.isArray(value) ? value : []);

/**
 * Only the first entry of `reportDetails` is used. `Object` turns a missing one into an empty
 * object, so the checks that follow refuse it with a message.
 */
const valuesIn = (fields: Fields): Values =>
  Object(listInField(fields, 'JSON_DATA', 'reportDetails')[0]);

/**
 * Copying key by key keeps other sent properties out of the stored definition.
 */
const filterOf = (given: Values): Filter => ({
  FILTERCOLUMN_TO_DISP: textOf(given.FILTERCOLUMN_TO_DISP),
  FILTERCOLUMN: textOf(given.FILTERCOLUMN),
  FILTERCRITERIA: textOf(given.FILTERCRITERIA),
  FILTER_CRIT_TO_DISP: textOf(given.FILTER_CRIT_TO_DISP),
  DATA: textOf(given.DATA),
});

const savedReport = (library: Library, id: unknown): SavedReport =>
  library.find(id) ?? refuse(id ? 'There is no such report.' : 'This report is not saved yet.');

function reportIn(values: Values, library: Library): Report {
  // The source of a saved report wins over the sent `SYSTEM_REPORT_ID`, so saving again cannot
  // move a report to another source.
  const source =
    library.find(values.REPORT_ID)?.source ??
    systemReports.find(({ id }) => id === values.SYSTEM_REPORT_ID) ??
    refuse('There is no such report.');
  // Keeps the order in which the columns were sent and drops ids that the source does not have.
  const columnsIn = (list: unknown) =>
    listOf(list).flatMap((id) => source.columns.find(({ ID }) => ID === id)?.ID ?? []);
  // Sort columns are cut after unknown ones are dropped, so those do not use up a place.
  const definition = {
    REPORT_NAME: textOf(values.REPORT_NAME),
    REPORT_FORMAT: textOf(values.REPORT_FORMAT),
    REPORT_SELECTED_COLS: columnsIn(values.REPORT_SELECTED_COLS),
    REPORT_SORT_BY_COLS: columnsIn(values.REPORT_SORT_BY_COLS).slice(0, maxSortColumns),
    REPORT_SEND_MAIL: listOf(values.REPORT_SEND_MAIL).map(textOf),
    REPORT_FILTER_LIST: listOf(values.REPORT_FILTER_LIST).map(Object).map(filterOf),
  };
  const { REPORT_NAME, REPORT_FORMAT, REPORT_SELECTED_COLS } = definition;
  // A selection made up only of unknown columns is empty by now and is refused too.
  if (!REPORT_NAME || !['PDF', 'CSV'].includes(REPORT_FORMAT) || !REPORT_SELECTED_COLS.length) {
    refuse('A report needs a name, a format and at least one column.');
  }
  return { source, definition };
}

function save(values: Values, library: Library): SavedReport {
  // An unknown id is refused, while a missing one means a new report.
  const known = values.REPORT_ID ? savedReport(library, values.REPORT_ID) : undefined;
  const report = reportIn(values, library);
  // The report being saved is left out, or it could not keep its own name. The comparison ignores
  // case, so `weekly ORDERS` clashes with `Weekly orders`.
  const takenNames = [
    ...systemReports.map(({ name }) => name),
    ...library.saved.filter((one) => one !== known).map((one) => one.definition.REPORT_NAME),
  ];
  const name = report.definition.REPORT_NAME.toLowerCase();
  if (takenNames.some((taken) => taken.toLowerCase() === name)) {
    refuse('A report with this name exists.');
  }
  if (!known) return library.add(report);
  const { definition: stored } = known;
  if (isOlder({ version: values.VERSION, stored, next: report.definition })) {
    refuse(olderReason('The report'));
  }
  // Changing the same object keeps its id and schedule, which `report` lacks. The definition is
  // replaced as a whole, so earlier runs still hold the one they were made with.
  return Object.assign(known, report);
}

function schedule(values: Values, library: Library): void {
  const report = savedReport(library, values.REPORT_ID);
  const [FROM_DATE, TO_DATE] = [textOf(values.RPT_SCH_FROM_DATE), textOf(values.RPT_SCH_TO_DATE)];
  // An empty end date is accepted, and so is an end on the day of the start. The dates must be
  // rearranged first: as plain text, `31/12/2025` would come after `05/01/2026`.
  if (TO_DATE && sortableDay(TO_DATE) < sortableDay(FROM_DATE)) {
    refuse('The schedule ends before it starts.');
  }
  // The form has a separate field for each frequency. If several are filled, weekly wins over
  // monthly, and with neither the schedule is daily.
  const SCHEDULER_TYPE = textOf(values.RPT_SCH_FREQ_WEEKLY || values.RPT_SCH_FREQ_MONTHLY || 'DLY');
  const day = textOf(values.RPT_SCH_RUNS_EVERY || values.RPT_SCH_FREQ_MONTHLY_DATE);
  const next = { FROM_DATE, TO_DATE, SCHEDULER_TYPE, SCHEDULER_FREQUENCY_VALUE: day };
  // A first schedule has nothing stored, so an empty object stands in for it.
  if (isOlder({ version: values.VERSION, stored: report.schedule ?? {}, next })) {
    refuse(olderReason('The schedule'));
  }
  report.schedule = next;
}

function remove({ REPORT_ID }: Values, library: Library): void {
  // System reports are not in `saved`, so without this check the message would say that there is
  // no such report.
  if (systemReports.some(({ id }) => id === REPORT_ID))
    refuse('A system report cannot be deleted.');
  const report = savedReport(library, REPORT_ID);
  // The runs stay in the library with their own tables, so their files can still be fetched.
  library.saved = library.saved.filter((one) => one !== report);
}

/** Makes an action that answers with its result, and with the fields that the work returns. */
const action =
  (work: (fields: Fields, library: Library) => unknown): Action =>
  (fields, context) => {
    try {
      return { ...header, success: 'true', ...Object(work(fields, libraryOf(context))) };
    } catch (error) {
      // Other errors are passed on, so a programming mistake does not appear as a message in the
      // dialog.
      if (!(error instanceof Refusal)) throw error;
      return { ...header, success: 'false', REPLY_TYPE: 'ERROR', ERR_MESS: error.message };
    }
  };

export const actions = {
  'SAVE_REPORT / RDF_CODE': action((fields, library) => {
    const { id, definition } = save(valuesIn(fields), library);
    return { reportId: id, ...versionOf(definition) };
  }),
  'SAVE_RUN_REPORT / RDF_CODE': action((fields, library) => {
    const report = save(valuesIn(fields), library);
    return { reportId: report.id, REPORT_INSTANCE_ID: library.run(report).id };
  }),
  'RUN_REPORT / RDF_CODE': action((fields, library) => ({
    REPORT_INSTANCE_ID: library.run(reportIn(valuesIn(fields), library)).id,
  })),
  'RUN_REPORT_INSTANCE / RDF_CODE': action(({ REPORT_INSTANCE_ID }, library) => {
    // Repeats the definition of the earlier run on the current orders and gets a new id. It works
    // even if the saved report has been deleted since.
    const earlier = library.findRun(REPORT_INSTANCE_ID) ?? refuse('There is no such report.');
    return { REPORT_INSTANCE_ID: library.run(earlier).id };
  }),
  'SAVE_SCHEDULE_REPORT / RDF_CODE': action((fields, library) =>
    schedule(valuesIn(fields), library),
  ),
  'DELETE_REPORT / RDF_CODE': action((fields, library) =>
    remove(objectInField(fields, 'JSON_DATA'), library),
  ),
};
