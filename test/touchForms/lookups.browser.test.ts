/*
 * Checks the fields that find their value in a list: item selector, auto-suggest and lookup, and
 * also the panel that shows a widget inside a form. The first two choose from options that the
 * form carries, while lookup and panel load records of a widget that is passed to openItems. Most
 * checks set what the user sees against what the model holds, since the two can drift apart. The
 * lookup and panel tests also follow the handlers registered on the manager, which report a choice
 * or add to a request. The two imports without names run for their side effects.
 */
import '#modules/jqm_VQ_VIEW_BASE';
import '#modules/MV_jqm_LIST';
import { afterEach, describe, expect, onTestFinished, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { AutoSuggest } from '#kit/fields/autoSuggest/autoSuggest';
import type { ItemSelector } from '#kit/fields/itemSelector/itemSelector';
import type { WidgetPanel } from '#kit/fields/widgetPanel/widgetPanel';
import { choice, form, item, rows } from '#server/builders/forms';
import { column, widget } from '#server/builders/widgets';
import { exportedText } from '../suites/forms/exportedText';
import { newFormId } from '../suites/forms/stage';
import { openItems } from './openItems';

/**
 * The comma inside one text would show up any code that joins the choices and splits them again.
 */
const colours = { RD: 'Red, dark', GN: 'Green' };
const button = (name: string) => page.getByRole('button', { name, exact: true });
const offered = () =>
  page
    .getByRole('option')
    .elements()
    .map(({ textContent }) => textContent);
/**
 * The search covers the whole document, so it suits a test with a single selector on the page.
 */
const part = (id: string) => document.querySelector(`[data-item-id="${id}"]`) as HTMLElement;

describe('an item selector', () => {
  // Without a stored value, TAGS is left out of the data altogether. The properties come last and
  // can therefore override the required flag.
  const open = (labels: Record<string, string>, stored?: unknown, properties = {}) =>
    openItems(
      [choice('TAGS', 'ITEMSELECTOR', labels, { requiredInd: 'Y', ...properties })],
      stored === undefined ? {} : { TAGS: stored },
    );

  test('keeps a text with a comma whole, and needs a choice', async () => {
    const { manager, field, control } = await open(colours);
    await userEvent.type(control('TAGS'), 'red');
    await page.getByRole('option', { name: 'Red, dark' }).click();
    expect(field('TAGS').shown()).toBe('Red, dark');
    // The shown text joins choices with a comma as well, so only the array proves that this is one
    // choice and not two.
    expect(manager.model.getValue('TAGS')).toEqual(['Red, dark']);
    await button('Remove Red, dark').click();
    // The removed choice was the only one, so the required field is empty again and the form is
    // not valid.
    expect([field('TAGS').shown(), manager.isFormValid()]).toEqual(['', false]);
  });

  test('shows what the model holds, also as codes, and puts whole numbers first', async () => {
    const { manager, field, control } = await open({ A: '20', B: '3', C: 'Ten' }, ['C']);
    // The stored code C is shown as its text, and that translation must not count as a change by
    // the user.
    expect([field('TAGS').shown(), manager.model.dataChanged]).toEqual(['Ten', false]);
    for (const number of ['20', '3']) {
      await userEvent.type(control('TAGS'), number);
      await page.getByRole('option', { name: number }).click();
    }
    // 20 was added before 3, yet 3 comes first: numbers are ordered by value, where a comparison
    // of texts would put "20" first. Other texts follow them.
    expect(manager.model.getValue('TAGS')).toEqual(['3', '20', 'Ten']);
    await userEvent.click(control('TAGS'));
    // This Backspace only deletes the typed x, so the count stays at 3. The next one meets an
    // empty input and takes away the last choice, Ten.
    await userEvent.keyboard('x{Backspace}');
    expect(part('selectedItemsCount').textContent).toBe('3');
    await userEvent.keyboard('{Backspace}');
    expect(manager.model.getValue('TAGS')).toEqual(['3', '20']);
  });

  test('takes a typed entry, and the form goes out with no other text in the input', async () => {
    const { manager, field, control } = await open(colours);
    const state = () => [manager.isFormValid(), field('TAGS').shown(), control('TAGS').value];
    // The text equals an entry except for its case, so it is taken without a tap and the input is
    // emptied.
    await userEvent.fill(control('TAGS'), 'green');
    expect(state()).toEqual([true, 'Green', '']);
    // This is only the beginning of "Red, dark", so it stays in the input as text that belongs to
    // no entry.
    await userEvent.fill(control('TAGS'), 'Red');
    control('TAGS').blur();
    expect(field('TAGS').message()).toBe('Choose an entry from the list.');
    // The leftover text blocks a draft too, not just a complete form, while the earlier choice
    // Green is kept.
    expect([manager.maySaveDraft(), ...state()]).toEqual([false, false, 'Green', 'Red']);
    await userEvent.clear(control('TAGS'));
    expect(state()).toEqual([true, 'Green', '']);
  });

  test('loses one choice only by a double tap', async () => {
    const { field } = await open({ A: '2024', B: '2025', C: '2026' }, ['A', 'B', 'C']);
    // When the first tap removes 2024, the choices behind it move up, and the second tap may meet
    // the button of 2025. That one must survive.
    await button('Remove 2024').dblClick();
    expect(field('TAGS').shown()).toBe('2025, 2026');
  });

  test('adds all that fit the typed text, clears them, and says when nothing fits', async () => {
    const { control, component, field, changes } = await open({ A: 'Alpha', B: 'Beta', C: 'Grey' });
    const changed = changes();
    await userEvent.type(control('TAGS'), 'tax');
    expect([part('empty-message').textContent, offered()]).toEqual(['No results found', []]);
    // Three Backspaces empty the input, and the letter a then fits Alpha and Beta but not Grey.
    await userEvent.keyboard('{Backspace}{Backspace}{Backspace}a');
    expect(part('empty-message').textContent).toBe('');
    await button('Add all').click();
    expect([field('TAGS').shown(), offered()]).toEqual(['Alpha, Beta', []]);
    expect(component<ItemSelector>('TAGS').getKeyValue('Beta')).toBe('B');
    await button('Clear').click();
    // Both buttons report a change for each entry, not one for the whole batch. Clearing starts at
    // the front, and an empty selection is reported as an array with one empty text.
    expect(changed.mock.calls.map(([, value]) => value)).toEqual([
      ['Alpha'],
      ['Alpha', 'Beta'],
      ['Beta'],
      [''],
    ]);
    await expect.element(page.getByText('Nothing chosen yet')).toBeVisible();
  });

  test('keeps what a double tap on the button for all has done', async () => {
    const { field } = await open({ A: 'Alpha', B: 'Beta' });
    // The second tap of each pair must neither undo the first nor set off the opposite action.
    await button('Add all').dblClick();
    expect(field('TAGS').shown()).toBe('Alpha, Beta');
    await button('Clear').dblClick();
    expect(field('TAGS').shown()).toBe('');
  });

  test('keeps its choices under the options that it opens with, and loses them with later ones', async () => {
    const { manager, field, component } = await openItems(
      [choice('TAGS', 'ITEMSELECTOR', colours)],
      { TAGS: ['Green', 'Red, dark'] },
      {
        listeners: {
          // This runs before the form has set its values. The new options have no "Red, dark", so
          // that stored choice is dropped and Green stays.
          formbeforeinitialize: (form: FormManager) =>
            form.updateComboRawStore('TAGS', ['GN', 'BL'], ['Green', 'Blue']),
        },
      },
    );
    const state = () => [field('TAGS').shown(), manager.model.getValue('TAGS')];
    expect(state()).toEqual(['Green', ['Green']]);
    // Taking the options away empties what is shown but leaves the model as it was.
    component<ItemSelector>('TAGS').removeComboStore();
    expect(state()).toEqual(['', ['Green']]);
    // Options that arrive after opening drop the old choice from the model as well, even though
    // Green is among them again.
    manager.updateComboRawStore('TAGS', ['GN', 'WH'], ['Green', 'White']);
    expect(state()).toEqual(['', []]);
    await button('Add all').click();
    expect(state()).toEqual(['Green, White', ['Green', 'White']]);
  });
});

describe('an auto-suggest', () => {
  // Delhi is listed twice, with keys 2 and 3, to test duplicates. The last two texts hold
  // characters that have a meaning in a regular expression.
  const cities = ['New Delhi', 'Delhi', 'Delhi', 'A.b', '(old)'];
  const open = (properties = {}) =>
    openItems([
      item('CITY', 'AUTO_SUGGEST', { rawKeys: [1, 2, 3, 4, 5], rawValues: cities, ...properties }),
    ]);

  test('lists each text that contains the typed one, stores a tapped one, and can be cleared', async () => {
    const { manager, control, component } = await open();
    const stored = () => manager.model.getValue('CITY');
    await userEvent.type(control('CITY'), 'del');
    // The match may lie in the middle of a text and ignores case, and the double Delhi is offered
    // once.
    await expect.poll(offered).toEqual(['New Delhi', 'Delhi']);
    // The second of two hasty taps must not reach the elements below the list.
    const tapped = vi.fn();
    document.addEventListener('click', tapped);
    onTestFinished(() => document.removeEventListener('click', tapped));
    // The exact name is needed because "Delhi" is also part of "New Delhi".
    await page.getByRole('option', { name: 'Delhi', exact: true }).dblClick();
    expect(tapped).not.toHaveBeenCalled();
    expect([stored(), control('CITY').value]).toEqual(['Delhi', 'Delhi']);
    // The key belongs to the first of the two equal texts and comes back as a string, although it
    // was given as a number.
    expect(component<AutoSuggest>('CITY').getSelectedComboKeyValue()).toEqual({
      rawKey: '2',
      rawValue: 'Delhi',
    });
    await button('Clear').click();
    expect([stored(), control('CITY').value]).toEqual(['', '']);
    // The typed text has to be taken literally: a lone "(" would not even be a valid regular
    // expression.
    for (const [typed, found] of [
      ['a.b', 'A.b'],
      ['(', '(old)'],
    ] as const) {
      await userEvent.fill(control('CITY'), typed);
      await expect.poll(offered).toEqual([found]);
    }
  });

  test('refuses characters that are not of its type', async () => {
    const { control } = await open({ vType: 'NUMERIC', rawKeys: ['A'], rawValues: ['123'] });
    // The letter is dropped while typing goes on, which leaves 12, and the search runs on that and
    // finds 123.
    await userEvent.type(control('CITY'), '1a2');
    expect(control('CITY').value).toBe('12');
    await expect.poll(offered).toEqual(['123']);
    await button('Clear').click();
    expect(offered()).toEqual([]);
    await userEvent.keyboard('a');
    expect(control('CITY').value).toBe('');
  });

  test('takes a text that is not listed, and marks an empty one that it needs', async () => {
    const { manager, field, control } = await open({ requiredInd: 'Y' });
    await userEvent.fill(control('CITY'), 'Goa');
    control('CITY').blur();
    // Goa is not among the cities, but this field takes free text, so it is stored without a
    // message.
    expect([manager.model.getValue('CITY'), field('CITY').messages()]).toEqual(['Goa', []]);
    await userEvent.fill(control('CITY'), '');
    control('CITY').blur();
    expect(field('CITY').messages()).toEqual(['City is required.']);
    // A single character is enough to take the message away; the input need not lose the focus
    // first.
    await userEvent.type(control('CITY'), 'G');
    expect(field('CITY').messages()).toEqual([]);
  });
});

describe('a lookup', () => {
  afterEach(() => {
    // The address outlives the form, so a hash set by one test would still be there in the next.
    location.hash = '';
  });

  // Twelve records at ten per page put P-12 beyond the first page. GOODS holds an HTML entity, so
  // the stored text differs from the one on screen.
  const parcels = widget('PARCELS', 'LIST', {
    records: Array.from({ length: 12 }, (_, index) => ({
      NO: `P-${index + 1}`,
      GOODS: 'A &amp; B',
    })),
    view: { FLD_RECORDS_PER_PAGE: '10', FLD_COLUMN_LIST: [column('NO')], FLD_TOOLS_LIST: '' },
  });
  // Without exact, P-1 would also match P-10, P-11 and P-12.
  const box = (name: string) => page.getByRole('checkbox', { name, exact: true });

  /** Opens a form with a lookup of parcels, and records the calls of its code. */
  async function open(properties = {}) {
    // The properties are spread last, so a test can replace the key column or take the widget away
    // by passing undefined.
    const given = { widgetId: 'PARCELS', dsKeyColumnId: 'NO', ...properties };
    const opened = await openItems([item('PARCEL', 'LOOKUP', given)], {}, { widgets: [parcels] });
    const heard: unknown[][] = [];
    for (const event of [VFEC.AFTER_SELECT, VFEC.CLEAR_LOOKUP]) {
      // The form, the event and the item id are skipped, and what remains is recorded behind the
      // event name, in the order of the calls.
      opened.manager.registerHandler(event, 'PARCEL', (_form, _event, _id, ...values) => {
        heard.push([event, ...values]);
      });
    }
    return { ...opened, heard };
  }

  test('takes the row that is ticked, whichever widget the address names', async () => {
    // The hash names another widget than the lookup does. The choice must still arrive at the
    // lookup.
    location.hash = '#WIDGET_ID=OTHER';
    const { manager, control, heard } = await open();
    await button('Search').click();
    await expect.element(box('P-1')).toBeVisible();
    // P-12 exists on the page only after the second batch of records has been loaded.
    await button('Show more').click();
    await box('P-12').click();
    expect([control('PARCEL').value, manager.model.getValue('PARCEL')]).toEqual(['P-12', 'P-12']);
    const row = expect.objectContaining({ NO: 'P-12', _LOOKUP_NAME: 'PARCELS' });
    // The order counts: the selection is reported first, with its row, and the clearing after it.
    expect(heard).toEqual([
      [VFEC.AFTER_SELECT, row, manager.formId],
      [VFEC.CLEAR_LOOKUP, manager.formId],
    ]);
    expect(page.getByRole('dialog').elements()).toEqual([]);
    // The handler for the selection must go with the dialog, or it would go on answering for
    // PARCELS after the choice is made.
    expect(VWEH.getHandler('PARCELS', VWEC.SELECTION_CHANGE)).toBeNull();
  });

  test('stores a text as the list shows it', async () => {
    const { manager, control } = await open({ dsKeyColumnId: 'GOODS' });
    await button('Search').click();
    await box('P-1').click();
    // The record holds "A &amp; B", but input and model both get the decoded text.
    expect([control('PARCEL').value, manager.model.getValue('PARCEL')]).toEqual(['A & B', 'A & B']);
  });

  test('keeps its value when the picked row has no key', async () => {
    // The records have no ACCOUNT column, so the picked row offers nothing to store. P-7 stays,
    // yet both events still come and the dialog closes.
    const { manager, control, heard } = await open({ dsKeyColumnId: 'ACCOUNT' });
    manager.model.setValue('PARCEL', 'P-7');
    await button('Search').click();
    await box('P-1').click();
    expect([control('PARCEL').value, manager.model.getValue('PARCEL')]).toEqual(['P-7', 'P-7']);
    expect(heard.map(([event]) => event)).toEqual([VFEC.AFTER_SELECT, VFEC.CLEAR_LOOKUP]);
    expect(page.getByRole('dialog').elements()).toEqual([]);
  });

  test('opens once for a typed text, and then lists only what has it', async () => {
    const { control, manager } = await open({ requiredInd: 'Y' });
    await userEvent.type(control('PARCEL'), 'P-1');
    // Going from the typed text to the button could open the list twice, once for leaving the
    // input and once for the press. The count below allows one dialog.
    await button('Search').click();
    // P-12 shows without a press on "Show more", because only P-1, P-10, P-11 and P-12 contain the
    // typed text, and they fit on one page.
    await expect.element(box('P-12')).toBeVisible();
    expect(box('P-2').elements()).toEqual([]);
    expect(page.getByRole('dialog').elements()).toHaveLength(1);
    await button('Close').click();
    // Closing without a choice keeps the typed text, in the model too.
    expect([control('PARCEL').value, manager.model.getValue('PARCEL')]).toEqual(['P-1', 'P-1']);
  });

  test('stays closed when the user goes from the typed text to a button of any kind', async () => {
    const { control, view } = await open();
    // This button is an input element added from outside the form's items, so a check for button
    // elements alone would miss it.
    view.insertAdjacentHTML('beforeend', '<input type="button" value="Send">');
    await userEvent.type(control('PARCEL'), 'P-1');
    await button('Send').click();
    expect(page.getByRole('dialog').elements()).toEqual([]);
  });

  test('without a widget says so, and its list ends with the form', async () => {
    const { manager } = await open({ widgetId: undefined });
    await button('Search').click();
    await expect.element(page.getByText('No widgets to choose')).toBeVisible();
    // The dialog is still open at this point, and destroying the form has to take it along.
    manager.destroy();
    expect(page.getByRole('dialog').elements()).toEqual([]);
  });
});

describe('a widget panel', () => {
  const stock = widget('STOCK', 'LIST', {
    records: [{ GOODS: 'Chair' }],
    view: { FLD_COLUMN_LIST: [column('GOODS')] },
  });
  const load = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'STOCK' };

  test('asks for its widget when it first shows, with what the form adds', async () => {
    // The panel starts hidden, so opening the form must not yet send a request for STOCK.
    const panel = item('PANEL', 'WIDGET', { widgetId: 'STOCK', visibleInd: 'N' });
    const { manager, market, component, view } = await openItems([panel], {}, { widgets: [stock] });
    // What the handler returns is merged into the request. It has to be registered before the
    // panel first shows, because that is when the request goes out.
    manager.registerHandler(VFEC.BEFORE_LOAD, 'PANEL', () => ({ BUYER: '7' }));
    expect(await market.requests({ WIDGET_ID: 'STOCK' })).toEqual([]);
    for (const isShown of [true, false, true]) manager.setVisibleFields(['PANEL'], isShown);
    await market.untilRequested({ ...load, BUYER: '7' });
    await expect.element(page.getByText('Chair')).toBeVisible();
    expect(await exportedText(manager)).toContain('Chair');

    // A reload asks the handler again, so BUYER is part of the second request as well.
    manager.reloadData('PANEL');
    await market.untilRequested({ ...load, BUYER: '7' }, 2);
    await expect.element(page.getByText('Chair')).toBeVisible();
    // The reloaded widget takes the place of the old one; a second container would mean that it
    // was added beside it.
    expect(view.querySelectorAll('.app-Container')).toHaveLength(1);
    expect(component<WidgetPanel>('PANEL').getWidget()).toHaveClass('app-Container');
    // A panel holds no value of its own to fill in, and it must not keep the form from being
    // valid.
    expect(manager.isFormValid()).toBe(true);
  });

  test('in each row of a form has a widget of its own', async () => {
    const row = form(newFormId(), [item('PANEL', 'WIDGET', { widgetId: 'STOCK' })]);
    const { view } = await openItems([rows(row, 2)], {}, { forms: [row], widgets: [stock] });
    const panels = () => [...view.querySelectorAll('.wux-widgetpanel')];
    // Both rows name the same widget. Waiting for cells in each panel shows that the records do
    // not all end up in one of them.
    await expect
      .poll(() => panels().map((panel) => panel.querySelectorAll('td').length > 0))
      .toEqual([true, true]);
  });
});
