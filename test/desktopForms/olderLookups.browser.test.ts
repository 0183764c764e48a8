/*
 * Checks lookups, which are text fields with a button that opens a list of records. An editable
 * lookup searches the server when its text is left: a single match fills the field, while several
 * open a window to choose from. The helper openLookup builds a form with such a lookup and a
 * second field to move to, and returns functions to leave the text and to read the requests. Many
 * tests hold the answer to a search, because what the user does in the meantime decides whether a
 * text, a window or nothing may appear.
 */
import { expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { RequestParams } from '#core/server/requestConfig';
import { VRB } from '#core/texts/resourceBundle';
import type { EditableLookUp } from '#desktop/olderForms/lookups/editableLookUp';
import type { LookUp } from '#desktop/olderForms/lookups/lookUp';
import { OlderLookupField } from '#desktop/olderForms/lookups/olderLookupField';
import { validateFields } from '#desktop/olderForms/submission/validateFields';
import type { OlderTextField } from '#desktop/olderForms/text/olderTextField';
import { pageWindows } from '#desktop/toolkit/windows/windowGroup';
import { plainList } from '#server/builders/plainList';
import { column } from '#server/builders/widgets';
import { cell, requestOf } from './lists';
import { openOlderForm } from './openOlderForm';

/**
 * The texts typed below depend on these codes: "B" and "C" match one record each, "A1" matches
 * two, and "A1" together with a bank containing "HD" matches only A10. The last code has a
 * character reference, to be shown as "&".
 */
const records = [
  { CODE: 'A10', BANK: 'HDFC' },
  { CODE: 'A11', BANK: 'SBI' },
  { CODE: 'B20', BANK: 'SBI' },
  { CODE: 'C &amp; D', BANK: 'SBI' },
];
const accounts = plainList('ACCOUNTS', [column('CODE'), column('BANK')], records);
/**
 * The list in a window marks its requests with this flag. The lookup's own searches lack it, which
 * is how the two are told apart.
 */
const ofList = { ...requestOf('ACCOUNTS'), __LISTVIEW_REQUEST: 'Y' };

const lookupButton = page.getByRole('button', { name: 'Find' });

/**
 * The form has a window of its own, which is not counted.
 */
const lookupWindows = () => pageWindows.windows.length - 1;
const untilOpen = () => vi.waitFor(() => expect(lookupWindows()).toBe(1));

/** Opens a form with a lookup of accounts and a field after it. */
async function openLookup<Lookup>(xtype: string, settings: object = {}, description = {}) {
  const chosen = vi.fn();
  const scope = {};
  // The description comes last, so a test can replace any of the defaults.
  const lookupMetadata = { widgetId: 'ACCOUNTS', scope, rowdbclickhandler: chosen, ...description };
  const lookup = { xtype, id: 'CODE', buttonTextKey: 'LBL_LOOKUP', lookupMetadata, ...settings };
  const after = { xtype: 'quorvel-textfield', id: 'VIEW' };
  const opened = await openOlderForm([lookup, after], {}, { widgets: [accounts] });
  // The placeholder takes the label of the field, which gives "Find Code".
  VRB.appendBundle(VRB.getFWBundleKey(), { ERR_MANDATORY_LOOKUP: 'Find {0}' });
  const text = page.getByLabelText('Code', { exact: true });
  return {
    ...opened,
    chosen,
    scope,
    lookupMetadata,
    text,
    lookup: opened.component<Lookup>('CODE'),
    // The message belongs to the text inside the lookup, a component with an id of its own.
    message: () => opened.component<OlderTextField>('CODEtext').getMessage(),
    /** Types a text, if there is one, and leaves the field. */
    async leave(typed?: string) {
      // Without an argument the text is entered and left unchanged. An empty string, by contrast,
      // clears it.
      if (typed === undefined) await text.click();
      else await userEvent.fill(text, typed);
      await page.getByLabelText('View').click();
    },
    /** Returns the fields of the lookup's own requests. */
    async searches() {
      const requests = await opened.market.requests(requestOf('ACCOUNTS'));
      return requests
        .map(({ fields }) => fields)
        .filter((fields) => !('__LISTVIEW_REQUEST' in fields));
    },
  };
}

/**
 * The description is spread after the filter settings, so passing undefined as filterColumn takes
 * the column away.
 */
const openEditable = (settings = {}, description = {}) =>
  openLookup<EditableLookUp>('quorvel-editablelookup', settings, {
    filterColumn: 'CODE',
    filterType: 'string',
    ...description,
  });

test('a single match fills the field, which then searches only for another text', async () => {
  // The handler writes its filter into the fields it is given. It takes number 1, so the lookup's
  // own filter has to follow as number 2, and COLUMN_COUNT becomes 2.
  const ofBank = (fields: RequestParams) =>
    Object.assign(fields, {
      FILTER1_FIELD: 'BANK',
      FILTER1_CONSTRAINT: 'contains',
      FILTER1_VALUE_TXT: 'HD',
    });
  const { lookup, scope, chosen, leave, searches, text } = await openEditable(
    {},
    { reqparamshandler: ofBank, lookupId: 'ACCOUNT' },
  );
  await leave();
  // Leaving an empty, untouched field asks the server nothing.
  expect(await searches()).toEqual([]);
  await leave('A1');
  await expect.element(text).toHaveValue('A10');
  expect(await searches()).toEqual([
    expect.objectContaining({
      FILTER1_FIELD: 'BANK',
      FILTER2_FIELD: 'CODE',
      FILTER2_CONSTRAINT: 'contains',
      FILTER2_VALUE_TXT: 'A1',
      FILTER2_TYPE: 'string',
      COLUMN_COUNT: '2',
      LOOKUP_FLAG: 'false',
    }),
  ]);
  // The handler gets the new text first and last, with the record in between, extended by the
  // lookupId of the description.
  expect(chosen.mock.calls).toEqual([['A10', { ...records[0], __LOOKUP_NAME: 'ACCOUNT' }, 'A10']]);
  expect(chosen.mock.contexts).toEqual([scope]);
  await leave();
  lookup.setValue('B2');
  await leave();
  // Neither the text that was filled in nor one set by a script is searched for, so the count
  // stays at one.
  expect(await searches()).toHaveLength(1);
});

test('a text whose search has failed is searched for again, and the user goes on where he went', async () => {
  const { market, leave, searches, text } = await openEditable();
  const recover = await market.answer(requestOf('ACCOUNTS'), { status: 500 });
  await leave('B');
  await page.getByRole('button', { name: 'OK' }).click();
  await recover();
  // The text is still "B", but its search has failed, so leaving it again must start a new one.
  await leave();
  await expect.element(text).toHaveValue('B20');
  expect(await searches()).toHaveLength(2);
  // Filling in the match must not pull the focus back from the field the user has moved to.
  await expect.element(page.getByLabelText('View')).toHaveFocus();
});

test('a press of the button searches once, however long the answer takes', async () => {
  const { market, searches, text } = await openEditable();
  const release = await market.hold(requestOf('ACCOUNTS'));
  await userEvent.fill(text, 'B');
  // The click both takes the focus from the text and presses the button. The two together may
  // start only one search.
  await lookupButton.click();
  await expect.poll(() => document.querySelector('.vq-mask')).not.toBeNull();
  await release();
  await expect.element(text).toHaveValue('B20');
  expect(await searches()).toHaveLength(1);
});

test('while a text is searched for, the user types on elsewhere, and the form is not sent', async () => {
  const { market, form, leave, text } = await openEditable();
  const isGood = () => validateFields(form.getValues());
  const release = await market.hold(requestOf('ACCOUNTS'));
  await leave('B');
  await userEvent.keyboard('12');
  await expect.element(page.getByLabelText('View')).toHaveValue('12');
  // The form counts as invalid while a search is running, since the final value is not known yet.
  expect(isGood()).toBe(false);
  await release();
  await expect.element(text).toHaveValue('B20');
  await expect.poll(isGood).toBe(true);

  // Whoever goes on to a button sees that they have to wait.
  const releaseNext = await market.hold(requestOf('ACCOUNTS'));
  await userEvent.fill(text, 'C');
  // Tab leads to the lookup's button, and there the mask appears, unlike in a text field, where
  // typing goes on.
  await userEvent.tab();
  await expect.poll(() => document.querySelector('.vq-mask')).not.toBeNull();
  await releaseNext();
  await expect.element(text).toHaveValue('C & D');
});

test('a single match fills the field with its text, not with the references of the server', async () => {
  const { leave, text } = await openEditable();
  await leave('C');
  await expect.element(text).toHaveValue('C & D');
});

test('of several matches the user chooses one, and may leave without a choice', async () => {
  const { market, lookup, chosen, scope, leave, searches, lookupMetadata, window } =
    await openEditable();
  await leave('A1');
  await untilOpen();
  const [request] = await market.untilRequested(ofList);
  expect(request?.fields).toMatchObject({
    FILTER1_FIELD: 'CODE',
    FILTER1_VALUE_TXT: 'A1',
    LOOKUP_FLAG: 'true',
  });
  await cell('A11').click();
  await vi.waitFor(() => expect(chosen).toHaveBeenCalled());
  expect(chosen.mock.calls[0]?.[1]).toMatchObject({ CODE: 'A11' });
  expect(chosen.mock.contexts).toEqual([scope]);
  // Choosing a record closes the window and calls the handler. The text stays "A1", as this
  // handler does not set it.
  expect([lookupWindows(), lookup.getValue()]).toEqual([0, 'A1']);
  await leave();
  // The same text is not searched for again, even though no single match was filled in.
  expect(await searches()).toHaveLength(1);

  // Each window that was open leaves its filter behind until the lookup ends.
  await lookupButton.click();
  await untilOpen();
  await userEvent.keyboard('{Escape}');
  await leave('');
  await untilOpen();
  await userEvent.keyboard('{Escape}');
  await leave('A');
  await untilOpen();
  // One window was open before the second search: its filter and the search's own make 2. The
  // empty text sends no count at all. Before the last search three windows were open, which makes
  // 3 + 1 = 4.
  const [, second, empty, last] = await searches();
  expect([second?.COLUMN_COUNT, empty?.COLUMN_COUNT, last?.COLUMN_COUNT]).toEqual([
    '2',
    undefined,
    '4',
  ]);
  await market.untilAnswered();
  window.destroy();
  // The description object belongs to the caller, so no handler function may remain on it after
  // the form has ended.
  expect(lookupMetadata).not.toHaveProperty('reqparamshandler', expect.any(Function));
});

// "asked" counts the calls of the mock handler. It is 0 for a refusal because that row puts its
// own handler in place of the mock. Without a filter column the list opens with no search before
// it, and a reqparamshandler that returns nothing stops everything after the question.
test.each<[string, object, object, { asked: number; searches: number; windows: number }]>([
  ['another action', { buttonTextKey: 'LBL_MORE' }, {}, { asked: 1, searches: 0, windows: 0 }],
  ['a refusal', { handler: () => false }, {}, { asked: 0, searches: 0, windows: 0 }],
  ['a read-only text', { readOnly: true }, {}, { asked: 0, searches: 0, windows: 0 }],
  ['a list', {}, {}, { asked: 1, searches: 1, windows: 1 }],
  ['no column', {}, { filterColumn: undefined }, { asked: 1, searches: 0, windows: 1 }],
  ['no fields', {}, { reqparamshandler: () => {} }, { asked: 1, searches: 0, windows: 0 }],
])(
  'a double click on the button of an editable lookup with %s acts once',
  async (_, settings, description, outcome) => {
    const handler = vi.fn(() => true);
    const { market, searches } = await openEditable({ handler, ...settings }, description);
    // The first row has another button text, hence the two alternatives.
    await page.getByRole('button', { name: /Find|More/ }).dblClick();
    await market.untilAnswered();
    await vi.waitFor(() => expect(lookupWindows()).toBe(outcome.windows));
    // A window that has just opened requests its list, and that answer is awaited as well.
    await market.untilAnswered();
    expect([handler.mock.calls.length, (await searches()).length]).toEqual([
      outcome.asked,
      outcome.searches,
    ]);
  },
);

test('an answer that comes after the end of the form is dropped', async () => {
  const { market, chosen, leave, window } = await openEditable();
  const release = await market.hold(requestOf('ACCOUNTS'));
  await leave('A10');
  // The request must be on its way before the form ends, or there would be no late answer to drop.
  await market.untilRequested(requestOf('ACCOUNTS'));
  window.destroy();
  await release();
  await market.untilAnswered();
  expect([chosen.mock.calls, pageWindows.windows]).toEqual([[], []]);
});

test('a refused text keeps the form from being sent until the user comes back to it', async () => {
  // The function may change the value before it judges it: "x" becomes "X", which is refused. A
  // returned text is the message of the refusal.
  const changeFunction = (changed: EditableLookUp) => {
    changed.setValue(changed.getValue().toUpperCase());
    return changed.getValue() !== 'X' || 'No X';
  };
  const { form, lookup, message, leave, text } = await openEditable({
    required: true,
    changeFunction,
  });
  const isGood = () => validateFields(form.getValues());
  expect([isGood(), message()]).toEqual([false, 'Find Code']);
  lookup.setValue('x');
  expect([isGood(), message()]).toEqual([false, 'No X']);
  await leave();
  expect(isGood()).toBe(false);
  // Coming back to the text lifts the refusal, although nothing has been typed yet.
  await text.click();
  expect(isGood()).toBe(true);
  lookup.setValue('A10');
  expect([isGood(), message(), form.getValues()]).toMatchObject([true, '', { CODE: 'A10' }]);
  lookup.setDisabled(true);
  await expect.element(lookupButton).toBeDisabled();
  await expect.element(text).toBeDisabled();
  lookup.setDisabled(false);
  await expect.element(text).toBeEnabled();
});

// The last two columns are the expected message and the number of "valid" events. Only a text
// returned by changeFunction refuses the value; false does not. A missing value keeps its message
// although the event is raised, and an empty optional value is neither refused nor reported as
// valid.
test.each<[string, object, string, string, number]>([
  ['a missing value', { required: true, changeFunction: () => true }, ' ', 'Find Code', 1],
  ['a refusal', { required: true, changeFunction: () => 'Unknown' }, 'A1', 'Unknown', 0],
  ['an accepted value', { required: true, changeFunction: () => false }, 'A1', '', 1],
  ['a value that nobody needs', { changeFunction: () => 'Unknown' }, '', '', 0],
])('leaving a lookup with %s', async (_, settings, typed, expected, valid) => {
  const blurFunction = vi.fn();
  const { lookup, leave, message } = await openLookup<LookUp>('quorvel-lookup', {
    blurFunction,
    ...settings,
  });
  const accepted = vi.fn();
  lookup.on('valid', accepted);
  await leave(typed);
  expect([message(), blurFunction.mock.calls.length]).toEqual([expected, 1]);
  expect(accepted.mock.calls).toEqual(Array.from({ length: valid }, () => [lookup]));
  const input = document.getElementById('CODEtext');
  // Sorted on both sides, because the order of the classes does not matter.
  expect([...(input?.classList ?? [])].sort()).toEqual(
    [expected ? 'errorBg' : 'normalBg', 'x-form-field', 'x-form-text'].sort(),
  );
});

test('the button of a lookup opens its list, which the keyboard reaches from the text', async () => {
  const { lookup, market, form, chosen, message, text, component, lookupMetadata } =
    await openLookup<LookUp>('quorvel-lookup', { readOnly: true, required: true });
  // Marked by hand, so that the empty message further down shows that a choice removes the mark.
  lookup.markInvalid();
  // A read-only text cannot be typed into, so the handler itself puts the chosen code into the
  // form.
  chosen.mockImplementation((_list, { CODE }) => form.findField('CODE')?.setValue(CODE));
  const clicked = vi.fn();
  component('CODEbutton').on('click', clicked);
  await text.click();
  await userEvent.keyboard('{Tab}');
  // The button component has raised one click event by now, yet no list is open. That takes the
  // space key on the focused button.
  expect([clicked.mock.calls.length, lookupWindows()]).toEqual([1, 0]);
  await expect.element(lookupButton).toHaveFocus();
  await userEvent.keyboard(' ');
  await market.untilRequested(ofList);
  // The description had no lookupId, so the lookup has entered its own id. The chosen record
  // carries it as __LOOKUP_NAME.
  expect([lookupWindows(), lookupMetadata]).toMatchObject([1, { lookupId: 'CODE' }]);
  await cell('A10').click();
  await vi.waitFor(() => expect(chosen).toHaveBeenCalled());
  expect(chosen.mock.calls[0]?.[1]).toEqual({ ...records[0], __LOOKUP_NAME: 'CODE' });
  expect([lookup.getPrintData(), message()]).toEqual([{ Code: 'A10' }, '']);
  await page.getByLabelText('View').click();
  // Going backwards skips the button and ends in the text.
  await userEvent.keyboard('{Shift>}{Tab}{/Shift}');
  await expect.element(text).toHaveFocus();
});

test('a lookup field opens its list by its button alone', async () => {
  const { market, form } = await openOlderForm([], {}, { widgets: [accounts] });
  const handler = vi.fn(() => true);
  const lookupMetadata = { widgetId: 'ACCOUNTS', scope: {} };
  const field = new OlderLookupField({
    ...{ id: 'CODE', buttonTextKey: 'LBL_LOOKUP', handler, lookupMetadata, editable: false },
    ...{ width: 300, wrapFocusClass: 'inside' },
  });
  form.container.add(field);
  // The field was added to a form that already exists, so the layout has to run again.
  form.container.doLayout();
  // The text is not editable, but a click on it must still not act as a press of the button; it
  // only brings the focus class.
  await page.getByLabelText('Code').click();
  expect([handler.mock.calls.length, field.element.className]).toEqual([
    0,
    expect.stringContaining('inside'),
  ]);
  await lookupButton.click();
  await market.untilRequested(ofList);
  expect([handler.mock.contexts, lookupMetadata]).toMatchObject([[field], { lookupId: 'CODE' }]);
  expect(field.getWidth()).toBe(300);
  await userEvent.keyboard('{Escape}');
  field.readOnly = true;
  // Setting the property alone is not enough here: this call applies it and removes the button.
  field.updateEditState();
  await expect.element(lookupButton).not.toBeInTheDocument();
});

test('the markup of a script stands in place of the button, and does what that does', async () => {
  const { form } = await openOlderForm([]);
  const handler = vi.fn();
  // The onclick attribute and the script element must be gone from the page, while the tag, its
  // class and its text remain.
  const triggerConfig = '<b class="find" onclick="alert()">Find</b><script>alert()</script>';
  const field = new OlderLookupField({
    id: 'CODE',
    buttonTextKey: 'LBL_FIND',
    handler,
    triggerConfig,
  });
  form.container.add(field);
  form.container.doLayout();
  const markup = () => field.trigger.querySelector('.find') as HTMLElement;
  await expect.poll(() => markup()?.parentElement?.innerHTML).toBe('<b class="find">Find</b>');
  await userEvent.click(markup());
  // A click on the markup reaches the field's handler, with the field as "this".
  expect(handler.mock.contexts).toEqual([field]);
});

test('a text that the user corrects while it is searched for stays, and is searched for itself', async () => {
  const { market, chosen, leave, text } = await openEditable();
  const release = await market.hold(requestOf('ACCOUNTS'));
  await leave('A10');
  // The user is back in the text before the answer for "A10" arrives, so that answer no longer
  // fits and must not overwrite "B2".
  await userEvent.fill(text, 'B2');
  await release();
  await expect.element(text).toHaveValue('B2');
  await leave();
  await expect.element(text).toHaveValue('B20');
  // The one call is for B20; the outdated answer has caused none.
  expect(chosen).toHaveBeenCalledOnce();
});

test.each([
  ['leaves that text', () => userEvent.tab()],
  ['presses the button', () => lookupButton.click()],
])(
  'while the user types elsewhere, no window opens for several matches until he %s',
  async (_step, goOn) => {
    const { market, form, leave } = await openEditable();
    const release = await market.hold(requestOf('ACCOUNTS'));
    await leave('A');
    await userEvent.keyboard('125');
    await release();
    // Leaves time for a window that would open with a delay. The two zeros typed afterwards must
    // still reach the field, which makes 12500.
    await new Promise((resolve) => setTimeout(resolve, 300));
    await userEvent.keyboard('00');
    await expect.element(page.getByLabelText('View')).toHaveValue('12500');
    // Several matches without a choice keep the form invalid.
    expect(validateFields(form.getValues())).toBe(false);
    await goOn();
    await untilOpen();
    // The form's window may have a button of this name too, so the last one is taken.
    await page.getByRole('button', { name: 'Close' }).last().click();
    await expect.poll(lookupWindows).toBe(0);
  },
);
