/*
 * Tests fields with choices in the touch binding: boxes, radio buttons, combos and lists that take
 * several choices. Each test opens a form with openItems, acts through taps, keys or the manager,
 * and compares the field with the model. The two may differ for a while, as when a list is still
 * open or a choice was refused. A list closes with a delay, so tests poll until its dialog is gone
 * or the model has the choice.
 */
import { expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import type { ItemOverrides } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import { element } from '#kit/document/element';
import { fieldBinding } from '#kit/fields/binding';
import type { ComboBox } from '#kit/fields/comboBox/comboBox';
import { closeWindow, openWindow } from '#kit/responsive/windows';
import { choice, form, rows } from '#server/builders/forms';
import { settled } from '#touch/routing/routerFixture';
import { newFormId } from '../suites/forms/stage';
import { openItems } from './openItems';

const cities = { PN: 'Pune', AG: 'Agra', KO: 'Kochi' };
/**
 * Returns the keys and their labels as the two lists that updateComboRawStore takes: PN and KO
 * give [PN, KO] and [Pune, Kochi].
 */
const lists = (...keys: (keyof typeof cities)[]) => [keys, keys.map((key) => cities[key])] as const;

test('a group ticks exactly what the model holds', async () => {
  const days = choice('DAYS', 'CHECKBOX_GROUP', { MO: 'Mon', TU: 'Tue' });
  const { manager, field } = await openItems([days], { DAYS: ['TU'] });
  expect(field('DAYS').shown()).toBe('Tue');
  manager.model.setValue('DAYS', ['MO']);
  expect(field('DAYS').shown()).toBe('Mon');
  // The model may hold several keys as a list or as one text with commas, and this one ticks both
  // boxes.
  manager.model.setValue('DAYS', 'MO,TU');
  expect(field('DAYS').shown()).toBe('Mon, Tue');
});

test.each(['edit', 'view'] as const)(
  'in %s mode the label of a radio button may be the key of a text, also one that comes later',
  async (mode) => {
    VRB.appendBundle('goods', { LBL_SOLD: 'Sold &amp; gone', LBL_LEFT: 'In stock' });
    // The label SOLD is found in the bundle as LBL_SOLD, and its &amp; is shown as a plain &.
    const stock = choice('STOCK', 'RADIO_GROUP', { S: 'SOLD' }, { bundleKey: 'goods' });
    const { manager, field } = await openItems([stock], { STOCK: 'S' }, { mode });
    expect(field('STOCK').shown()).toBe('Sold & gone');
    // The label LEFT is a key as well, and arrives after the field has been drawn.
    manager.updateComboRawStore('STOCK', ['S'], ['LEFT']);
    expect(field('STOCK').shown()).toBe('In stock');
  },
);

test('each row has radio buttons of its own', async () => {
  const kind = choice('KIND', 'RADIO_GROUP', { G: 'Goods', S: 'Service' });
  const row = form(newFormId(), [kind]);
  // The values of a repeated form are lists by row: row 0 starts with G and row 1 with S.
  const data = { [row.id]: { KIND: ['G', 'S'] } };
  const { manager, field } = await openItems([rows(row, 2)], data, { forms: [row] });
  // The handler asks for the focus while it runs, which proves that row 1 already has it when the
  // click is reported.
  const clicked = vi.fn(() => manager.getFocussedField());
  manager.registerHandler(VFEC.CLICK, 'KIND', clicked);
  await field('KIND', 1).enter('Goods');
  expect(clicked.mock.results).toMatchObject([{ value: { itemId: 'KIND', index: 1 } }]);
  // If the rows shared one group of buttons, choosing Goods in row 1 would untick it in row 0.
  expect([0, 1].map((index) => field('KIND', index).shown())).toEqual(['Goods', 'Goods']);
  expect(manager.getModelData()).toEqual({ [row.id]: { KIND: ['G', 'G'] } });
});

test('an option without a key can be chosen, and keeps the other one from being the only one', async () => {
  // The first option has the empty text as its key. It counts as an option, so Pune isn't the only
  // one and isn't chosen by itself.
  const town = choice('TOWN', 'COMBO', { '': 'Any town', PN: 'Pune' });
  const { manager, field } = await openItems([town]);
  expect([manager.model.getValue('TOWN') ?? '', field('TOWN').shown()]).toEqual(['', 'Any town']);
  await field('TOWN').enter('Pune');
  expect(manager.model.getValue('TOWN')).toBe('PN');
  await field('TOWN').enter('Any town');
  expect([manager.model.getValue('TOWN'), field('TOWN').shown()]).toEqual(['', 'Any town']);
});

test('a field that chooses its first option by itself passes over one without a key', async () => {
  const town = choice('TOWN', 'COMBO', { '': 'Any town', PN: 'Pune', AG: 'Agra' });
  // The first option in order has an empty key, so the field goes on to PN.
  const overrides = { TOWN: { selectFirstValue: true } as ItemOverrides };
  const { manager } = await openItems([town], {}, { overrides });
  expect(manager.model.getValue('TOWN')).toBe('PN');
});

test('taking the last choice out of a list of several reaches the model when the list closes', async () => {
  const several = choice('TOWNS', 'MUL_SEL_COMBO', cities);
  const { manager, field, changes } = await openItems([several], { TOWNS: ['AG'] });
  const changed = changes();
  const open = () => userEvent.click(field('TOWNS').control());
  await open();
  await userEvent.keyboard('{Escape}');
  // Opening and closing the list without a choice neither reports a change nor marks the model as
  // changed.
  expect([changed.mock.calls, manager.model.dataChanged]).toEqual([[], false]);

  await open();
  await page.getByRole('option', { name: 'Agra' }).click();
  // The tap changes only the field at first. The model keeps AG until the list closes.
  expect(manager.model.getValue('TOWNS')).toEqual(['AG']);
  expect(field('TOWNS').shown()).toBe('Select');
  // A tap beside the list closes it.
  await userEvent.click(page.getByRole('dialog'), { position: { x: 2, y: -20 }, force: true });
  // The closing reports one change, with an empty list rather than null.
  expect(changed.mock.calls).toEqual([['TOWNS', []]]);
  expect(manager.model.dataChanged).toBe(true);
  // The texts follow the order of the options, not that of the keys asked for: KO and PN give
  // Pune, then Kochi.
  expect(manager.getDropDownDisplayValue('TOWNS', ['KO', 'PN'])).toEqual(['Pune', 'Kochi']);
});

test('an open list shows what code chooses meanwhile, which counts as no choice of the user', async () => {
  const several = choice('TOWNS', 'MUL_SEL_COMBO', cities);
  const { manager, field, changes } = await openItems([several], { TOWNS: ['AG'] });
  await userEvent.click(field('TOWNS').control());
  manager.model.setValue('TOWNS', ['PN']);
  // The spy starts after the code has set PN, so it would catch only a change that the closing
  // reports.
  const changed = changes();
  const ticked = page.getByRole('option', { selected: true }).elements();
  expect(ticked.map(({ textContent }) => textContent)).toEqual(['Pune']);
  await userEvent.keyboard('{Escape}');
  await expect.poll(() => document.querySelector('dialog')).toBeNull();
  expect(changed).not.toHaveBeenCalled();
});

test('an open list closes when its options go, which changes the value once and marks nothing', async () => {
  const several = choice('TOWNS', 'MUL_SEL_COMBO', cities, { requiredInd: 'Y' });
  const { manager, field, changes } = await openItems([several], { TOWNS: ['AG'] });
  await userEvent.click(field('TOWNS').control());
  const changed = changes();
  // AG isn't among the new options, so the field loses its value while its list is open.
  manager.updateComboRawStore('TOWNS', ...lists('PN', 'KO'));
  await expect.poll(() => document.querySelector('dialog')).toBeNull();
  expect(changed.mock.calls).toEqual([['TOWNS', []]]);
  // The field is mandatory and now empty, but it gets no message, as the user didn't empty it.
  expect(field('TOWNS').messages()).toEqual([]);
});

test.each(['setEnabledFields', 'setVisibleFields'] as const)(
  'an open list closes with its choice when %s takes the field from the user',
  async (operation) => {
    const { manager, field } = await openItems([choice('TOWNS', 'MUL_SEL_COMBO', cities)]);
    await userEvent.click(field('TOWNS').control());
    await page.getByRole('option', { name: 'Agra' }).click();
    // Agra is ticked only in the open list so far. Locking or hiding the field has to hand the
    // choice to the model, or it would be lost.
    manager[operation](['TOWNS'], false);
    await expect.poll(() => document.querySelector('dialog')).toBeNull();
    expect(manager.model.getValue('TOWNS')).toEqual(['AG']);
  },
);

test('an open list closes with its choice when a window opens by itself, which then has the focus', async () => {
  const { manager, field } = await openItems([choice('TOWNS', 'MUL_SEL_COMBO', cities)]);
  await userEvent.click(field('TOWNS').control());
  await page.getByRole('option', { name: 'Agra' }).click();
  const message = element('div', { class: 'modal' }, element('button', {}, 'Stay signed in'));
  document.body.append(message);
  // This also runs if the test fails, so the window doesn't stay open over the tests that follow.
  onTestFinished(() => {
    closeWindow(message);
    message.remove();
  });
  openWindow(message);
  await expect.poll(() => document.querySelector('dialog')).toBeNull();
  expect(manager.model.getValue('TOWNS')).toEqual(['AG']);
  // If the closing list gave the focus back to its field, it would take it from the new window.
  expect(document.activeElement).toBe(message);
});

test('a mandatory field that is locked while its list is open gets no mark', async () => {
  const { manager, field } = await openItems([
    choice('TOWN', 'ICONCOMBO', cities, { requiredInd: 'Y' }),
  ]);
  await userEvent.click(field('TOWN').control());
  // The mandatory field is still empty, but a user can't fill a locked field, so closing its list
  // must not mark it.
  manager.setEnabledFields(['TOWN'], false);
  await expect.poll(() => document.querySelector('dialog')).toBeNull();
  expect(field('TOWN').messages()).toEqual([]);
});

test('the only one of several choices fills an empty model as a list, if the item says so', async () => {
  const several = choice('TOWNS', 'MUL_SEL_COMBO', { PN: 'Pune' });
  const overrides = { TOWNS: { fireEventOnSingleSelect: true } as ItemOverrides };
  const { manager, component } = await openItems([several], {}, { overrides });
  // The key arrives as a list, since the field takes several choices, and the filling doesn't
  // count as a change.
  expect([manager.getModelData(), manager.model.dataChanged]).toEqual([{ TOWNS: ['PN'] }, false]);
  // Code can still take the choice back, and the only option isn't chosen again at once.
  component<ComboBox>('TOWNS').setSelect();
  expect(component<ComboBox>('TOWNS').getValue()).toEqual([]);
});

test('the back key closes a list, and leaves the page below it open', async () => {
  const { manager, field, view } = await openItems([choice('TOWNS', 'MUL_SEL_COMBO', cities)]);
  // With this page open below the list, the back key has two things that it could close.
  const closePage = fieldBinding().showContainer(view, 'PICKUP', () => {});
  // The routing must come to rest before the address is read, or the comparison at the end could
  // start from an outdated one.
  await settled();
  const before = location.hash;
  await userEvent.click(field('TOWNS').control());
  await page.getByRole('option', { name: 'Agra' }).click();
  await settled();
  history.back();
  await expect.poll(() => manager.model.getValue('TOWNS')).toEqual(['AG']);
  expect(document.querySelector('dialog')).toBeNull();
  // The address is the same as before the list opened, so the back key has used up only the step
  // of the list.
  expect([location.hash, view.checkVisibility()]).toEqual([before, true]);
  closePage();
  await settled();
});

test('a double tap opens a list of choices or closes it, and touches nothing else under the finger', async () => {
  VRB.appendBundle('goods', { LBL_PLACE: 'Town &amp; state' });
  const names = Object.fromEntries('ABCDEFGHIJ'.split('').map((key) => [key, `Town ${key}`]));
  const more = { bundleKey: 'goods', displayNmKey: 'PLACE' };
  const { manager, field, view } = await openItems([choice('TOWN', 'ICONCOMBO', names, more)], {
    TOWN: 'A',
  });
  // With the field moved down and ten options to show, the list can come to lie under the finger,
  // where the second tap would choose an option.
  view.style.paddingTop = '340px';
  await userEvent.dblClick(field('TOWN').control());
  await expect.element(page.getByRole('dialog', { name: 'Town & state' })).toBeVisible();
  expect(manager.model.getValue('TOWN')).toBe('A');
  // The first tap on the option closes the list, and the second could then reach what lies below.
  // The document may therefore see just one click.
  const tapped = vi.fn();
  document.addEventListener('click', tapped);
  onTestFinished(() => document.removeEventListener('click', tapped));
  await page.getByRole('option', { name: 'Town B' }).dblClick();
  expect([manager.model.getValue('TOWN'), tapped.mock.calls.length]).toEqual(['B', 1]);
});

test('the keys move through a list and choose in it', async () => {
  const { manager, field } = await openItems([choice('TOWN', 'ICONCOMBO', cities)], { TOWN: 'PN' });
  field('TOWN').control().focus();
  // Enter opens the list at Pune. The arrow goes to Agra, End to Kochi and the other arrow back to
  // Agra, which the last Enter chooses.
  await userEvent.keyboard('{Enter}{ArrowDown}{End}{ArrowUp}{Enter}');
  expect(manager.model.getValue('TOWN')).toBe('AG');
  expect(document.activeElement).toBe(field('TOWN').control());
});

// Each case gives the option that the item has beside AG, the stored key, the new keys and the
// expected value. PN is dropped when the new options lack it, because it was on offer before. XX
// was never on offer, so it stays and waits for its option.
test.each([
  ['the only option', 'PN', '', ['KO'], 'KO'],
  ['a choice that is still offered', 'PN', 'PN', ['AG', 'PN'], 'PN'],
  ['no choice once it is withdrawn', 'PN', 'PN', ['AG', 'KO'], ''],
  ['a key whose option may still come', 'PN', 'XX', ['AG', 'KO'], 'XX'],
] as const)('with new options a combo has %s', async (_what, own, stored, keys, result) => {
  const item = choice('TOWN', 'COMBO', { [own]: cities[own], AG: 'Agra' });
  const { manager, field } = await openItems([item], { TOWN: stored });
  manager.updateComboRawStore('TOWN', ...lists(...keys));
  expect(manager.model.getValue('TOWN')).toBe(result);
  // An unknown key has no name in cities, so the field shows the key itself.
  expect(field('TOWN').shown()).toBe(cities[result as 'PN'] ?? result);
  expect(manager.getComboStoreCount('TOWN')).toBe(keys.length);
});

test.each([
  ['Y', { rawKey: ' ', rawValue: 'Select' }],
  ['N', { rawKey: '', rawValue: '' }],
])(
  'with includeSelectInd %s, scripts find %o before the options that code has given',
  async (includeSelectInd, first) => {
    const item = choice('TOWN', 'COMBO', cities, { includeSelectInd });
    const { manager, component } = await openItems([item]);
    const combo = component<ComboBox>('TOWN');
    // The options of the item itself come without this extra entry.
    expect(combo.comboBoxData).not.toContainEqual(first);
    manager.updateComboRawStore('TOWN', ...lists('KO'));
    expect(combo.comboBoxData).toEqual([first, { rawKey: 'KO', rawValue: cities.KO }]);
    // The count leaves the extra entry out, so a script finds two entries but a count of 1.
    expect(manager.getComboStoreCount('TOWN')).toBe(1);
    // Two keys with one label don't fit together, so nothing is left, not even the extra entry.
    manager.updateComboRawStore('TOWN', ['PN', 'AG'], ['Pune']);
    expect(combo.comboBoxData).toEqual([]);
  },
);

test('code may offer the empty text as a key', async () => {
  const { manager, field } = await openItems([choice('TOWN', 'COMBO', cities)], { TOWN: 'PN' });
  manager.updateComboRawStore('TOWN', ['', 'PN'], ['All towns', 'Pune']);
  // The empty text is a key on offer here, so the field shows its label instead of no choice.
  manager.model.setValue('TOWN', '');
  expect(field('TOWN').shown()).toBe('All towns');
});

test('lists of different lengths leave a combo empty, and its value waits', async () => {
  const { manager, field } = await openItems([choice('TOWN', 'COMBO', cities)], { TOWN: 'PN' });
  manager.updateComboRawStore('TOWN', ['PN', 'AG'], ['Pune']);
  // Options that can't be used don't count as withdrawn: PN stays in the model, and shows as Pune
  // once proper lists arrive.
  expect([manager.getComboStoreCount('TOWN'), manager.model.getValue('TOWN')]).toEqual([0, 'PN']);
  manager.updateComboRawStore('TOWN', ...lists('AG', 'PN'));
  expect(field('TOWN').shown()).toBe('Pune');
});

test('the only option fills an empty model at the opening, without a change of the form', async () => {
  const only = choice('TOWN', 'COMBO', { PN: 'Pune' });
  // The entry "Select" leaves the choice to the user, so CITY stays out of the model though it has
  // only one real option.
  const asked = choice('CITY', 'COMBO', { PN: 'Pune' }, { includeSelectInd: 'Y' });
  const { manager, field } = await openItems([only, asked]);
  expect([field('TOWN').shown(), field('CITY').shown()]).toEqual(['Pune', 'Select']);
  expect(manager.getModelData()).toEqual({ TOWN: 'PN' });
  expect(manager.model.dataChanged).toBe(false);
});

test.each([
  ['Y', ['Town: choose an entry from the list']],
  ['N', []],
])(
  'no choice is a blank key, which marks a combo with requiredInd %s',
  async (requiredInd, marks) => {
    const more = { plainLbl: 'Town', includeSelectInd: 'Y', requiredInd };
    const { manager, field } = await openItems([choice('TOWN', 'COMBO', cities, more)], {
      TOWN: 'PN',
    });
    await field('TOWN').enter('Select');
    // The entry "Select" has a blank as its key. The model stores that blank, but a mandatory
    // field still counts as not filled.
    expect([manager.model.getValue('TOWN'), field('TOWN').messages()]).toEqual([' ', marks]);
    expect(manager.isFormValid()).toBe(marks.length === 0);
  },
);

test('a refused choice stays on the screen and out of the model, but nobody is asked about an icon', async () => {
  const items = [choice('TOWN', 'COMBO', cities), choice('MARK', 'ICONCOMBO', cities)];
  const { manager, field } = await openItems(items, { TOWN: 'PN', MARK: 'PN' });
  const refuse = vi.fn(() => false);
  // Both handlers would refuse any choice, but only that of TOWN is called. AG therefore reaches
  // the model for MARK, while TOWN keeps PN.
  for (const id of ['TOWN', 'MARK']) manager.registerHandler(VFEC.VALIDATE, id, refuse);
  for (const id of ['TOWN', 'MARK']) await field(id).enter('Agra');
  expect([field('TOWN').shown(), manager.getModelData()]).toEqual([
    'Agra',
    { TOWN: 'PN', MARK: 'AG' },
  ]);
  expect(refuse).toHaveBeenCalledOnce();
  // The refused choice still stands in TOWN, which makes the form invalid.
  expect(manager.isFormValid()).toBe(false);
});

test('an icon combo shows no entry for an unknown key, and new options have icons too', async () => {
  const more = { includeSelectInd: 'Y' };
  const { manager, field } = await openItems([choice('MARK', 'ICONCOMBO', cities, more)], {
    MARK: 'XX',
  });
  // The field shows nothing, but the model keeps the key.
  expect([field('MARK').shown(), manager.getModelData()]).toEqual(['', { MARK: 'XX' }]);
  manager.updateComboRawStore('MARK', ...lists('KO'));
  await userEvent.click(field('MARK').control());
  const icons = [...document.querySelectorAll('[role="option"] > i')].map(
    ({ className }) => className,
  );
  // The last class of an icon ends with the key of its option, so that of the entry without a key
  // ends with the dash.
  const own = `vq-option-icon iconcombobox-MARK comboIcon-${manager.formId}-MARK-`;
  expect(icons).toEqual([own, `${own}KO`]);
});

test('a group that business code empties by itself empties the model, too', async () => {
  const days = choice('DAYS', 'CHECKBOX_GROUP', cities);
  const terms = choice('TERMS', 'CHECKBOX', { OK: 'Agreed' });
  const overrides = { TERMS: { addData: [] } };
  const modelData = { DAYS: ['PN'] };
  const { manager, component, changes } = await openItems([days, terms], modelData, { overrides });
  // An empty addData doesn't remove the item's own option, so there are three boxes for DAYS and
  // one for TERMS.
  expect(page.getByRole('checkbox').elements()).toHaveLength(4);
  const changed = changes();
  // PN is among the new options as well, so the value stays and no change is reported.
  manager.updateComboRawStore('DAYS', ...lists('PN', 'AG'));
  expect(changed).not.toHaveBeenCalled();
  component<ComboBox>('DAYS').removeComboStore();
  // A group without options can't keep a value. The model gets null here, not an empty list as
  // from a list of several.
  expect(changed.mock.calls).toEqual([['DAYS', null]]);
  component<ComboBox>('TERMS').removeComboStore();
  expect(page.getByRole('checkbox').elements()).toEqual([]);
  expect(manager.model.getValue('DAYS') ?? null).toBeNull();
});

test('code cannot free a check box in view mode', async () => {
  const terms = choice('TERMS', 'CHECKBOX', { OK: 'Agreed' });
  const { manager, field } = await openItems([terms], { TERMS: 'OK' }, { mode: 'view' });
  manager.setReadOnlyFields(['TERMS'], false);
  // View mode counts for more than the call, so the box stays locked.
  expect([field('TERMS').shown(), field('TERMS').isEnabled()]).toEqual(['Agreed', false]);
});

test('business code locks a single box, and a reset brings the own options of a combo back', async () => {
  const items = [choice('DAYS', 'CHECKBOX_GROUP', cities), choice('TOWN', 'COMBO', cities)];
  // Here preConfig locks a box by the key of its option.
  const overrides = { DAYS: { preConfig: [{ AG: { disabled: true } }] } };
  const { manager, field } = await openItems(items, { TOWN: 'PN' }, { overrides });
  const locked = () =>
    page
      .getByRole('checkbox', { disabled: true })
      .elements()
      .map((box) => (box as HTMLInputElement).value);
  expect(locked()).toEqual(['AG']);
  manager.updateComboRawStore('DAYS', ...lists('AG', 'KO'));
  // The new options bring a new box for AG, and the lock applies to it again.
  expect(locked()).toEqual(['AG']);

  manager.updateComboRawStore('TOWN', ...lists('KO'));
  // KO is now the only option, so it takes the place of the withdrawn PN.
  expect(manager.model.getValue('TOWN')).toBe('KO');
  manager.reset();
  // The reset brings back the value and the three options of the item, in place of the one that
  // code gave.
  expect([field('TOWN').shown(), manager.getComboStoreCount('TOWN')]).toEqual(['Pune', 3]);
});
