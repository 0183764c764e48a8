/*
 * Runs the choice fields of the phone forms, from combo boxes to toggles, in a real browser. The
 * model holds keys while the screen shows labels, so the tests compare both, along with the
 * messages. Many of them replace the options through updateComboRawStore and check what becomes of
 * the value, the mark and the focus. Most open a single field with openChoice; those with rows or
 * late options build their own forms.
 */
import { expect, test } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { ComboBox } from '#phone/fields/comboBox/comboBox';
import type { IconComboBox } from '#phone/fields/iconComboBox/iconComboBox';
import { choice, form, item, rows } from '#server/builders/forms';
import { openMarket } from '../market/market';
import { itemId } from '../suites/forms/fields/stage';
import { newFormId, openForm, startForm, untilAnnounced } from '../suites/forms/stage';
import { phone } from '../suites/phone/forms/driver';
import { openChoice } from './openChoice';

/**
 * Finds the box that stands in for the control when a field is read-only. The marker may be a bare
 * attribute name or a name with its value.
 */
const readOnlyBox = (marker: string) => document.querySelector(`[${marker}]`);

test.each(['COMBO', 'ICONCOMBO', 'RADIO_GROUP', 'ITEMSELECTOR'])(
  'a %s shows a value that is set right after options that come late',
  async (itemType) => {
    const late = form(newFormId(), [choice('CITY', itemType, { PN: 'Pune' })]);
    await openMarket({ forms: [late] });
    const manager = startForm({ formId: late.id });
    // The form itself offers only Pune, so the options have to be replaced before KO is set. Both
    // calls come before the form is announced, and the field must still end up with the label of
    // KO.
    manager.updateComboRawStore('CITY', ['AG', 'KO'], ['Agra', 'Kochi']);
    manager.model.setValue('CITY', 'KO');
    await untilAnnounced(manager);
    const city = phone.field(manager, 'CITY');
    await expect.poll(city.shown).toBe('Kochi');
    expect(city.messages()).toEqual([]);

    manager.setReadOnlyFields(['CITY'], true);
    expect(city.shown()).toBe('Kochi');
    expect(manager.getModelData()).toEqual({ CITY: 'KO' });
  },
);

test('a list ticks exactly its keys, and a single key one box', async () => {
  const days = { rawKeys: ['MO', 'TU', 'WE', '4'], rawValues: ['Mon', 'Tue', 'Wed', 'Thu'] };
  const { manager, untilShown } = await openChoice('CHECKBOX_GROUP', ['MO', 'TU'], days);
  await untilShown('Mon, Tue');
  manager.setReadOnlyFields([itemId], true);
  // The read-only box joins the labels with a bare comma, while the list of ticked boxes is read
  // as "Mon, Tue".
  expect(readOnlyBox('checkboxstatic-id="THING"')).toHaveValue('Mon,Tue');
  expect(page.getByRole('checkbox').elements()).toEqual([]);
  manager.setReadOnlyFields([itemId], false);

  manager.model.setValue(itemId, ['WE']);
  await untilShown('Wed');
  // A single value stands for a list of one, and the number 4 finds the key '4', which is a
  // string.
  manager.model.setValue(itemId, 4);
  await untilShown('Thu');
});

test('each row has a radio group of its own, also after a row has gone', async () => {
  const kind = choice('KIND', 'RADIO_GROUP', { G: 'Goods', S: 'Service' });
  const row = form(newFormId(), [kind, item('NOTE', 'TEXT')]);
  const lines = form(newFormId(), [rows(row, 2)]);
  await openMarket({ forms: [row, lines] });
  const manager = await openForm({ formId: lines.id });
  const stored = () => manager.getModelData()[row.id];
  const shown = (id: string) => [0, 1].map((index) => phone.field(manager, id, index).shown());

  // One choice in each row. If both rows shared a group, choosing Service in the second would
  // clear Goods in the first.
  await page.getByText('Goods').first().click();
  await page.getByText('Service').last().click();
  expect(stored()).toMatchObject({ KIND: ['G', 'S'] });
  expect(shown('KIND')).toEqual(['Goods', 'Service']);

  manager.addNext(row.id);
  await phone.field(manager, 'NOTE', 2).enter('x');
  // Row 0 goes, so the rows 1 and 2 move up: Service without a note comes first, then the new row
  // with its x.
  manager.removeAt(0, row.id);
  expect(page.getByRole('radiogroup').elements()).toHaveLength(2);
  expect([shown('KIND'), shown('NOTE')]).toEqual([
    ['Service', ''],
    ['', 'x'],
  ]);
  await phone.field(manager, 'NOTE', 1).enter('y');
  expect(stored()).toHaveProperty('NOTE.1', 'y');
  // Typing in the moved row must write to its new index. Had it kept its old index 2, the list
  // would have grown to three notes.
  expect(stored()).toHaveProperty('NOTE.length', 2);
});

