/*
 * Drives the definition form of a report through its buttons in a real page. The report is turned
 * into model values and form settings, the form is opened with them, and the test then edits the
 * filter and tries to save a schedule.
 */
import '#modules/INF_REPORT';
import '#modules/ext_FORM_COMPONENTS';
import '#desktop/windows/dialog';
import '#desktop/windows/frameworkWindow';
import { expect, test } from 'vitest';
import { page } from 'vitest/browser';
import type { DefinitionForm } from '#reports/infoReports/definition/buttonHandler';
import { openingOf } from '#reports/infoReports/definition/opening';
import { openMarket } from '../market/market';
import { openForm } from '../suites/forms/stage';

const REPORT_FILTER_LIST = [
  {
    FILTERCOLUMN_TO_DISP: 'City',
    FILTERCOLUMN: 'CITY',
    FILTERCRITERIA: 'equals',
    FILTER_CRIT_TO_DISP: 'equals',
    DATA: 'Pune',
  },
];

/**
 * The exact match matters: a looser one for "Edit" would also accept longer names that contain it.
 */
const press = (name: string) => page.getByRole('button', { name, exact: true }).click();

test('a changed filter gives the add button its text back, and a schedule names the day it lacks', async () => {
  await openMarket({}, 'desk1');
  const DEFINITION = {
    REPORT_NAME: 'Sales',
    REPORT_FORMAT: 'PDF',
    REPORT_SELECTED_COLS: ['CITY'],
    REPORT_FILTER_LIST,
  };
  const COLUMNS = [{ ID: 'CITY', NAME: 'City', DATA_TYPE: 'string' }];
  const report = { REPORT_ID: 'SYS_ORDERS', PARENT_REPORT_ID: -1, COLUMNS, DEFINITION };
  // The opening mixes the form's values with its settings, so the values are taken out and passed
  // on as the model data.
  const { values: modelData, ...settings } = openingOf(report);
  const form: DefinitionForm = await openForm({
    formId: 'INFO_RPT_DEF_FORM',
    modelData,
    ...settings,
  });
  await press('Edit');
  await press('Change filter');
  await expect.element(page.getByRole('button', { name: 'Add filter' })).toBeVisible();

  form.infoRptBtnHandler?.saveReportDefinitionBeforeSchedule(form);
  await press('OK');
  // A weekly schedule needs a day. None is chosen here, so saving must end in the message below.
  await page.getByRole('radio', { name: 'Weekly' }).click();
  await press('Save schedule');
  await expect.element(page.getByText('Day of the week is required.')).toBeVisible();
});
