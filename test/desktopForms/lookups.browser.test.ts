/*
 * Follows a lookup from the typed text to the record that reaches the form's code. A search first
 * sends a request of the field itself; a single match goes straight to the handlers, while several
 * matches open a window whose list sends a request of its own. The tests tell the two requests
 * apart by __LISTVIEW_REQUEST and can hold or fail the answers of the market. Windows are kept in
 * pageWindows, which all tests share, so each test starts by clearing it. The last tests use the
 * window and the filter without a form.
 */
import '#modules/ext_VQ_VIEW_BASE';
import { beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { EditableLookup } from '#desktop/fields/lookup/editableLookup';
import { FilterLookup } from '#desktop/lookups/filterLookup';
import { showLookupWin } from '#desktop/lookups/lookupWindow';
import { pageWindows } from '#desktop/toolkit/windows/windowGroup';
import { VFEC } from '#forms/formEvents';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { form, item, subForm } from '#server/builders/forms';
import { plainList } from '#server/builders/plainList';
import { button, column } from '#server/builders/widgets';
import { openMarket } from '../market/market';
import { newFormId } from '../suites/forms/stage';
import { cell, requestOf } from './lists';
import { openItems } from './openItems';

/**
 * Pun matches one town and Pu two, which decides between an immediate choice and a window.
 */
const records = [{ CITY: 'Pune' }, { CITY: 'Puri' }, { CITY: 'Agra' }];
const towns = plainList('LK', [column('CITY')], records, { FLD_TOOLS_LIST: 'help,excel,rtf' });
/** Lets the user tick towns, and take them with a button. */
const manyTowns = plainList('MANY', [column('CITY')], records, {
  FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
  FLD_BBAR_BUTTONS: { POSITIVE_BUTTONS: [button('TAKE', { FLD_BTN_DISPLAY_NM: 'Take' })] },
});
const fromTowns = { widgetId: 'LK', dsKeyColumnId: 'CITY', columnType: 'string' };

/**
 * The list marks its requests with this field, so waiting for it cannot be satisfied by a request
 * of the lookup field.
 */
const ofList = { ...requestOf('LK'), __LISTVIEW_REQUEST: 'Y' };

/**
 * The filters of a request are numbered in their names, so several can travel in one flat object.
 */
const byText = (FIELD: string, text: string, number: number) => ({
  [`FILTER${number}_FIELD`]: FIELD,
  [`FILTER${number}_CONSTRAINT`]: 'contains',
  [`FILTER${number}_VALUE_TXT`]: text,
});

const search = page.getByRole('button', { name: 'Search' });
const close = page.getByRole('button', { name: 'Close' });
/**
 * Waits for exactly one window, so a second one opened by mistake would fail the test too.
 */
const untilOpen = () => vi.waitFor(() => expect(pageWindows.windows).toHaveLength(1));

/** Opens a form with a lookup of towns, and records the calls of its code. */
async function openLookup(properties = {}, type = 'LOOKUP') {
  const given = { ...fromTowns, ...properties };
  const opened = await openItems([item('TOWN', type, given)], {}, { widgets: [towns, manyTowns] });
  const { manager, market, component, inputOf } = opened;
  // Both events go into one list, in the order in which they are heard, without the form, the
  // event and the id that handlers get first.
  const heard: unknown[][] = [];
  for (const event of [VFEC.AFTER_SELECT, VFEC.CLEAR_LOOKUP]) {
    manager.registerHandler(event, 'TOWN', (_form, _event, _id, ...values) => {
      heard.push([event, ...values]);
    });
  }
  return {
    ...opened,
    heard,
    lookup: component<EditableLookup>('TOWN'),
    async find(text: string) {
      await userEvent.fill(inputOf('TOWN'), text);
      await search.click();
    },
    /** Returns the fields of the requests: those of the field, or with true those of the list. */
    async sent(isByList = false) {
      // Only requests for LK are looked at. The field's own are those that lack the mark of the
      // list.
      const all = await market.requests(requestOf('LK'));
      return all
        .map(({ fields }) => fields)
        .filter((one) => '__LISTVIEW_REQUEST' in one === isByList);
    },
  };
}

// Windows outlive the form that opened them unless something ends them, so any that are left go
// first. Vitest calls the returned function after each test, which takes back the spies.
beforeEach(() => {
  for (const window of pageWindows.windows) window.destroy();
  return () => void vi.restoreAllMocks();
});

test('a single match goes to the code of the form, and of several the user chooses one', async () => {
  const { manager, market, modelData, heard, find, sent, lookup } = await openLookup();
  // What this handler returns is added to the request, so STATE has to appear among the fields
  // below.
  manager.registerHandler(VFEC.BEFORE_LOAD, 'TOWN', () => ({ STATE: 'MH' }));
  await find('Pun');
  await expect.poll(() => heard).toHaveLength(2);
  // One choice causes two calls: first the record with the name of its lookup, then the clearing.
  expect(heard).toEqual([
    [VFEC.AFTER_SELECT, { CITY: 'Pune', __LOOKUP_NAME: 'LK' }, undefined],
    [VFEC.CLEAR_LOOKUP],
  ]);
  const filter = {
    ...{ FILTER1_FIELD: 'CITY', FILTER1_CONSTRAINT: 'contains', FILTER1_TYPE: 'string' },
    ...{ STATE: 'MH', IS_LOOK_UP: 'true', COLUMN_COUNT: '1' },
  };
  expect(await sent()).toEqual([expect.objectContaining({ ...filter, FILTER1_VALUE_TXT: 'Pun' })]);

  await find('Pu');
  await untilOpen();
  await market.untilRequested(ofList);
  // The list shows this filter at its column, and so sends it as one of its own.
  const { FILTER1_TYPE: _, ...ofColumn } = filter;
  // The window filters again on its own: its request has the same text, but adds LOOKUP_FLAG and
  // lacks the type of the filter.
  expect(await sent(true)).toEqual([
    expect.objectContaining({ ...ofColumn, FILTER1_VALUE_TXT: 'Pu', LOOKUP_FLAG: 'true' }),
  ]);
  const window = pageWindows.getActive();
  expect([window?.getWidth(), window?.getHeight(), lookup.isWindowVisible]).toEqual([
    642,
    280,
    true,
  ]);
  // The calls of the first search are dropped, so index 0 is the choice made in the window.
  heard.length = 0;
  await expect.element(cell('Agra')).not.toBeInTheDocument();
  await cell('Puri').click();
  const chosen = { CITY: 'Puri', __LOOKUP_NAME: 'LK' };
  await expect.poll(() => heard[0]).toEqual([VFEC.AFTER_SELECT, chosen, undefined]);
  expect([pageWindows.windows, lookup.isWindowVisible]).toEqual([[], false]);
  // The form's code decides what happens with the record.
  expect(modelData).toEqual({ TOWN: 'Pu' });
});

test('the filter of the text comes after those of the screen, and the list has all of them', async () => {
  // The numbers 1 and 2 are taken, one by the handler and one by the settings, so the typed text
  // must become filter 3 and replace neither.
  const others = [byText('CITY', 'a', 1), byText('CITY', 'g', 2)];
  const additionalFiltersParams = { ...others[1], LOOKUP_FLAG: 'no' };
  const { manager, market, find, sent } = await openLookup({ additionalFiltersParams });
  manager.registerHandler(VFEC.BEFORE_LOAD, 'TOWN', () => ({ ...others[0], COLUMN_COUNT: 2 }));
  // With this preference even a single match opens the window, so the request of the list can be
  // compared with that of the field.
  vi.spyOn(preferences, 'getLaunchLookupWithOneRecord').mockReturnValue(true);
  await find('Agra');
  await untilOpen();
  await market.untilRequested(ofList);
  const all = { ...others[0], ...others[1], ...byText('CITY', 'Agra', 3) };
  // The first request of each kind is checked. The count goes from 2 to 3 with the added filter,
  // and the LOOKUP_FLAG of the settings is kept.
  for (const [fields] of [await sent(), await sent(true)]) {
    expect(fields).toMatchObject({ ...all, COLUMN_COUNT: '3', LOOKUP_FLAG: 'no' });
  }
});

test('without a text the user chooses among all records, and nothing is filtered', async () => {
  const { market, heard, lookup, sent } = await openLookup();
  await search.click();
  await untilOpen();
  await market.untilRequested(ofList);
  // Neither request may have any trace of a filter, not even a count of columns.
  for (const [fields] of [await sent(), await sent(true)]) {
    expect(
      Object.keys(fields ?? {}).filter((name) => /FILTER|LOOKUP_FLAG|COUNT/.test(name)),
    ).toEqual([]);
  }
  // A record that bears the name of another lookup is ignored, even when it is handed over
  // directly.
  lookup.callBackHandler(undefined, { CITY: 'Agra', __LOOKUP_NAME: 'OTHER' });
  expect(heard).toEqual([]);
});

test('a field in which nobody can type offers all records, also once one is chosen', async () => {
  const { manager, heard } = await openLookup({ editableInd: 'N' });
  // The field now says Pune, yet Agra can be chosen afterwards. The text is thus not used as a
  // filter when nobody could have typed it.
  manager.model.setValue('TOWN', 'Pune');
  await search.click();
  await cell('Agra').click();
  await expect.poll(() => heard[0]?.[1]).toMatchObject({ CITY: 'Agra' });
});

test('a double click chooses a record as a single one does', async () => {
  const { heard } = await openLookup();
  await search.click();
  await cell('Agra').dblClick();
  // Two calls are those of one choice; if both clicks chose the record, there would be four.
  await expect.poll(() => heard).toHaveLength(2);
  const chosen = { CITY: 'Agra', __LOOKUP_NAME: 'LK' };
  expect([heard[0], pageWindows.windows]).toEqual([[VFEC.AFTER_SELECT, chosen, undefined], []]);
});

test('the keyboard alone leads to a record, which Enter chooses', async () => {
  const { heard, find } = await openLookup();
  await find('');
  // While the list loads, a mask keeps the focus away.
  await vi.waitFor(() => {
    const row = cell('Pune').element().closest('tr');
    row?.focus();
    expect(row).toHaveFocus();
  });
  // The focus is on Pune, so one step down leads to Puri, the second record.
  await userEvent.keyboard('{ArrowDown}{Enter}');
  const chosen = { CITY: 'Puri', __LOOKUP_NAME: 'LK' };
  await expect.poll(() => heard[0]).toEqual([VFEC.AFTER_SELECT, chosen, undefined]);
  expect(pageWindows.windows).toEqual([]);
});

test('of a list with a button the user takes all records that are ticked', async () => {
  const { heard } = await openLookup({ widgetId: 'MANY' });
  await search.click();
  await expect.element(cell('Agra')).toBeVisible();
  const boxes = document.querySelectorAll('.x-grid3-row-checker');
  // The first and the third box are ticked, one after the other, which gives Pune and Agra.
  for (const row of [0, 2]) await userEvent.click(boxes[row] as Element);
  // A single click on a row is recognised only after the time for a second one.
  await new Promise((resolve) => setTimeout(resolve, 400));
  await page.getByRole('button', { name: 'Take' }).click();
  // For several records the handler gets an array that carries the lookup's name as a property of
  // its own. The id of the button follows, and no clearing is heard.
  const both = Object.assign([{ CITY: 'Pune' }, { CITY: 'Agra' }], { __LOOKUP_NAME: 'MANY' });
  expect(heard).toEqual([[VFEC.AFTER_SELECT, both, 'TAKE']]);
  expect(pageWindows.windows).toEqual([]);
});

test('only the last search counts, a failed one ends its wait, and none outlives the form', async () => {
  const { manager, market, heard, find } = await openLookup();
  // The page is marked as busy while a search waits, so this tells whether the cover is still
  // there.
  const isCovered = () => document.body.ariaBusy === 'true';
  // Only the answer for Pun is held back, so the search for Agra can overtake it.
  const release = await market.hold({ ...requestOf('LK'), FILTER1_VALUE_TXT: 'Pun' });
  await find('Pun');
  await market.untilRequested({ FILTER1_VALUE_TXT: 'Pun' });
  expect(isCovered()).toBe(true);
  manager.findField('TOWN')?.setFieldValue?.('Agra');
  // The click goes to the element directly and not through the pointer, so the cover over the page
  // cannot intercept it.
  document.querySelector<HTMLElement>('.x-form-trigger')?.click();
  await expect.poll(() => heard).toHaveLength(2);
  await release();
  await market.untilAnswered();
  // The late answer for Pun must add nothing: the two calls are those of Agra.
  expect([heard.length, isCovered()]).toEqual([2, false]);

  // A failed request has to lift the cover before the user confirms the message, or the button
  // could not be reached.
  const endFault = await market.answer(requestOf('LK'), { status: 500 });
  await find('Pur');
  await expect.element(page.getByRole('button', { name: 'OK' })).toBeVisible();
  expect(isCovered()).toBe(false);
  await page.getByRole('button', { name: 'OK' }).click();
  await endFault();

  const releaseLast = await market.hold(requestOf('LK'));
  await find('Pu');
  await market.untilRequested({ FILTER1_VALUE_TXT: 'Pu' });
  // The form ends while its search is still waiting. The answer that comes afterwards may neither
  // open a window nor call a handler, so the count stays at two.
  manager.wrapper.destroy();
  await releaseLast();
  await market.untilAnswered();
  expect([pageWindows.windows, isCovered(), heard.length]).toEqual([[], false, 2]);
});

test('a field that needs a value says so once code has emptied it, and takes a pasted text as a search', async () => {
  const { manager, field, inputOf, heard, changes } = await openLookup({ requiredInd: 'Y' });
  const changed = changes();
  // A required field does not complain at the start; the message appears only after a value has
  // been there and was removed, and goes with the next value.
  expect(field('TOWN').message()).toBe('');
  manager.model.setValue('TOWN', 'Pune');
  manager.model.setValue('TOWN', '');
  expect(field('TOWN').message()).toContain('TOWN');
  manager.model.setValue('TOWN', 'Pune');
  expect(field('TOWN').message()).toBe('');
  inputOf('TOWN').focus();
  inputOf('TOWN').blur();
  // Three values set by code and one visit to the field add up to a single reported change.
  expect(changed.mock.calls).toEqual([['TOWN', 'Pune']]);
  // Other tests copy texts at the same time.
  inputOf('TOWN').addEventListener('paste', (event) => event.preventDefault());
  inputOf('TOWN').focus();
  // A plain v is just typed and then removed. Only together with Control does it count as pasting,
  // which starts the one search behind the two calls.
  await userEvent.keyboard('v');
  await userEvent.keyboard('{Backspace}{Control>}v{/Control}');
  await expect.poll(() => heard).toHaveLength(2);
});

test('the window of a lookup ends with the form, also the second one', async () => {
  const { manager, market } = await openLookup();
  await search.click();
  await untilOpen();
  await market.untilRequested(ofList);
  await close.click();
  await search.click();
  await untilOpen();
  // The number asks for the second request of the list, since the first window has already sent
  // one.
  await market.untilRequested(ofList, 2);
  await market.untilAnswered();
  manager.wrapper.destroy();
  // The field has to forget the closed window and hold on to the new one, or this one would stay
  // open.
  expect(pageWindows.windows).toEqual([]);
});

test('in a row of a form the code hears which row it is', async () => {
  const row = form(newFormId(), [item('TOWN', 'LOOKUP', fromTowns)]);
  const { manager, component } = await openItems(
    [subForm(row, { initialMultiplicity: '2' })],
    {},
    {
      forms: [row],
      widgets: [towns],
    },
  );
  const heard = vi.fn();
  manager.registerHandler(VFEC.AFTER_SELECT, 'TOWN', (_form, _event, _id, ...given) =>
    heard(...given),
  );
  const second = manager.findField('TOWN', 1, row.id) as unknown as EditableLookup;
  // The plain search by id does not lead to the second row, so the row's index and the form's id
  // are needed to reach it.
  expect(component('TOWN')).not.toBe(second);
  const record = { CITY: 'Pune', __LOOKUP_NAME: 'LK' };
  second.callBackHandler(undefined, record);
  // The row's index and form come after the button, whose place stays undefined when a record was
  // chosen without one.
  expect(heard.mock.calls).toEqual([[record, undefined, 1, row.id]]);
});

test('a lookup without a text opens its list at once, unless it is disabled', async () => {
  const { manager, market, heard, component, sent } = await openLookup({}, 'INDPNDNT_LKUP');
  const button = page.getByRole('button', { name: 'TOWN' });
  manager.registerHandler(VFEC.BEFORE_LOAD, 'TOWN', () => ({ STATE: 'MH' }));
  manager.setEnabledFields(['TOWN'], false);
  // Forcing skips the wait for an enabled button, so the click is really tried while the lookup is
  // disabled.
  await button.click({ force: true });
  expect(pageWindows.windows).toEqual([]);
  manager.setEnabledFields(['TOWN'], true);
  await button.click();
  await market.untilRequested(ofList);
  // This type has no text to search for, so no request of the field comes first. The values of the
  // handler go straight to the list.
  expect([await sent(), await sent(true)]).toEqual([
    [],
    [expect.objectContaining({ STATE: 'MH' })],
  ]);
  await cell('Agra').click();
  await expect.poll(() => heard).toHaveLength(1);
  // There is nothing to clear in this lookup, so the choice is the only call.
  expect(heard).toEqual([[VFEC.AFTER_SELECT, { CITY: 'Agra', __LOOKUP_NAME: 'LK' }, undefined]]);
  expect([component('TOWN').getValue(), manager.isFormValid()]).toEqual([' ', true]);
});

// Without the flag the tools are behind a More button; with it Help and Excel stand in the row. A
// given height of 400 makes a window of 430, also when it is a text, and without sizes the height
// is 280.
test.each([
  [undefined, {}, 280, ['More', 'Close']],
  ['Y', { winWidth: 700, winHeight: '400' }, 430, ['Help', 'Excel', 'Close']],
])(
  'with the row of tools %s and the sizes %o the window is %i high and offers %j',
  async (linear, sizes, height, names) => {
    const market = await openMarket({ widgets: [towns] }, 'desk1');
    vi.spyOn(systemPreferences, 'getToolsAsLinearFlag').mockReturnValue(linear ?? false);
    const scope = { lookupCloseHandler: vi.fn(), isWindowVisible: false };
    const open = () => showLookupWin({ widgetId: 'LK', scope, ...sizes });
    open();
    const tools = () =>
      [...document.querySelectorAll<HTMLElement>('.x-window > header .x-tool')]
        .filter((tool) => tool.checkVisibility())
        .map(({ ariaLabel }) => ariaLabel);
    await expect.poll(tools).toEqual(names);
    const window = pageWindows.getActive();
    expect([window?.getHeight(), scope.isWindowVisible]).toEqual([height, true]);
    window?.setSize(600, 500);
    // After a change of size the list must again fill the inside of the window.
    await expect.poll(() => window?.items[0]?.getHeight()).toBe(window?.getInnerHeight());
    await close.click();
    expect([pageWindows.windows, scope.isWindowVisible]).toEqual([[], false]);
    open();
    await userEvent.keyboard('{Escape}');
    // The button and the Escape key close the window in the same way, each with one call that gets
    // the scope.
    expect(scope.lookupCloseHandler.mock.calls).toEqual([[scope], [scope]]);
    await market.untilAnswered();
  },
);

test('a filter menu offers the values of a column, without any form', async () => {
  // The stored value has an entity in it, and the filter must return it as a plain ampersand.
  const joined = plainList('LK', [column('CITY')], [{ CITY: 'Agra &amp; Mathura' }]);
  const market = await openMarket({ widgets: [joined] }, 'desk1');
  const setDefaultValue = vi.fn();
  const rangeMenu = {
    widgetId: 'LK',
    columnVal: 'CITY',
    extraParams: { STATE: 'MH' },
    setDefaultValue,
  };
  const filter = new FilterLookup({ rangeMenu, renderTo: document.body });
  await userEvent.fill(page.getByPlaceholder('Select Filter Text...'), 'agr');
  await search.click();
  // The menu is told by a call that hands it itself; it then has to fetch the chosen value from
  // the filter.
  await expect.poll(() => setDefaultValue.mock.calls).toEqual([[rangeMenu]]);
  expect(filter.getValue()).toBe('Agra & Mathura');
  // The extra parameters of the menu travel with the search, whose filter uses the column named in
  // columnVal.
  expect(await market.requests({ STATE: 'MH', FILTER1_FIELD: 'CITY' })).toHaveLength(1);
  filter.destroy();
});
