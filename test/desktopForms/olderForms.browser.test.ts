/*
 * Builds older forms from plain settings and checks how their fields format, validate and submit
 * values. A save goes through submitHandler, which stops with false when the validation in the
 * browser fails; otherwise the server's answer leads to the success callback, the failure callback
 * or an error window. Both callbacks are shared by the tests, so their calls are cleared before
 * each one. The market must be told its answer before the save is started.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { OlderComboBox } from '#desktop/olderForms/comboBox/olderComboBox';
import type { OlderDateField } from '#desktop/olderForms/date/olderDateField';
import type { DateCombo } from '#desktop/olderForms/dateCombo/dateCombo';
import { showConfMesWin } from '#desktop/olderForms/submission/outcomeWindows';
import { submitHandler } from '#desktop/olderForms/submission/submitHandler';
import type { OlderTextField } from '#desktop/olderForms/text/olderTextField';
import { pageWindows } from '#desktop/toolkit/windows/windowGroup';
import { systemPreferences } from '#metadata/preferences/preferences';
import { openOlderForm } from './openOlderForm';

const view = { xtype: 'quorvel-textfield', id: 'VIEW', required: true };
const day = { xtype: 'quorvel-datefield', id: 'DAY', required: true };
const money = { xtype: 'quorvel-amountfield', id: 'AMT' };

const answers = { success: vi.fn(), failure: vi.fn() };

beforeEach(() => vi.clearAllMocks());

/**
 * Returns false when the validation refuses the form, and undefined once the request is on its
 * way.
 */
const save = () =>
  submitHandler({
    formid: 'olderForm',
    action: 'PREF_SAVE_ACTION',
    clientValidation: true,
    ...answers,
  });

const saving = { INPUT_ACTION: 'PREF_SAVE_ACTION' };

test('a form with missing values marks them, and is sent once they are there', async () => {
  const { market, component } = await openOlderForm([view, money, day]);
  // The date field has the id DAY in its settings, but its component is found as DATE_DAY.
  const [name, date] = [component<OlderTextField>('VIEW'), component<OlderDateField>('DATE_DAY')];
  expect(save()).toBe(false);
  expect([name, date].map((field) => field.getMessage())).toEqual([
    'View is missing',
    'Day is missing',
  ]);

  await userEvent.fill(page.getByLabelText('View'), 'My view');
  // Months count from zero, so 2 is March, and the value is sent as 05/03/2024, with the day
  // first.
  date.setValue(new Date(2024, 2, 5));
  // The other two values are there by now, so this malformed number alone must stop the save.
  await userEvent.fill(page.getByLabelText('Amount'), '1.2.3');
  expect(save()).toBe(false);
  await userEvent.fill(page.getByLabelText('Amount'), '1234.5');
  // Leaving the field formats the amount: 1234.5 is sent as 1234.50 in AMT and, with a separator,
  // as 1,234.50 in AMT_AMT.
  await userEvent.tab();
  await market.answer(saving, { json: { SUBMIT_SUCCESS: 'Y' } });
  expect(save()).toBeUndefined();
  const [request] = await market.untilRequested(saving);
  expect(request?.fields).toMatchObject({
    VIEW: 'My view',
    AMT: '1234.50',
    AMT_AMT: '1,234.50',
    DAY: '05/03/2024',
    [systemPreferences.getCSRFKeyName()]: systemPreferences.getCSRFUniqueId(),
  });
  // The callback runs only after the answer, so it is waited for before the other one is checked.
  await vi.waitFor(() => expect(answers.success).toHaveBeenCalledOnce());
  expect(answers.failure).not.toHaveBeenCalled();
});

const saved = { success: 1, failure: 0, errors: 0 };
const refused = { success: 0, failure: 1, errors: 0 };
const explained = { success: 0, failure: 0, errors: 1 };

