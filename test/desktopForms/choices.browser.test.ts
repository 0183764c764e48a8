/*
 * Exercises the fields that offer options: drop-downs, suggestions, lists for several choices,
 * check boxes, radio buttons and the item selector. Options arrive with the item, with the form's
 * data or later through updateComboRawStore. The tests follow how the shown text, the stored keys
 * and the change events keep up with them. Most of these fields store keys, but a suggestion field
 * stores the text. Open lists are looked up on the whole page and not inside the form, so the
 * helpers below search there.
 */
import { beforeEach, expect, test, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { VRB } from '#core/texts/resourceBundle';
import type { AutoSuggest } from '#desktop/fields/autoSuggest/autoSuggest';
import type { CheckBoxGroup } from '#desktop/fields/checkBoxGroup/checkBoxGroup';
import type { FormCheckBox } from '#desktop/fields/checkBoxGroup/formCheckBox';
import type { ComboBox } from '#desktop/fields/comboBox/comboBox';
import type { FormItemSelector } from '#desktop/fields/itemSelector/formItemSelector';
import type { MultiSelectComboBox } from '#desktop/fields/multiSelect/multiSelectComboBox';
import { Store } from '#desktop/toolkit/data/store';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { choice, item, type Option } from '#server/builders/forms';
import { openItems } from './openItems';

/**
 * An object lists keys that look like whole numbers first and in ascending order. The options
 * follow the written order only for other keys.
 */
const optionsOf = (texts: Record<string, string>): Option[] =>
  Object.entries(texts).map(([rawKey, rawValue]) => ({ rawKey, rawValue }));

/**
 * The order of the options differs from the alphabetical one on purpose. It shows which fields
 * keep the order of the list and which ones sort their choices.
 */
const cities = { rawKeys: ['PN', 'AG', 'KO'], rawValues: ['Pune', 'Agra', 'Kochi'] };

/**
 * The exact match keeps a name from also finding options that merely contain it.
 */
const option = (name: string) => page.getByRole('option', { name, exact: true });
/**
 * Only options that can be seen have the role, so an empty result means that no list is open or
 * that nothing matches.
 */
const listed = () =>
  page
    .getByRole('option')
    .elements()
    .map(({ textContent }) => textContent);

beforeEach(() => {
  // A field that a previous test left with the focus could otherwise react while the next form
  // opens.
  (document.activeElement as HTMLElement | null)?.blur();
});

test('an option without a key can be chosen, and keeps the other one from being the only one', async () => {
  // The option with the empty key counts as a second choice. PN is therefore not the only option
  // and must not be chosen by itself.
  const towns = { rawKeys: ['', 'PN'], rawValues: ['Any town', 'Pune'] };
  const { modelData, field } = await openItems([item('TOWN', 'COMBO', towns)]);
  // The model may have no entry at all before the first choice, hence the fallback to an empty
  // text.
  expect([modelData.TOWN ?? '', field('TOWN').shown()]).toEqual(['', 'Any town']);
  await field('TOWN').enter('Pune');
  expect(modelData.TOWN).toBe('PN');
  await field('TOWN').enter('Any town');
  expect([modelData.TOWN, field('TOWN').shown()]).toEqual(['', 'Any town']);
});

test('stored choices show unchanged, and follow new options', async () => {
  // These options come with the data of the form, for items that bring none. DAYS has its own.
  const dataDriven = {
    CITY: optionsOf({ PN: 'Pune', AG: 'Agra' }),
    COLOURS: optionsOf({ 1: 'Red', 2: 'Green', 3: 'Blue' }),
    TAGS: optionsOf({ A: 'Alpha', B: 'Beta', C: 'Gamma' }),
  };
  const days = { rawKeys: ['MO', 'TU', 'WE'], rawValues: ['Mon', 'Tue', 'Wed'] };
  const { manager, modelData, field, component, view } = await openItems(
    [
      item('CITY', 'COMBO', { plainLbl: 'City', requiredInd: 'Y', includeSelectInd: 'Y' }),
      item('COLOURS', 'ITEMSELECTOR'),
      item('TAGS', 'MUL_SEL_COMBO'),
      item('DAYS', 'CHECKBOX_GROUP', days),
    ],
    { CITY: 'AG', COLOURS: ['2', '1'], TAGS: ['A', 'C'], DAYS: ['MO'] },
    { parts: { dataDriven } },
  );
  const shown = () => ['CITY', 'COLOURS', 'TAGS', 'DAYS'].map((id) => field(id).shown());
  // The selector shows its choices in the stored order, 2 before 1, and not in the order of the
  // options.
  expect(shown()).toEqual(['Agra', 'Green, Red', 'Alpha, Gamma', 'Mon']);
  // The badge counts the two chosen tags.
  expect(view.querySelector('.x-combo-count')?.textContent).toBe('2');
  expect(manager.model.dataChanged).toBe(false);
  expect(modelData).toEqual({ CITY: 'AG', COLOURS: ['2', '1'], TAGS: ['A', 'C'], DAYS: ['MO'] });

  await page.getByLabelText('Tue').click();
  expect(modelData.DAYS).toEqual(['MO', 'TU']);
  component<CheckBoxGroup>('DAYS').setValue(['WE']);
  expect(field('DAYS').shown()).toBe('Wed');

  await option('Blue').dblClick();
  expect(modelData.COLOURS).toEqual(['2', '1', '3']);
  // The new options lack 2, so Green leaves the choice and the model. The new option 4 is merely
  // offered.
  manager.updateComboRawStore('COLOURS', ['1', '3', '4'], ['Red', 'Blue', 'White']);
  expect([field('COLOURS').shown(), modelData.COLOURS]).toEqual(['Red, Blue', ['1', '3']]);

  // AG is gone, so the drop-down falls back to the entry for no choice and empties the model,
  // which a required field then reports.
  manager.updateComboRawStore('CITY', ['PN', 'KO'], ['Pune', 'Kochi']);
  expect([field('CITY').shown(), modelData.CITY]).toEqual(['Select', '']);
  expect(manager.isFormValid()).toBe(false);
  expect(field('CITY').message()).toBe('City is required.');
});

test('a form prints its choice as the options name it now', async () => {
  // The form opens with the older text for PN. The print must look the text up among the current
  // options and not reuse the first one.
  const { manager } = await openItems([choice('CITY', 'COMBO', { PN: 'Poona' })], { CITY: 'PN' });
  manager.updateComboRawStore('CITY', ['PN', 'KO'], ['Pune', 'Kochi']);
  const { SVC } = manager.screenView.getFormScreenView();
  expect(Object.values(SVC).map((entry) => entry?.screenViewData)).toContain('Pune');
});

// The columns are the indicator for a "Select" entry, the keys, the stored key, the rows of the
// open list and the shown text. A single option is chosen by itself only where no "Select" entry
// stands beside it.
test.each([
  ['three options', 'Y', ['A', 'B', 'C'], undefined, 'Select,a,b,c', 'Select'],
  ['one option beside that for no choice', 'Y', ['A'], undefined, 'Select,a', 'Select'],
  ['no option', 'Y', [], undefined, 'Select', 'Select'],
  ['two options that can only be chosen', 'N', ['A', 'B'], undefined, 'a,b', ''],
  ['the only option', 'N', ['A'], 'A', 'a', 'a'],
])('a drop-down gets %s', async (_name, includeSelectInd, keys, stored, rows, shown) => {
  const { manager, modelData, field, component } = await openItems([
    item('CITY', 'COMBO', { includeSelectInd }),
  ]);
  const texts = keys.map((key) => key.toLowerCase());
  manager.updateComboRawStore('CITY', keys, texts);
  const combo = component<ComboBox>('CITY');
  // Two keys with one text do not fit together, so the call is ignored. The expectations after it
  // still see the earlier options.
  expect(combo.updateComboRawStore(['X', 'Y'], ['x'])).toBeUndefined();
  expect([field('CITY').shown(), modelData.CITY]).toEqual([shown, stored]);
  combo.onTriggerClick();
  expect(listed().join()).toBe(rows);
});

test('code asks a drop-down for a choice, and names it in the message', async () => {
  const { manager, field, component } = await openItems([
    item('CITY', 'COMBO', { ...cities, requiredInd: 'Y', includeSelectInd: 'Y' }),
    item('TAGS', 'MUL_SEL_COMBO', cities),
  ]);
  const [city, tags] = [component<ComboBox>('CITY'), component<MultiSelectComboBox>('TAGS')];
  expect([city.isSelectSelected(), tags.isSelectSelected()]).toEqual([true, false]);
  // The two questions are not opposites: while "Select" shows, the drop-down answers yes to both.
  expect([city.isNotSelectSelected(), tags.isNotSelectSelected()]).toEqual([true, true]);
  city.validateCombo();
  expect(field('CITY').message()).toBe('City is required.');
  city.setValue('AG');
  city.clearInvalid();
  city.validateCombo();
  expect([city.isSelectSelected(), field('CITY').message()]).toEqual([false, '']);
  // The validator judges the text it is given and not the field, which has AG at this point. A
  // blank counts as no choice.
  city.mandatoryValidator(' ');
  expect(field('CITY').message()).toBe('City is required.');

  // The label replaces the general wording, so the message for the unknown key XX names a town.
  tags.toolTipLabel = 'town';
  manager.model.setValue('TAGS', 'XX');
  expect(manager.isFormValid()).toBe(false);
  expect(field('TAGS').message()).toContain('town');
  // Unknown keys are skipped. The result lists the accepted keys in the order given, while the
  // field shows its choices sorted.
  expect([tags.selectByValue(['PN', 'XX', 'KO']), field('TAGS').shown()]).toEqual([
    'PN,KO',
    'Kochi, Pune',
  ]);
  // The index counts the options and not the shown choices: 0 is Pune, although Kochi is shown
  // first.
  tags.deselect(0);
  expect(field('TAGS').shown()).toBe('Kochi');
});

test('a drop-down takes its texts from a bundle, and shows references as characters', async () => {
  VRB.addBundle('towns', { TOWN_X: 'A &amp; B' });
  const { modelData, field, component } = await openItems(
    [item('CITY', 'COMBO', { includeSelectInd: 'Y' })],
    {},
    { overrides: { CITY: { combundleKey: 'towns' } as object } },
  );
  const combo = component<ComboBox>('CITY');
  // Anything but a list of keys is refused with false, and the options stay as they were.
  expect(combo.updateComboStore('X' as never)).toBe(false);
  // The prefix and the key together name the text in the bundle: TOWN_ and X give TOWN_X. As the
  // only option, X is chosen at once.
  expect(combo.updateComboStore(['X'], 'TOWN_')).toBe(true);
  expect([field('CITY').shown(), modelData.CITY]).toEqual(['A & B', 'X']);
  // The choice of X survives the new options and shows its new text.
  combo.updateComboRawStoreNoSelect(['X', 'Y'], ['Xi', 'Ypsilon']);
  combo.onTriggerClick();
  expect([field('CITY').shown(), listed()]).toEqual(['Xi', ['Xi', 'Ypsilon']]);
});

test('the only option fills a gap at the opening, and keys count before texts', async () => {
  // The text "1" belongs to key 2 and is also the other option's key. A lookup that tried texts
  // first would find the wrong option.
  const numbers = { rawKeys: ['2', '1'], rawValues: ['1', 'One'] };
  const only = { rawKeys: ['X'], rawValues: ['Only'] };
  const { manager, modelData, field, component } = await openItems(
    [
      item('CITY', 'COMBO', only),
      item('TAGS', 'MUL_SEL_COMBO', only),
      item('TOWN', 'AUTO_SUGGEST', only),
      item('KEPT', 'COMBO', only),
      item('COUNT', 'COMBO', numbers),
    ],
    { KEPT: 'Y', COUNT: 1 },
  );
  // The gaps are filled with the only option: as a key, as a list of keys, or as a text for the
  // suggestion field. Y is stored but not offered, so it is kept and shows as empty. The number 1
  // stays a number, and none of this counts as a change.
  const filled = { CITY: 'X', TAGS: ['X'], TOWN: 'Only', KEPT: 'Y', COUNT: 1 };
  expect([modelData, manager.model.dataChanged]).toEqual([filled, false]);
  expect([field('COUNT').shown(), field('KEPT').shown()]).toEqual(['One', '']);
  expect(component<ComboBox>('COUNT').getDisplayValue('2')).toBe('1');

  // No key reads "One", so here the text decides, and the field holds key 1.
  manager.model.setValue('COUNT', 'One');
  expect([field('COUNT').shown(), component('COUNT').getValue()]).toEqual(['One', '1']);
  component<ComboBox>('COUNT').forceSelect();
  // A second call must not add another "Select" entry, and the count of options leaves that entry
  // out.
  component<ComboBox>('COUNT').forceSelect();
  expect([field('COUNT').shown(), modelData.COUNT]).toEqual(['Select', '']);
  expect(component<ComboBox>('COUNT').getStoreCount()).toBe(2);
});

test('a key may have a blank in the model or among the options, and goes back as the server wrote it', async () => {
  const { manager, modelData, field, component } = await openItems([item('CITY', 'COMBO')], {
    CITY: 'AG',
  });
  // Blanks around a key are ignored when comparing, so AG finds " AG". The model must keep its own
  // spelling, or merely opening the form would change the data.
  manager.updateComboRawStore('CITY', [' AG', 'PN '], ['Agra', 'Pune']);
  expect([field('CITY').shown(), modelData.CITY]).toEqual(['Agra', 'AG']);
  expect([manager.isFormValid(), manager.model.dataChanged]).toEqual([true, false]);
  component('CITY').focus();
  // End picks the last option, whose key is stored with its trailing blank.
  await userEvent.keyboard('{End}');
  expect([field('CITY').shown(), modelData.CITY]).toEqual(['Pune', 'PN ']);
});

test('business code fills a drop-down while the form opens, which changes nothing', async () => {
  const { manager, modelData, field } = await openItems(
    [item('CITY', 'COMBO'), item('KEPT', 'COMBO')],
    { KEPT: 'AG' },
    {
      listeners: {
        // The listener runs before the form is initialised. CITY is empty and takes the only
        // option, while KEPT keeps AG although it is not offered.
        formbeforeinitialize: (form: FormManager) => {
          for (const id of ['CITY', 'KEPT']) form.updateComboRawStore(id, ['PN'], ['Pune']);
        },
      },
    },
  );
  expect([modelData, manager.model.dataChanged]).toEqual([{ CITY: 'PN', KEPT: 'AG' }, false]);
  // The same call after the opening does replace AG with the only option, and now it counts as a
  // change.
  manager.updateComboRawStore('KEPT', ['PN'], ['Pune']);
  expect([field('KEPT').shown(), modelData.KEPT]).toEqual(['Pune', 'PN']);
  expect(manager.model.dataChanged).toBe(true);
});

test('the keys choose in a drop-down at once, and letters choose nothing', async () => {
  // Forty options do not fit into the list at once, so the page keys have a distance to move.
  const keys = Array.from({ length: 40 }, (_, index) => `K${index}`);
  const { modelData, component, changes } = await openItems(
    [item('CITY', 'COMBO', { rawKeys: keys, rawValues: keys })],
    { CITY: 'K3' },
  );
  const changed = changes();
  const combo = component<ComboBox>('CITY');
  combo.focus();
  await userEvent.keyboard('{End}');
  expect(modelData.CITY).toBe('K39');
  // Home picks K0. The letters must not jump to K7, nor open the list.
  await userEvent.keyboard('{Home}K7');
  expect([modelData.CITY, combo.isExpanded()]).toEqual(['K0', false]);

  // The first key opens the list, the second moves by a page. How far that goes depends on the
  // height of the list, so the test asks only for more than 5.
  await userEvent.keyboard('{ArrowDown}{PageDown}');
  const next = String(modelData.CITY);
  expect([Number(next.slice(1)) > 5, combo.isExpanded()]).toEqual([true, true]);
  // A listener that returns false vetoes the choice: PageUp changes nothing, and no fourth change
  // is told.
  combo.on('beforeselect', () => false);
  await userEvent.keyboard('{PageUp}{Escape}');
  expect([modelData.CITY, combo.isExpanded()]).toEqual([next, false]);
  expect(changed.mock.calls.map(([, value]) => value)).toEqual(['K39', 'K0', next]);
});

test('the arrows start at the entry that shows, also where nothing is chosen', async () => {
  const { manager, modelData, component } = await openItems([
    item('CITY', 'COMBO', { includeSelectInd: 'Y' }),
  ]);
  manager.updateComboRawStore('CITY', cities.rawKeys, cities.rawValues);
  component('CITY').focus();
  // The first arrow only opens the list at "Select", the entry that shows. Leaving with Tab then
  // stores nothing.
  await userEvent.keyboard('{ArrowDown}{Tab}');
  expect([modelData, manager.model.dataChanged]).toEqual([{}, false]);
  component('CITY').focus();
  // Now the second arrow moves on from "Select" to Pune, and Enter takes it.
  await userEvent.keyboard('{ArrowDown}{ArrowDown}{Enter}');
  expect(modelData.CITY).toBe('PN');
});

test('a press on the trigger can end over an entry, which is then chosen', async () => {
  const { modelData, component } = await openItems([item('CITY', 'COMBO', cities)]);
  const combo = component<ComboBox>('CITY');
  // The press and the release happen on different elements, so both events are sent by hand.
  const press = (target: Element, type: string) =>
    target.dispatchEvent(new MouseEvent(type, { bubbles: true, cancelable: true }));
  press(combo.trigger, 'mousedown');
  press(option('Agra').element(), 'mouseup');
  expect([modelData.CITY, combo.isExpanded()]).toEqual(['AG', false]);
  // A release away from the entries closes the list and keeps the earlier choice.
  press(combo.trigger, 'mousedown');
  press(document.body, 'mouseup');
  expect([modelData.CITY, combo.isExpanded()]).toEqual(['AG', false]);
});

test('typing finds an option by any part, and other text goes on leaving', async () => {
  const { manager, modelData, component, inputOf, field, changes } = await openItems([
    item('TOWN', 'AUTO_SUGGEST', { ...cities, requiredInd: 'Y', plainLbl: 'Town' }),
  ]);
  const changed = changes();
  const town = component<AutoSuggest>('TOWN');
  inputOf('TOWN').focus();
  // A blank is no search text, so it must not open the list.
  await userEvent.keyboard(' ');
  expect(town.isExpanded()).toBe(false);
  // The search ignores case and finds the letters in the middle of Kochi.
  await userEvent.keyboard('{Backspace}CH');
  expect(listed()).toEqual(['Kochi']);
  // No entry is marked yet, so Enter chooses nothing, and the text that is no option is removed.
  await userEvent.keyboard('{Enter}');
  expect([modelData.TOWN, inputOf('TOWN').value]).toEqual([undefined, '']);
  await userEvent.keyboard('un');
  await option('Pune').click();
  // The typing itself was not told. The choice gives one change, with the text and not the key PN.
  expect([modelData.TOWN, changed.mock.calls]).toEqual(['Pune', [['TOWN', 'Pune']]]);

  // "Punex" is no option, so leaving the field brings back the last choice. An emptied field, as
  // tested below, counts as a deliberate blank.
  await userEvent.keyboard('{End}x');
  inputOf('TOWN').blur();
  expect([field('TOWN').shown(), modelData.TOWN]).toEqual(['Pune', 'Pune']);
  inputOf('TOWN').focus();
  await userEvent.fill(inputOf('TOWN'), '');
  expect([manager.isFormValid(), modelData.TOWN]).toEqual([false, '']);
  expect(field('TOWN').message()).toBe('Town is required.');
});

test('options that come while the user types leave the text alone', async () => {
  const { manager, modelData, component, inputOf } = await openItems([
    item('TOWN', 'AUTO_SUGGEST'),
  ]);
  inputOf('TOWN').focus();
  await userEvent.keyboard('ag');
  // Agra is now the only option, but it must not be chosen by itself while the user is typing, or
  // it would overwrite "ag".
  manager.updateComboRawStore('TOWN', ['AG'], ['Agra']);
  expect([inputOf('TOWN').value, modelData.TOWN, listed()]).toEqual(['ag', undefined, ['Agra']]);
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect(modelData.TOWN).toBe('Agra');
  // Other text in place of a chosen one empties the model, and new options that match do not fill
  // it again.
  await userEvent.fill(inputOf('TOWN'), 'pu');
  for (const names of [['Pune'], ['Pune', 'Puri']]) {
    manager.updateComboRawStore('TOWN', names, names);
    expect([inputOf('TOWN').value, modelData.TOWN, listed()]).toEqual(['pu', '', names]);
  }
  // The list is still open here, so the field is destroyed in the middle of its use.
  component<AutoSuggest>('TOWN').destroy();
});

test('the server can find the options for a typed text', async () => {
  // The store takes the options from "list" and their number from "total", which the answers below
  // provide.
  const store = new Store({ url: '/towns', reader: { root: 'list', totalProperty: 'total' } });
  // The total of 9 exceeds the page size of 2, so each answer stands for one page of a longer
  // result.
  const answer = (...names: string[]) =>
    commands.answerRequests('/towns', {
      body: JSON.stringify({ total: 9, list: names.map((value) => ({ key: value[0], value })) }),
    });
  const { modelData, component, inputOf, manager } = await openItems(
    [item('TOWN', 'AUTO_SUGGEST', { requiredInd: 'Y' })],
    { TOWN: 'Agra' },
    { overrides: { TOWN: { store, pageSize: 2 } as object } },
  );
  // The stored town shows and is valid before any options have been loaded.
  expect([inputOf('TOWN').value, manager.isFormValid()]).toEqual(['Agra', true]);
  // The answer has to be ready before the typing, because the typing causes the request.
  await answer('Pune', 'Kolhapur');
  await userEvent.fill(inputOf('TOWN'), 'u');
  await option('Pune').click();
  await answer('Goa');
  // The key replaces the whole text by "o". Goa is then offered but not taken, so leaving restores
  // Pune.
  await userEvent.keyboard('{Control>}a{/Control}o');
  await expect.element(option('Goa')).toBeVisible();
  inputOf('TOWN').blur();
  expect([inputOf('TOWN').value, modelData.TOWN, manager.isFormValid()]).toEqual([
    'Pune',
    'Pune',
    true,
  ]);
  component('TOWN').destroy();
});

test('several options are chosen in an open list, with the pointer and with the keys', async () => {
  const letters = { rawKeys: ['A', 'B', 'C'], rawValues: ['Alpha', 'Beta', 'Gamma'] };
  const { manager, modelData, component, field, view } = await openItems([
    item('TAGS', 'MUL_SEL_COMBO', { ...letters, requiredInd: 'Y' }),
  ]);
  const tags = component<MultiSelectComboBox>('TAGS');
  const heard = vi.fn();
  const badge = view.querySelector('.x-combo-count') as HTMLElement;
  // While the list is open, "blur" carries the choices before and after each step.
  tags.on('blur', (_field, ...choices) => heard(...choices));
  await userEvent.click(tags.trigger);
  await option('Gamma').click();
  // The badge appears only from the second choice on.
  expect([modelData.TAGS, badge.checkVisibility()]).toEqual([['C'], false]);
  await option('Alpha').click();
  // Alpha was clicked last but comes first, and the list stays open for more choices.
  expect([modelData.TAGS, badge.textContent, tags.isExpanded()]).toEqual([['A', 'C'], '2', true]);
  expect(heard.mock.calls).toEqual([
    [[], ['C']],
    [['C'], ['A', 'C']],
  ]);
  // The keys start from Alpha, the last entry clicked: one down is Beta, which is added, and End
  // leads to Gamma, which is taken back.
  await userEvent.keyboard('{ArrowDown}{Enter}{End}{Enter}');
  expect([field('TAGS').shown(), modelData.TAGS]).toEqual(['Alpha, Beta', ['A', 'B']]);
  await userEvent.tab();
  expect([modelData.TAGS, tags.isExpanded()]).toEqual([['A', 'B'], false]);

  // A text with commas is split into keys. Z is not offered, so it shows as its key and is not
  // counted, but the known key B is enough to be valid.
  manager.model.setValue('TAGS', 'B,Z');
  expect([field('TAGS').shown(), badge.textContent]).toEqual(['Beta, Z', '1']);
  expect(manager.isFormValid()).toBe(true);
  expect(tags.getDisplayValue(['C', 'A'])).toEqual(['Alpha', 'Gamma']);
  tags.clearValue();
  expect([field('TAGS').shown(), modelData.TAGS]).toEqual(['', []]);
  manager.setAllowBlank('TAGS', true);
  // Allowing a blank does not make an unknown key acceptable: Z alone fails.
  manager.model.setValue('TAGS', 'Z');
  expect(manager.isFormValid()).toBe(false);
  // Adding C leaves out the unknown Z, so the model has C alone.
  tags.addValue('C');
  expect(modelData.TAGS).toEqual(['C']);

  // One of the keys contains a comma. The whole text is tried as a key first and split only if
  // that fails: "A,B" names one option, while "Z,C" becomes two keys, of which Z is dropped.
  manager.updateComboRawStore('TAGS', ['C', 'A,B'], ['Gamma', 'Alpha and Beta']);
  const textsOf = (keys: unknown) => manager.getDropDownDisplayValue('TAGS', keys);
  expect([textsOf('A,B'), textsOf('Z,C')]).toEqual([['Alpha and Beta'], ['Gamma']]);
});

test('a field for several options tells of a choice by "blur" while its list is open, and else by "change"', async () => {
  const settings = { title: 'Towns', selectedClass: 'is-taken' };
  const { component } = await openItems(
    [item('TOWNS', 'MUL_SEL_COMBO', cities)],
    { TOWNS: ['PN'] },
    { overrides: { TOWNS: settings as object } },
  );
  const towns = component<MultiSelectComboBox>('TOWNS');
  const heard = vi.fn();
  for (const event of ['blur', 'change']) {
    // Calls without choices are left out, so an ordinary loss of focus is not recorded.
    towns.on(event, (_field, ...choices) => choices.length && heard(event, ...choices));
  }
  // The second argument asks for the change to be told. PN is already chosen, so nothing is told
  // here, and the next call does not ask. Only the third is heard, as a step from AG to KO and PN.
  towns.setValue('PN', true);
  towns.setValue('AG');
  towns.setValue('PN,KO', true);
  expect(heard.mock.calls).toEqual([['change', ['AG'], ['KO', 'PN']]]);
  await userEvent.click(towns.trigger);
  expect(page.getByRole('listbox', { name: 'Towns' }).element()).toBeVisible();
  await expect.element(page.getByText('Towns', { exact: true })).toBeVisible();
  // Kochi is already chosen, so the click takes it back and leaves PN.
  await option('Kochi').click();
  expect(document.querySelector('.is-taken')?.textContent).toBe('Pune');
  // With the list open, the same kind of call is told by "blur". Leaving by Tab afterwards adds
  // nothing.
  towns.setValue('AG', true);
  await userEvent.tab();
  expect(heard.mock.calls.slice(1)).toEqual([
    ['blur', ['KO', 'PN'], ['PN']],
    ['blur', ['PN'], ['AG']],
  ]);
});

test('Enter takes back no choice to which the keys have not led', async () => {
  const { modelData, component } = await openItems([item('TAGS', 'MUL_SEL_COMBO', cities)], {
    TAGS: ['AG', 'PN'],
  });
  component('TAGS').focus();
  // The arrow opens the list at an entry that is already chosen. Taking it back on Enter would
  // lose a choice the user never moved to.
  await userEvent.keyboard('{ArrowDown}{Enter}');
  expect(modelData.TAGS).toEqual(['AG', 'PN']);
  await option('Kochi').click();
  // Kochi was reached with the pointer, so Enter leaves it chosen.
  await userEvent.keyboard('{Enter}');
  expect(modelData.TAGS).toEqual(['AG', 'KO', 'PN']);
  // The arrow leads from Kochi up to Agra. From now on Enter switches that entry, off here and on
  // again below.
  await userEvent.keyboard('{ArrowUp}{Enter}');
  expect(modelData.TAGS).toEqual(['KO', 'PN']);
  await userEvent.keyboard('{Enter}');
  expect(modelData.TAGS).toEqual(['AG', 'KO', 'PN']);
});

test('a field for one choice remembers what was chosen or typed', async () => {
  // With a single choice the model still gets a list, the field closes after the choice, and a
  // text that is no option is accepted.
  const settings = { multiSelect: false, history: true, historyMaxLength: 3 };
  const { modelData, component, inputOf, manager } = await openItems(
    [item('TOWN', 'MUL_SEL_COMBO', cities)],
    {},
    { overrides: { TOWN: settings as object } },
  );
  const town = component<MultiSelectComboBox>('TOWN');
  await userEvent.click(town.trigger);
  await option('Kochi').click();
  expect([modelData.TOWN, town.isExpanded()]).toEqual([['KO'], false]);
  await userEvent.fill(inputOf('TOWN'), 'Goa');
  inputOf('TOWN').blur();
  expect([modelData.TOWN, manager.isFormValid()]).toEqual([['Goa'], true]);
  await userEvent.click(town.trigger);
  // The remembered entries come first, the newest on top, and the options follow up to the limit
  // of 3. Kochi is listed once, and Agra finds no place.
  expect(listed()).toEqual(['Goa', 'Kochi', 'Pune']);
});

test('boxes are ticked by key or text, and business code can lock one', async () => {
  // The settings are given by key. KO starts ticked although the stored value names only Pune.
  const locked = { KO: { checked: true, disabled: true } };
  const { modelData, field, component, manager } = await openItems(
    [
      item('DAYS', 'CHECKBOX_GROUP', { ...cities, totalColumns: '3' }),
      item('OK', 'CHECKBOX', {
        rawKeys: ['Y', 'I'],
        rawValues: ['Agreed', 'Insured'],
        requiredInd: 'Y',
      }),
      item('KIND', 'RADIO_GROUP', cities),
      item('LOST', 'RADIO_GROUP', cities),
    ],
    { DAYS: 'Pune', KIND: 'AG,KO', LOST: 'XX' },
    { overrides: { DAYS: { preConfig: [locked] } } },
  );
  // Pune was found by its text. Radio buttons allow one choice, so AG,KO gives Agra, and the
  // unknown XX ticks nothing and leaves a message.
  expect(['DAYS', 'KIND', 'LOST'].map((id) => field(id).shown())).toEqual([
    'Pune, Kochi',
    'Agra',
    '',
  ]);
  expect(field('LOST').message()).toBe('Choose an entry from the list.');
  const [pune, agra, kochi] = component<CheckBoxGroup>('DAYS').items;
  expect(kochi?.input.disabled).toBe(true);
  // The lock holds off the user, not code: this call unticks Kochi.
  component('DAYS').setValue('PN,AG');
  expect(field('DAYS').shown()).toBe('Pune, Agra');
  for (const box of [pune, agra]) await userEvent.click(box?.input as HTMLElement);
  // DAYS was stored as a text, so having no choice is an empty text here and not an empty list.
  expect(modelData.DAYS).toBe('');
  expect(manager.isFormValid()).toBe(false);
  expect(field('OK').message()).toBe('Please select');

  // A single item may have several boxes. Their keys and texts are joined by commas without
  // blanks.
  await userEvent.click(page.getByLabelText('Agreed'));
  await userEvent.click(page.getByLabelText('Insured'));
  expect([modelData.OK, component<FormCheckBox>('OK').getScreenViewData()]).toEqual([
    'Y,I',
    'Agreed,Insured',
  ]);
});

test('a box without a text has the name of its field, and is exported by its key', async () => {
  // Without rawValues the box has no text of its own, so plainLbl names it and the export falls
  // back to the key.
  const { modelData, component } = await openItems([
    item('OK', 'CHECKBOX', { plainLbl: 'Insured', rawKeys: ['Y'] }),
  ]);
  await page.getByRole('checkbox', { name: 'Insured' }).click();
  expect([modelData.OK, component<FormCheckBox>('OK').getScreenViewData()]).toEqual(['Y', 'Y']);
});

test('business code has its own settings for boxes, gives keys one by one, and hears each choice', async () => {
  const settings = { KO: { boxLabel: 'Cochin' } };
  const { modelData, field, component, changes } = await openItems(
    [item('DAYS', 'CHECKBOX_GROUP', cities), item('KIND', 'RADIO_GROUP', cities)],
    { KIND: 'AG' },
    { overrides: { DAYS: { preConfig: [settings] } as object } },
  );
  const changed = changes();
  // Keys may come as separate arguments. Boxes set from code change on the screen but do not reach
  // the model.
  component<CheckBoxGroup>('DAYS').setValue('PN', 'KO');
  expect([field('DAYS').shown(), modelData.DAYS]).toEqual(['Pune, Cochin', undefined]);
  // Only the boxes that are named change: Pune goes, Agra comes and Cochin stays. The call returns
  // the group, so its value can be read from the result.
  const boxes = component<CheckBoxGroup>('DAYS').setValues({ PN: false, AG: true });
  expect([field('DAYS').shown(), boxes.getValue()]).toEqual(['Agra, Cochin', ['AG', 'KO']]);
  component('KIND').setValue('PN');
  // The choice is told although the model had AG from the start, because Pune was showing in
  // between. The value set from code was not told.
  await field('KIND').enter('Agra');
  expect(changed.mock.calls).toEqual([['KIND', 'AG']]);
});

test('in view mode nobody can change a box or a slider', async () => {
  const { modelData, component, view } = await openItems(
    [
      item('OK', 'CHECKBOX', { rawKeys: ['Y'], rawValues: ['Agreed'] }),
      item('SHARE', 'SLIDER_FIELD'),
    ],
    { OK: 'Y', SHARE: '5' },
    { mode: 'view' },
  );
  // The force option skips the wait for a usable element, which a locked box would never satisfy.
  await userEvent.click(page.getByLabelText('Agreed'), { force: true });
  view.querySelector<HTMLElement>('[role="slider"]')?.focus();
  await userEvent.keyboard('{ArrowRight}');
  expect([component('OK').getValue(), modelData]).toEqual(['Y', { OK: 'Y', SHARE: '5' }]);
});

test('a selector asks for a choice only after the first move, and shows what it lacks', async () => {
  const { manager, modelData, component, field, changes } = await openItems(
    [item('CITIES', 'ITEMSELECTOR', { ...cities, requiredInd: 'Y' })],
    {},
  );
  const changed = changes();
  const selector = component<FormItemSelector>('CITIES');
  // A required selector starts without a message, because the user has not had a chance to choose.
  expect([field('CITIES').message(), modelData.CITIES]).toEqual(['', undefined]);
  for (const name of ['Agra', 'Pune']) await option(name).dblClick();
  // The field joins its keys with a question mark, in the order in which they were moved, while
  // the model gets a list.
  expect([selector.getValue(), modelData.CITIES]).toEqual(['AG?PN', ['AG', 'PN']]);
  // A double click on a chosen option moves it back. With none left, both sides give null, and the
  // missing choice is reported now.
  for (const name of ['Agra', 'Pune']) await option(name).dblClick();
  expect([selector.getValue(), modelData.CITIES]).toEqual([null, null]);
  expect(changed).toHaveBeenCalledTimes(4);
  expect(field('CITIES').message()).not.toBe('');
  expect(manager.isFormValid()).toBe(false);
  expect(selector.fromMultiselect.getValue()).toContain('KO');

  manager.model.setValue('CITIES', ['KO', 'XX']);
  // The new options lack XX. The model keeps that key and the field reports it, but the form still
  // counts as valid.
  selector.rePopulateAdditionaldata(optionsOf({ KO: 'Kochi', GO: 'Goa' }));
  expect([field('CITIES').shown(), modelData.CITIES]).toEqual(['Kochi', ['KO', 'XX']]);
  expect(field('CITIES').message()).toBe('Please select valid data');
  expect(manager.isFormValid()).toBe(true);
});

test('an only choice that is moved to the top is never missing meanwhile', async () => {
  const { component, changes } = await openItems(
    [item('CITIES', 'ITEMSELECTOR', { ...cities, requiredInd: 'Y' })],
    { CITIES: ['KO'] },
  );
  const changed = changes();
  await option('Kochi').click();
  // If the move were told as a removal and a new choice, the required field would be empty in
  // between. No change may be heard.
  await page.getByRole('button', { name: 'Move to the top' }).click();
  expect(changed).not.toHaveBeenCalled();
  expect(component<FormItemSelector>('CITIES').fromMultiselect.getValue()).toBe('');
});

test('a selector knows the keys that the model holds as one text', async () => {
  // The model holds one text here, in the form that the selector's own getValue returns. It is
  // split at the question mark and keeps its order.
  const { component, field } = await openItems([item('CITIES', 'ITEMSELECTOR', cities)], {
    CITIES: 'KO?PN',
  });
  component<FormItemSelector>('CITIES').rePopulateAdditionaldata(
    optionsOf({ PN: 'Pune', KO: 'Kochi', GO: 'Goa' }),
  );
  expect([field('CITIES').shown(), field('CITIES').message()]).toEqual(['Kochi, Pune', '']);
});

test('a handler that sets its own selector is heard once', async () => {
  const { manager, modelData } = await openItems([item('CITIES', 'ITEMSELECTOR', cities)]);
  // The handler replaces the user's choice in the field it listens to. That inner change must not
  // call it again, and its value is the one that remains.
  const heard = vi.fn(() => manager.model.setValue('CITIES', ['PN', 'AG']));
  manager.registerHandler(VFEC.CHANGE, 'CITIES', heard);
  await option('Kochi').dblClick();
  expect([heard.mock.calls.length, modelData.CITIES]).toEqual([1, ['PN', 'AG']]);
});

test('each option has its icon, in the list and in the field', async () => {
  const { component, view } = await openItems(
    [item('MODE', 'ICONCOMBO', { ...cities, parentId: 'F' })],
    { MODE: 'AG' },
  );
  // The second class of an icon is the specific one, made of the parent id, the item id and the
  // key of the option.
  const icons = (parent: ParentNode) =>
    [...parent.querySelectorAll('.vq-option-icon')].map(({ classList }) => classList[1]);
  // The closed field shows one icon, for the stored choice, and the open list shows one for each
  // option in the list's order.
  expect(icons(view)).toEqual(['comboIcon-F-MODE-AG']);
  component<ComboBox>('MODE').onTriggerClick();
  expect(icons(page.getByRole('listbox').element())).toEqual([
    'comboIcon-F-MODE-PN',
    'comboIcon-F-MODE-AG',
    'comboIcon-F-MODE-KO',
  ]);
});
