/*
 * Builds the forms for defining and scheduling a report, and the row that shows one filter. All
 * three go through `reportForm`, which sets their bundle and keeps them out of the sync. The ids
 * of the items are the keys under which the report actions read the values, so renaming one here
 * means renaming it there.
 */
import { buttonRow, choice, form, group, type Item, item, rows } from '../../builders/forms';

export const bundle = 'reports';

/** Few users define reports, so these forms are not part of the sync. */
const reportForm = (id: string, items: Item[], parts = {}) =>
  form(id, items, { bundleKey: bundle, sync: 'never', ...parts });

/**
 * Returns a list, which callers spread among the other items.
 */
const hidden = (...ids: string[]) => ids.map((id) => item(id, 'HIDDEN'));
const shown = (id: string) => item(id, 'TEXT', { editableInd: 'N' });
const line = (id: string, items: Item[]) => group(id, 'FORMCOMPOSIT', items, { hideLabel: 'Y' });

const required = { requiredInd: 'Y' };
/**
 * Both main forms carry these codes as hidden items.
 */
const codes = ['REPORT_PROD_CODE', 'REPORT_SUB_PROD_CODE', 'REPORT_FUNC_CODE'];

/**
 * The user sees the display texts of the column and the condition, while the hidden items keep the
 * codes that filtering works with. The row's buttons act on one filter, so they belong to this
 * form and not to the one around it.
 */
const filterRow = reportForm(
  'REPORT_FILTER_COMPOSITE',
  [
    line('FILTER_TEXTS', ['FILTERCOLUMN_TO_DISP', 'FILTER_CRIT_TO_DISP', 'DATA'].map(shown)),
    buttonRow('FILTER_BUTTONS', ['REPORT_FILTER_EDIT_BTN', 'REPORT_FILTER_DELETE_BTN']),
    ...hidden('FILTERCOLUMN', 'FILTERCRITERIA'),
  ],
  // The field set around the rows has a title.
  { formTitle: '' },
);

/** The editor has no labels, so the first entry of each list describes it. */
const editorChoice = (id: string, selectLbl: string) =>
  item(id, 'COMBO', { includeSelectInd: 'Y', selectLbl });

/** The app's listener adds the options of the three choices of columns. */
export const definitionForm = reportForm('INFO_RPT_DEF_FORM', [
  item('REPORT_NAME', 'TEXT', { ...required, maxLength: '40' }),
  choice('REPORT_FORMAT', 'RADIO_GROUP', { PDF: 'PDF', CSV: 'CSV' }, required),
  item('REPORT_SELECTED_COLS', 'CHECKBOX_GROUP', required),
  item('REPORT_SORT_BY_COLS', 'ITEMSELECTOR'),
  item('NOTE_SORT_LBL', 'LABEL'),
  choice('REPORT_SEND_MAIL', 'CHECKBOX_GROUP', { INBOX: 'Inbox', EMAIL: 'E-mail' }),
  group('REPORT_FILTERS', 'FIELD-SET', [
    editorChoice('REPORT_FILTER_COLUMN', 'Choose a column'),
    editorChoice('REPORT_FILTER_CRITERIA', 'Choose a condition'),
    item('REPORT_FILTER_VALUE', 'TEXT'),
    item('REPORT_FILTER_VALUE_DT', 'DATE'),
    item('REPORT_FILTER_VALUE_DT2', 'DATE'),
    item('REPORT_FILTER_VALUE_LOOKUP', 'LOOKUP'),
    item('REPORT_FILTER_ADD_BTN', 'BUTTON'),
    group('REPORT_FILTER_GRID', 'PANEL', [rows(filterRow)], { hideLabel: 'Y' }),
  ]),
  ...hidden('REPORT_ID', 'SYSTEM_REPORT_ID', 'IS_SCHEDULED', ...codes),
  ...hidden('DATA_TYPE', 'REPORT_FILTER_LIST'),
]);

/**
 * The keys are what a weekly schedule stores as its day; the labels are only shown.
 */
const weekDays = {
  MON: 'Mon',
  TUE: 'Tue',
  WED: 'Wed',
  THU: 'Thu',
  FRI: 'Fri',
  SAT: 'Sat',
  SUN: 'Sun',
};
/**
 * JavaScript lists whole-number keys in ascending order before other keys, so `LAST` stays at the
 * end wherever it is written.
 */
const monthDays = { 1: '1st', 10: '10th', 15: '15th', 20: '20th', LAST: 'Last day' };

/**
 * Daily, weekly and monthly are three groups with one button each, so that the choice of a day can
 * stand between them. Each has its own id, and the server has to work out which one was chosen.
 */
const frequency = (id: string, labels: Record<string, string>) =>
  choice(id, 'RADIO_GROUP', labels, { hideLabel: 'Y' });

/**
 * Both choices of a day are in the form, but the server stores a single day and takes the weekly
 * one if both are filled.
 */
const scheduleForm = reportForm('INFO_RPT_SCHEDULE_FORM', [
  shown('RPT_SCH_REPORT_NAME'),
  item('RPT_SCH_FROM_DATE', 'DATE'),
  item('RPT_SCH_TO_DATE', 'DATE'),
  frequency('RPT_SCH_FREQ_DAILY', { DLY: 'Daily' }),
  frequency('RPT_SCH_FREQ_WEEKLY', { WLY: 'Weekly' }),
  choice('RPT_SCH_RUNS_EVERY', 'RADIO_GROUP', weekDays),
  frequency('RPT_SCH_FREQ_MONTHLY', { MLY: 'Monthly' }),
  choice('RPT_SCH_FREQ_MONTHLY_DATE', 'RADIO_GROUP', monthDays),
  ...hidden('REPORT_ID', ...codes),
]);

export const reportForms = [definitionForm, filterRow, scheduleForm];