// A refusal calls the failure callback whether "success" is the text "false" or the boolean. An
// answer with ERR_MESS, one without any verdict and one that is no JSON call neither callback and
// open an error window instead.
test.each([
  ['{"SIMULATION_SUCCESS_FLAG":"Y"}', saved],
  ['{"SIMULATION_SUCCESS_FLAG":"N","success":"false"}', refused],
  ['{"success":false}', refused],
  ['{"SUBMIT_SUCCESS":"N","ERR_MESS":["Too late"]}', explained],
  ['{"note":"Neither sent nor refused"}', explained],
  ['no JSON', explained],
])('the answer %s leads to %j', async (text, outcome) => {
  const { market, component } = await openOlderForm([{ ...view, value: 'My view' }]);
  await market.answer(saving, { text });
  save();
  await market.untilRequested(saving);
  await market.untilAnswered();
  // The form's own window is in this list too and is not an error.
  const errors = pageWindows.windows.length - 1;
  const { success, failure } = answers;
  expect({
    success: success.mock.calls.length,
    failure: failure.mock.calls.length,
    errors,
  }).toEqual(outcome);
  // Whatever the answer, the user's input stays in the form.
  expect(component<OlderTextField>('VIEW').getValue()).toBe('My view');
});

test('a list finds a value among its keys before its texts', async () => {
  // B is both the key of the first-listed text's neighbour and a text itself: key A has the text
  // B, and key B has the text A. Setting "B" must therefore select the key B, which shows "A".
  const modes = { rawKeys: ['A', 'B'], rawValues: ['B', 'A'] };
  const { component } = await openOlderForm([{ xtype: 'quorvel-combobox', id: 'MODE', ...modes }]);
  const mode = component<OlderComboBox>('MODE');
  expect([mode.getValue(), mode.getText()]).toEqual([' ', 'Select']);
  mode.setValue('B');
  expect([mode.getValue(), mode.getText()]).toEqual(['B', 'A']);
});

test('an amount with as many digits as it may have passes again and again', async () => {
  const { component } = await openOlderForm([{ ...money, integrallength: 5 }]);
  await userEvent.fill(page.getByLabelText('Amount'), '12345');
  const amount = component<OlderTextField>('AMT');
  // The second round starts from the formatted "12,345.00". The separator and the decimals must
  // not count towards the five digits allowed, or the amount would be refused.
  for (let leaving = 0; leaving < 2; leaving += 1) {
    amount.input.focus();
    amount.input.blur();
    expect([amount.getText(), amount.getMessage()]).toEqual(['12,345.00', '']);
  }
});

test('a date that the user picks among others brings its own key', async () => {
  const { form, component } = await openOlderForm([{ xtype: 'quorvel-datecombobox', id: 'DAY' }]);
  const days = component<DateCombo>('DAY');
  // Keys come first, then texts, paired by position: the option 05/03/2024 belongs to the key
  // 01/01/2024, and the form sends the key.
  days.updateDateCombo(['01/01/2024', '02/01/2024'], ['05/03/2024', '04/03/2024']);
  await userEvent.click(days.input);
  await userEvent.click(page.getByRole('option', { name: '05/03/2024' }));
  expect(form.getValues()).toEqual({ DAY: '01/01/2024' });
});

test('a value that is only shown is a text, and none reads "--"', async () => {
  const shown = { xtype: 'quorvel-displayfield', id: 'VIEW', value: '<b>x</b>' };
  const { form, component } = await openOlderForm([shown]);
  const field = component<OlderTextField>('VIEW');
  // The tags are readable characters here. Had the value been parsed as markup, the text would be
  // just "x".
  expect(field.input.textContent).toBe('<b>x</b>');
  field.setValue('');
  // The dashes are for display only; the form still sends an empty value.
  expect([field.input.textContent, form.getValues()]).toEqual(['--', { VIEW: '' }]);
});

test('a confirmation shows what the server says of a transaction as text', async () => {
  await openOlderForm([view]);
  showConfMesWin({ status: 'OK', transaction_ref: '<i>7</i>' }, 'olderForm');
  const rows = [...document.querySelectorAll('.custom-confirm-window-inner > *')];
  expect(rows).toHaveLength(5);
  // If the reference were parsed as markup, the tags would be missing from the text content.
  expect(rows[2]?.textContent).toContain('<i>7</i>');
});
