/*
 * Works the report definition form as a user does, and checks its model, its page and the request
 * of a save. Filters are written in one editor: Add puts a new one into REPORT_FILTER_LIST, while
 * Edit loads an existing row, which is stored again by Save, by going on to another row or by
 * saving the report. Most of the tests follow what becomes of the editor's content on these ways:
 * taken over, refused with a message, or dropped after a question. The last one checks the
 * validator's own question without the form's fields.
 */
import { expect, it, vi } from 'vitest';
import { userEvent } from 'vitest/browser';
import type { FormManager } from '#forms/manager/formManager';
import { Validator } from '#reports/infoReports/definition/validator';
import { confirm, filter, input, openDefinition } from './fixtures';

/**
 * One filter for each type of column: text, number and date. The tests address them by position,
 * so the order matters. A date range keeps both days in one DATA, parted by a comma.
 */
const REPORT_FILTER_LIST = [
  filter('CITY', 'equals', 'null'),
  filter('VALUE', '>', '5'),
  filter('ORDERED_ON', 'DT_RANGE', '01/02/2026,03/02/2026'),
];

/**
 * Reads the model and not the page, as strings such as 'VALUE > 5'. The rows on the page are
 * counted separately with getNumberOfSubForms.
 */
const sentFilters = (form: FormManager) =>
  (form.model.getValue('REPORT_FILTER_LIST') as typeof REPORT_FILTER_LIST).map(
    ({ FILTERCOLUMN, FILTERCRITERIA, DATA }) => `${FILTERCOLUMN} ${FILTERCRITERIA} ${DATA}`,
  );

/**
 * The index counts the rows that are on the page now, so later rows move up after a deletion. A
 * missing row is passed over without an error, and only the next expectation would notice.
 */
const pressInRow = (button: 'EDIT' | 'DELETE', index: number) =>
  document.querySelectorAll<HTMLElement>(`[name=REPORT_FILTER_${button}_BTN]`)[index]?.click();

/**
 * Returns the name endings of the value fields that can be seen: the empty one for plain text, _DT
 * and _DT2 for the two days of a range.
 */
const shownValueFields = () =>
  ['', '_DT', '_DT2', '_LOOKUP'].filter((end) =>
    input(`REPORT_FILTER_VALUE${end}`).checkVisibility(),
  );

const add = () => input('REPORT_FILTER_ADD_BTN').click();

it('offers the fields that a column and its criterion need, and empties them for the next filter', async () => {
  const { form, field } = await openDefinition();
  expect([sentFilters(form), shownValueFields()]).toEqual([[], ['']]);
  await field('REPORT_FILTER_COLUMN').enter('Ordered on');
  expect(shownValueFields()).toEqual(['_DT']);
  await field('REPORT_FILTER_CRITERIA').enter('between');
  expect(shownValueFields()).toEqual(['_DT', '_DT2']);
  await field('REPORT_FILTER_VALUE_DT').enter('01/02/2026');
  await field('REPORT_FILTER_VALUE_DT2').enter('02/02/2026');
  // A valid day is entered first, so that Add would succeed if the field quietly kept it when
  // 31/02/2026, which does not exist, is typed over it.
  await field('REPORT_FILTER_VALUE_DT2').enter('31/02/2026');
  add();
  await confirm('FROM or TO Date may be left blank of TO is smaller than FROM date');
  await field('REPORT_FILTER_VALUE_DT2').enter('03/02/2026');
  add();
  // The criterion is shown as 'between' but stored as DT_RANGE. The two display members hold the
  // names that the user saw, which is why they replace the codes that filter puts there.
  expect(form.model.getValue('REPORT_FILTER_LIST')).toEqual([
    {
      ...filter('ORDERED_ON', 'DT_RANGE', '01/02/2026,03/02/2026'),
      FILTERCOLUMN_TO_DISP: 'Ordered on',
      FILTER_CRIT_TO_DISP: 'between',
    },
  ]);
  expect(form.getNumberOfSubForms('REPORT_FILTER_COMPOSITE')).toBe(1);
  expect(shownValueFields()).toEqual(['']);
  // The criteria depend on the column, so none may be left once the column is empty again.
  expect(form.getComboStoreCount('REPORT_FILTER_CRITERIA')).toBe(0);
  expect(input('REPORT_FILTER_VALUE_DT').value).toBe('');
  expect(document.activeElement).toBe(input('REPORT_FILTER_COLUMN'));
});