test('a combo box stores the select entry, and a mandatory one is marked for it', async () => {
  // The label of the select entry is written with character references, and the list shows it
  // decoded, as "A town & no other".
  const properties = {
    includeSelectInd: 'Y',
    requiredInd: 'Y',
    selectLbl: 'A town&#32;&amp; no other',
  };
  const { manager, field, stored } = await openChoice('COMBO', 'PN', properties);
  await field.enter('A town & no other');
  // The select entry is stored under its own key, -1, yet it does not count as a choice for a
  // mandatory field.
  expect([stored(), field.messages()]).toEqual(['-1', ['Our thing: choose one']]);

  field.control().focus();
  expect(field.messages()).toEqual([]);
  field.control().blur();
  expect(field.messages()).toEqual(['Our thing: choose one']);
  // A disabled field is not held to its rule, so its mark goes although the value is still the
  // select entry.
  manager.setEnabledFields([itemId], false);
  expect(field.messages()).toEqual([]);
});

test('options that come while a combo box has the focus bring no mark', async () => {
  const { manager, field } = await openChoice('COMBO', undefined, { requiredInd: 'Y' });
  field.control().focus();
  manager.updateComboRawStore(itemId, ['AG'], ['Agra']);
  // A later call waits for those that the new drawing has delayed.
  manager.setFocus(itemId);
  // An empty queue means that the delayed calls have run. Looking for marks earlier could pass
  // before the new drawing had a chance to set one.
  await expect.poll(() => (manager.findField(itemId) as ComboBox).func_queue).toEqual([]);
  expect(field.control()).toHaveFocus();
  expect(field.messages()).toEqual([]);
});

test('a read-only combo box follows its value and its options, and drops a withdrawn key', async () => {
  const { manager, stored } = await openChoice('COMBO', 'PN', { readOnlyInd: 'Y' });
  manager.model.setValue(itemId, 'AG');
  expect(readOnlyBox('data-combo-static')).toHaveValue('Agra');
  // The key stays and its label changes, so the box has to be drawn again although the value is
  // the same.
  manager.updateComboRawStore(itemId, ['AG'], ['Agra Cantt']);
  expect(readOnlyBox('data-combo-static')).toHaveValue('Agra Cantt');
  // AG is no longer offered, so both the shown label and the stored key are emptied.
  manager.updateComboRawStore(itemId, ['KO'], ['Kochi']);
  expect(readOnlyBox('data-combo-static')).toHaveValue('');
  expect(stored()).toBe('');
});

test('new options return a radio group to its first value, until they withdraw that', async () => {
  const { manager, field, stored } = await openChoice('RADIO_GROUP', 'PN');
  await field.enter('Agra');
  manager.markInvalid(itemId, 'Too far.');
  manager.updateComboRawStore(itemId, ['PN', 'AG'], ['Pune', 'Agra']);
  // The user's Agra gives way to PN, the value from the start, although both are still offered.
  // The mark set by code goes as well.
  expect([stored(), field.shown(), field.messages()]).toEqual(['PN', 'Pune', []]);
  // Neither list contains PN. The group stays empty and does not fall back to the one option on
  // offer, not even to AG, which the user had chosen before.
  for (const key of ['AG', 'KO']) {
    manager.updateComboRawStore(itemId, [key], [key]);
    expect(stored()).toBe('');
  }
});

test('neither new options nor the focus change an empty radio group, but the focus checks it', async () => {
  const { manager, field } = await openChoice('RADIO_GROUP', undefined, { requiredInd: 'Y' });
  manager.updateComboRawStore(itemId, ['AG'], ['Agra']);
  expect(field.messages()).toEqual([]);
  // Takes the focus without choosing anything, which is enough for the check but must not count as
  // a change.
  page.getByRole('radio').element().focus();
  expect(field.messages()).toHaveLength(1);
  expect(manager.model.dataChanged).toBe(false);
});

