/*
 * Opens forms in view mode, where each field stands as plain text, and checks three sides of it:
 * the text on the screen, the value that is read back, and the untouched model. Later tests change
 * the model, the options or the currency from code and expect the text to follow. Since the user
 * can mend nothing here, most checks expect no mark and a valid form.
 */
import { expect, test, vi } from 'vitest';
import { outlets } from '#forms/export/outlets';
import { VFEC } from '#forms/formEvents';
import type { StaticField } from '#phone/fields/static/staticField';
import { choice, item } from '#server/builders/forms';
import { openItems } from './openItems';

/**
 * The comma inside "Wed, late" is also what separates several labels. Reading keys back by
 * splitting the shown text would fail on it.
 */
const days = { MO: 'Mon', TU: 'Tue', WE: 'Wed, late' };
const view = { mode: 'view' } as const;

test('view mode shows each value as text, and a password nowhere', async () => {
  const data = {
    CITY: '<b>Pune</b>',
    SECRET: 's3cret',
    TOWN: 'Pune',
    DAYS: ['MO', 'TU'],
    NOTE: '',
  };
  // The form gets a copy of the data, so the later comparison with the original finds any change
  // that showing the values has made.
  const { manager, field } = await openItems(
    [
      item('CITY', 'TEXT'),
      item('SECRET', 'PASSWORD'),
      choice('TOWN', 'AUTO_SUGGEST', { PN: 'Pune' }),
      choice('DAYS', 'CHECKBOX_GROUP', days),
      item('NOTE', 'TEXT'),
    ],
    structuredClone(data),
    view,
  );
  const shown = Object.keys(data).map((itemId) => field(itemId).shown());
  // Markup appears as the characters it consists of. The password gives eight dots for six
  // characters, so its length does not show either.
  expect(shown).toEqual(['<b>Pune</b>', '••••••••', 'Pune', 'Mon, Tue', '--']);
  expect(manager.isFormValid()).toBe(true);
  expect(document.querySelector('.has-error')).toBeNull();
  expect(manager.getModelData()).toEqual(data);
  expect(document.body.innerHTML).not.toContain('s3cret');

  // Catches the document on its way out, so nothing is sent and its content can be searched. The
  // export must hide the password just as the screen does.
  const post = vi.spyOn(outlets, 'postForDocument').mockReturnValue(undefined);
  manager.exportForForms('PDF');
  await vi.waitFor(() => expect(post).toHaveBeenCalled());
  const sent = JSON.stringify(post.mock.lastCall);
  expect(sent).toContain('Mon, Tue');
  expect(sent).toContain('••••••••');
  expect(sent).not.toContain('s3cret');
});

// Columns are type, stored value, shown text and value read back. An unknown key gives "--" for a
// radio group, but AUTO_SUGGEST shows unknown text as it is and reads back no key. An item
// selector with nothing chosen lists all its options.
test.each([
  ['RADIO_GROUP', 'TU', 'Tue', 'TU'],
  ['RADIO_GROUP', 'SU', '--', ''],
  ['CHECKBOX_GROUP', ['WE', 'MO'], 'Wed, late, Mon', ['WE', 'MO']],
  ['COMBO', 'MO', 'Mon', ['MO']],
  ['COMBO', '-1', '--', []],
  ['AUTO_SUGGEST', 'Sunday', 'Sunday', []],
  ['ITEMSELECTOR', ['TU'], 'Tue', ['TU']],
  ['ITEMSELECTOR', [], 'Mon, Tue, Wed, late', []],
  ['AMOUNT', '1234.5', '1,234.50', '1234.50'],
  ['AMOUNT', 'much', 'much', 'much'],
  ['TEXT', '', '--', ''],
])('%s with %j shows %j and reads back as %j', async (type, stored, shown, read) => {
  const { manager, field } = await openItems([choice('X', type, days)], { X: stored }, view);
  expect(field('X').shown()).toBe(shown);
  expect((manager.findField('X') as StaticField).getFieldValue()).toEqual(read);
});

test('what nobody can mend is not marked, and keeps no form from being sent', async () => {
  const items = [
    item('EMAIL', 'TEXT', { vType: 'EMAIL' }),
    item('TERMS', 'TOGGLE', { requiredInd: 'Y' }),
    choice('TOWN', 'COMBO', days),
  ];
  // TERMS is required but off, and SU is no option of TOWN. Neither may mark its field or make the
  // form invalid here.
  const data = { EMAIL: 'aXXXX@XXXX', TERMS: false, TOWN: 'SU' };
  const { manager } = await openItems(items, data, view);
  manager.model.setValue('EMAIL', 'rXXXX@XXXX');
  expect([manager.isFormValid(), document.querySelector('.has-error')]).toEqual([true, null]);
});

test('a key shows when its option comes', async () => {
  const { manager, field } = await openItems([choice('X', 'COMBO', days)], { X: 'SU' }, view);
  // The two lists belong together by position, so SU gets the label Sun. Only the text changes,
  // and the model keeps SU.
  manager.updateComboRawStore('X', ['SA', 'SU'], ['Sat', 'Sun']);
  expect(field('X').shown()).toBe('Sun');
  expect(manager.getModelData()).toEqual({ X: 'SU' });
});

test('new options take no key out of the model, since nobody could choose another', async () => {
  const { manager } = await openItems([choice('X', 'COMBO', days)], { X: 'MO' }, view);
  // MO is not among the new options, but it stays in the model, and the data does not count as
  // changed.
  manager.updateComboRawStore('X', ['SA', 'SU'], ['Sat', 'Sun']);
  expect([manager.getModelData(), manager.model.dataChanged]).toEqual([{ X: 'MO' }, false]);
});

test('an amount follows its currency, on the screen and in an export', async () => {
  const price = item('PRICE', 'AMOUNT', { linkedCurrComp: 'CCY', appendCurrMode: 'SUF_CODE' });
  const { manager, field } = await openItems([price], { PRICE: '1234.567', CCY: 'INR' }, view);
  // Rupees have two decimals, so the third is dropped, and the pattern accepts the last digit
  // however it was rounded. Dinars have three, so the full amount appears once the currency
  // changes.
  expect(field('PRICE').shown()).toMatch(/^1,234\.5\d INR$/);
  manager.model.setValue('CCY', 'KWD');
  expect(field('PRICE').shown()).toBe('1,234.567 KWD');
  expect(JSON.stringify(manager.screenView.getFormScreenView())).toContain('"1234.567 KWD"');
});

test('a date that fails its check is marked, and neither shown nor stored', async () => {
  const { manager, field, cell } = await openItems(
    [item('DAY', 'DATE')],
    { DAY: '05/03/2026' },
    view,
  );
  // Kept for the comparison below, so the test does not depend on how a date is written on the
  // screen.
  const shown = field('DAY').shown();
  manager.registerHandler(
    VFEC.VALIDATE,
    'DAY',
    (_form, _event, _id, text) => text !== '01/01/1900',
  );
  // The handler returns false for this date, so the field is marked while the old text and the old
  // model value stay. The next date passes, which clears the mark and stores it.
  manager.findField('DAY')?.setValue?.('01/01/1900', true);
  expect(cell('DAY')).toHaveClass('has-error');
  expect([field('DAY').shown(), manager.model.getValue('DAY')]).toEqual([shown, '05/03/2026']);

  manager.findField('DAY')?.setValue?.('06/03/2026', true);
  expect(cell('DAY')).not.toHaveClass('has-error');
  expect(manager.model.getValue('DAY')).toBe('06/03/2026');
});