it('changes and removes the rows of a saved report, and a reset brings them back', async () => {
  const { form, field, buttons } = await openDefinition({}, { REPORT_FILTER_LIST });
  const opened = sentFilters(form);
  expect(opened).toEqual([
    'CITY equals null',
    'VALUE > 5',
    'ORDERED_ON DT_RANGE 01/02/2026,03/02/2026',
  ]);
  pressInRow('EDIT', 2);
  // The stored '01/02/2026,03/02/2026' has to be split again over the two date fields.
  expect(input('REPORT_FILTER_VALUE_DT2').value).toBe('03/02/2026');
  pressInRow('EDIT', 1);
  // Deletes the row above the one in the editor, which moves from position 1 to 0. The editor must
  // follow it, or the 7 would be saved into the wrong filter.
  pressInRow('DELETE', 0);
  await field('REPORT_FILTER_COLUMN').enter('City');
  // Cancel keeps the editor on the VALUE filter, so the 7 entered next changes that filter instead
  // of starting one for the city.
  await confirm('Leave this filter as it was, and start a new one?', 'Cancel');
  await field('REPORT_FILTER_VALUE').enter('7');
  add();
  expect(sentFilters(form)).toEqual(['VALUE > 7', opened[2]]);
  expect(input('REPORT_FILTER_ADD_BTN').textContent).toBe('Add filter');

  pressInRow('EDIT', 0);
  await field('REPORT_FILTER_COLUMN').enter('City');
  await confirm('Leave this filter as it was, and start a new one?');
  expect(input('REPORT_FILTER_VALUE').value).toBe('');
  expect(input('REPORT_FILTER_ADD_BTN').textContent).toBe('Save');
  pressInRow('DELETE', 0);
  // The same index again, since the second row has moved up to the first place.
  pressInRow('DELETE', 0);
  expect(sentFilters(form)).toEqual([]);
  await field('REPORT_FILTER_COLUMN').enter('City');
  await field('REPORT_FILTER_CRITERIA').enter('contains');
  await field('REPORT_FILTER_VALUE').enter('Pune');
  add();
  expect(sentFilters(form)).toEqual(['CITY contains Pune']);

  await field('REPORT_NAME').enter('Other');
  // Leaves a filter open in the editor, so the reset also has to drop an edit under way, and
  // without a question.
  pressInRow('EDIT', 0);
  buttons.resetReportDefinitionForm(form);
  expect([input('REPORT_NAME').value, sentFilters(form)]).toEqual(['Sales', opened]);
  expect(form.getNumberOfSubForms('REPORT_FILTER_COMPOSITE')).toBe(3);
  expect(document.querySelector('.modal')).toBeNull();
});

it('saves a report with all that stands in its fields and its editor, unless that is refused', async () => {
  const saved = { REPORT_FILTER_LIST: [filter('VALUE', '>', '5')] };
  const { market, form, field, buttons } = await openDefinition({}, saved);
  pressInRow('EDIT', 0);
  // JavaScript would read 1e3 as a number, but the column takes only plain ones, so the save stops
  // before any request.
  await field('REPORT_FILTER_VALUE').enter('1e3');
  buttons.saveReportDefinition(form);
  await confirm(
    'This value does not fit the column. Write a plain number, or one word of letters and digits.',
  );
  expect(input('REPORT_FILTER_VALUE').value).toBe('1e3');
  await field('REPORT_FILTER_VALUE').enter('7');
  // 'Cit' is an unfinished entry that matches no column yet. The save must neither send nor drop
  // it, but put the focus there, so that the typed 'y' completes it to City.
  await userEvent.fill(input('REPORT_SORT_BY_COLS'), 'Cit');
  buttons.saveReportDefinition(form);
  expect(input('REPORT_SORT_BY_COLS')).toHaveFocus();
  await userEvent.keyboard('y');
  buttons.saveReportDefinition(form);
  // The first request already has the 7 and the column CITY, so neither of the two stopped saves
  // has sent anything. Nobody has pressed Save in the editor: saving the report took the filter
  // over.
  const [request] = await market.untilRequested({ INPUT_ACTION: 'SAVE_REPORT' });
  expect(JSON.parse(String(request?.fields.JSON_DATA)).reportDetails).toMatchObject([
    {
      REPORT_FILTER_LIST: [{ FILTERCOLUMN: 'VALUE', DATA: '7' }],
      REPORT_SORT_BY_COLS: ['CITY'],
    },
  ]);
  await confirm('The report was saved.');
});