test('an icon combo box is checked when it closes, and shows the icon of a choice', async () => {
  const properties = { includeSelectInd: 'Y', requiredInd: 'Y', parentId: 'TRIP' };
  const { field, stored } = await openChoice('ICONCOMBO', undefined, properties);
  await page.getByText('Our thing').click();
  await userEvent.keyboard('{Enter}{Escape}');
  // Opening the list and leaving it with Escape chooses nothing, and the mandatory field is marked
  // even though it keeps the focus.
  expect(field.messages()).toEqual(['Choose an entry from the list.']);

  await userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}');
  expect([stored(), field.messages()]).toEqual(['PN', []]);
  expect(field.control()).toHaveFocus();
  // The class name joins the parentId, the item's id and the chosen key.
  expect(field.control().querySelector('i')).toHaveClass('comboIcon-TRIP-THING-PN');
  await field.enter('Select');
  expect([stored(), field.shown()]).toEqual(['-1', 'Select']);
});

test('a check box without options stores "Y", and a stored "N" does not satisfy it', async () => {
  const properties = { rawKeys: [], rawValues: [], requiredInd: 'Y' };
  const { manager, field, stored } = await openChoice('CHECKBOX', 'N', properties);
  // The N is a stored value, but for a mandatory check box it means the same as no tick.
  expect(manager.isFormValid()).toBe(false);
  await userEvent.click(field.control());
  expect([stored(), manager.isFormValid()]).toEqual(['Y', true]);
});

test.each([
  ['CHECKBOX', 'OK'],
  ['TOGGLE', true],
])('a %s takes no input in view mode', async (itemType, value) => {
  const { field, changed } = await openChoice(itemType, value, {}, { mode: 'view' });
  await field.attemptInput();
  expect(changed).not.toHaveBeenCalled();
});

test('a read-only group shows a long list of labels whole', async () => {
  const rawKeys = Array.from({ length: 40 }, (_, index) => `Warehouse${index}`);
  await openChoice('CHECKBOX_GROUP', rawKeys, { rawKeys, rawValues: rawKeys, readOnlyInd: 'Y' });
  const box = readOnlyBox('checkboxstatic-id') as HTMLElement;
  expect(box).toHaveValue(rawKeys.join(','));
  // The forty labels and their commas make 469 characters. Equal scroll and client sizes mean that
  // none of them are cut off or need scrolling, and the next check keeps the box inside the
  // screen.
  expect([box.scrollWidth, box.scrollHeight]).toEqual([box.clientWidth, box.clientHeight]);
  expect(box.getBoundingClientRect().right).toBeLessThanOrEqual(innerWidth);
});

test('an emptied icon combo box shows none of its options that have no label', async () => {
  const { manager, field } = await openChoice('ICONCOMBO', 'PN', { rawValues: [] });
  const icon = () => field.control().querySelector('[class*="comboIcon"]');
  // Shows that the selector does find an icon while PN is chosen; otherwise the null below would
  // prove nothing.
  expect(icon()).not.toBeNull();
  manager.model.setValue(itemId, '');
  expect(icon()).toBeNull();
});

test('an icon combo box adds an entry for an offered key only, and it can be chosen', async () => {
  const { field, stored, component } = await openChoice<IconComboBox>('ICONCOMBO');
  await userEvent.click(field.control());
  const entries = page.getByRole('menuitem');
  const count = entries.elements().length;
  component.addValue('XX');
  component.addValue('PN');
  // XX is not among the offered keys and is ignored. PN gets a second entry, so the count rises by
  // one, and that last entry stores PN like the first.
  expect(entries.elements()).toHaveLength(count + 1);
  await entries.last().click();
  expect([stored(), field.shown()]).toEqual(['PN', 'Pune']);
});

test('new options do not change a row that has no value', async () => {
  const row = form(newFormId(), [choice('CITY', 'COMBO', { PN: 'Pune' })]);
  const lines = form(newFormId(), [rows(row, 1)]);
  await openMarket({ forms: [row, lines] });
  // The row exists but holds null. The update below names row 0 and the row's form, and must not
  // turn that null into a value or a change.
  const manager = await openForm({ formId: lines.id, modelData: { [row.id]: { CITY: [null] } } });
  manager.updateComboRawStore('CITY', ['AG'], ['Agra'], 0, row.id);
  // Makes sure that the new options have arrived, since an update without effect would leave
  // dataChanged false too.
  expect(page.getByRole('option', { name: 'Agra' }).query()).not.toBeNull();
  expect(manager.model.dataChanged).toBe(false);
});