it('keeps the filter that stands in the editor when the user goes on to another row', async () => {
  const { form, field } = await openDefinition({}, { REPORT_FILTER_LIST });
  pressInRow('EDIT', 0);
  pressInRow('EDIT', 1);
  await field('REPORT_FILTER_VALUE').enter('7');
  // Going on to another row stores the 7 without a press on Save.
  pressInRow('EDIT', 2);
  await field('REPORT_FILTER_VALUE_DT2').enter('31/02/2026');
  // The invalid day stops the move to the other row, and the editor keeps it for correction. The
  // same press works once the day is valid.
  pressInRow('EDIT', 1);
  await confirm('FROM or TO Date may be left blank of TO is smaller than FROM date');
  expect(input('REPORT_FILTER_VALUE_DT2').value).toBe('31/02/2026');
  await field('REPORT_FILTER_VALUE_DT2').enter('04/02/2026');
  pressInRow('EDIT', 1);
  expect(input('REPORT_FILTER_VALUE').value).toBe('7');
  expect(sentFilters(form)).toEqual([
    'CITY equals null',
    'VALUE > 7',
    'ORDERED_ON DT_RANGE 01/02/2026,04/02/2026',
  ]);
});

it('always delivers to the inbox, and sorts by no more columns than the report allows', async () => {
  const sorted = { REPORT_SORT_BY_COLS: ['CITY', 'VALUE'] };
  const { form } = await openDefinition({ MAX_SORT_COLUMNS: '2' }, sorted);
  // This click must not take INBOX out of the delivery: the model has both keys afterwards.
  input('REPORT_SEND_MAIL', 'INBOX').click();
  input('REPORT_SEND_MAIL', 'EMAIL').click();
  expect(form.model.getValue('REPORT_SEND_MAIL')).toEqual(['INBOX', 'EMAIL']);
  expect(input('NOTE_SORT_LBL').textContent).toBe('At most 2 columns');
  // Three columns exceed the limit of 2, so the choice is refused as a whole and the former two
  // stay, in the model and as badges.
  form.findField('REPORT_SORT_BY_COLS')?.setValue?.(['CITY', 'VALUE', 'ORDERED_ON'], true);
  await confirm('At most 2 columns');
  expect(form.getModelData()).toMatchObject(sorted);
  expect(document.querySelectorAll('.vq-itembadge')).toHaveLength(2);
});

it('has no note on sorting without a limit', async () => {
  await openDefinition({ MAX_SORT_COLUMNS: '' });
  // The note is still in the page and only hidden. If it were missing, this line would throw
  // instead of returning false.
  expect(input('NOTE_SORT_LBL').checkVisibility()).toBe(false);
});

it("closes the validator's question on Cancel, and leaves that to the handler on OK", async () => {
  await openDefinition();
  const validator = new Validator();
  const onOk = vi.fn();
  // The pair is the number of OK calls and of open windows. OK gives 1 and 1, because the window
  // stays until the handler closes it.
  const state = () => [onOk.mock.calls.length, document.querySelectorAll('.modal').length];
  validator.confirmationDialog('Sure?', onOk);
  await confirm('Sure?', 'Cancel');
  expect(state()).toEqual([0, 0]);
  validator.confirmationDialog('Sure?', onOk);
  await confirm('Sure?');
  expect(state()).toEqual([1, 1]);
  validator.closeconfirmationDialog();
  expect(state()).toEqual([1, 0]);
});
