/*
 * Saves, updates, switches and removes the views of a grid through its header and dialogs, and
 * checks both what is sent and what the user is told. Setup builds one list widget with the
 * standard view V1 and waits for its header and its row. From there a test changes the grid or its
 * filter, confirms in a dialog and waits for the message in the topmost window. The market can
 * hold or replace the answer, which covers late, lost and failing replies.
 */
import '#modules/ext_VQ_VIEW_BASE';
import '#modules/MV_ext_PAGING';
import '#modules/MV_ext_SaveView';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { GridPanel } from '#desktop/toolkit/grid/gridPanel';
import { Panel } from '#desktop/toolkit/panel/panel';
import { pageWindows } from '#desktop/toolkit/windows/windowGroup';
import { widgetFactory } from '#desktop/widgets/building/widgetFactory';
import type { MultiViewHeader } from '#desktop/widgets/header/headerTypes';
import { QMM } from '#desktop/widgets/multiView/multiViewModel';
import type { MultiView } from '#desktop/widgets/multiView/multiViewTypes';
import { column } from '#server/builders/widgets';
import { parcelList } from '#server/features/gallery/parcels';
import type { ColumnState } from '#workspace/contract/listView';
import type { PlainReply } from '../market/commands';
import { type Market, openMarket } from '../market/market';

/**
 * CITY stands under the header PLACE, which is no column of its own. By index the columns are NO,
 * CITY and AMT, and the tests hide them by these numbers.
 */
const list = parcelList('L1', 'PAGING', {
  view: {
    VIEW_ID: 'V1',
    VIEW_DISPLAY_NM: 'LBL_L1',
    FLD_GROUP_HEADER_REQD: 'Y',
    FLD_FILTER_FORM_IND: 'Y',
    FLD_COLUMN_LIST: [
      column('NO'),
      column('PLACE'),
      column('CITY', 'string', { PARENT_ID: 'PLACE' }),
      column('AMT', 'float'),
    ],
  },
  records: [{ NO: 'N-001', CITY: 'Pune', AMT: '10' }],
});

/**
 * Matches the first saving of a view as well as a later update, so tests tell the two apart by
 * their order.
 */
const saving = { INPUT_ACTION: 'PREF_SAVE_ACTION', PAGE_CODE_TYPE: 'WIDGET_PREFERENCE' };

let market: Market;
let frame: Panel;
let header: MultiViewHeader;

/**
 * Exact, because a short name such as No would otherwise also match longer ones that contain it.
 */
const button = (name: string) => page.getByRole('button', { name, exact: true });
const texts = () => pageWindows.windows.map(({ element }) => element.textContent);
/**
 * Looks at the last window, since a message opens above the dialog that caused it.
 */
const untilTold = (text: string) => vi.waitFor(() => expect(texts().at(-1)).toContain(text));
/**
 * Looked up on each call, so that a test does not go on using the grid of a view it has left.
 */
const gridIn = () => header.getGridCmp() as unknown as GridPanel | undefined;
const shownColumns = () =>
  gridIn()
    ?.getColumnModel()
    .columns.filter(({ hidden }) => !hidden)
    .map(({ id }) => id);
/**
 * Waits for both, as the selected id alone does not say that the grid has its one record.
 */
const untilShown = (viewId: string) =>
  vi.waitFor(() => {
    expect(header.getSelectedViewId()).toBe(viewId);
    expect(gridIn()?.getStore().getCount()).toBe(1);
  });

beforeEach(async () => {
  await page.viewport(1280, 800);
  market = await openMarket({ widgets: [list] }, 'desk1');
  const widget = widgetFactory.getWidget({ WIDGET_ID: 'L1' });
  widget.setParentHeight?.(400);
  frame = new Panel({ title: 'List', items: [widget.mv], renderTo: document.body });
  // The header appears some time after the widget is built. The failing check inside makes waitFor
  // try again.
  header = await vi.waitFor(() => {
    const found = (widget.mv as MultiView).find('id', 'L1_MVH')[0];
    expect(found).toBeDefined();
    return found as unknown as MultiViewHeader;
  });
  await untilShown('V1');
});

afterEach(async () => {
  // The message of a late answer would open in the next test.
  await market.untilAnswered();
  for (const open of [...pageWindows.windows]) open.destroy();
  frame.destroy();
  // Makes the next widget request its views again.
  QMM.deleteViewMeta('V1');
  // Nothing that was stored for the session may reach the next test.
  sessionStorage.clear();
});

/** Saves the grid as a view, and returns its id. */
async function save(name: string): Promise<string> {
  header.savePreference();
  await userEvent.fill(page.getByLabelText('Name'), name);
  await button('Save view').click();
  await untilTold('The view was saved.');
  await button('OK').click();
  expect(pageWindows.windows).toEqual([]);
  // Works only while V1 is selected. With another view selected this wait would end at once and
  // the old id would be returned.
  await vi.waitFor(() => expect(header.getSelectedViewId()).not.toBe('V1'));
  return header.getSelectedViewId() ?? '';
}

// Blank, with a hyphen, and 41 characters long.
test.each(['   ', 'a-b', 'x'.repeat(41)])(
  'the name "%s" is marked, and nothing is sent',
  async (name) => {
    header.savePreference();
    await userEvent.fill(page.getByLabelText('Name'), name);
    await button('Save view').click();
    await expect.element(page.getByLabelText('Name')).toHaveAttribute('aria-invalid', 'true');
    expect(await market.requests(saving)).toEqual([]);
  },
);

test('a grid is saved once, however often the user presses, with the headers over its columns', async () => {
  // Hides CITY.
  gridIn()?.getColumnModel().setHidden(1, true);
  const release = await market.hold(saving);
  header.savePreference();
  await userEvent.fill(page.getByLabelText('Name'), 'Mine');
  const submit = button('Save view').element() as HTMLElement;
  // Two clicks directly on the element, with no wait between them. The held answer keeps the first
  // request open, so the second click falls into it.
  submit.click();
  submit.click();
  const [request] = await market.untilRequested(saving);
  await release();
  await untilTold('The view was saved.');
  // Counted after the message, when a second request would have been sent too.
  expect(await market.requests(saving)).toHaveLength(1);
  const { JSON_DATA = '', ...fields } = request?.fields ?? {};
  expect(fields).toMatchObject({
    SYSTEM_VIEW_ID: 'V1',
    WIDGET_ID: 'L1',
    VIEW_DISPLAY_NM: 'Mine',
    PRODUCT_NAME: 'VARNEL',
    INPUT_PRODUCT: 'VARNEL',
    INPUT_SUB_PRODUCT: 'VARNEL',
    INPUT_FUNCTION_CODE: 'VSBLTY',
  });
  // A new view names just the one it is based on. An update carries VIEW_ID, as the next test
  // shows.
  expect(fields).not.toHaveProperty('VIEW_ID');
  const states: ColumnState[] = JSON.parse(JSON_DATA)._colProperties;
  // The group header follows the columns and is counted from 1 by itself. PLACE is hidden along
  // with CITY, the one column under it.
  expect(states.map(({ _id, _hidden, _position }) => [_id, _hidden, _position])).toEqual([
    ['NO', 'N', 1],
    ['CITY', 'Y', 2],
    ['AMT', 'N', 3],
    ['PLACE', 'Y', 1],
  ]);
});

test('a view shows what the user has changed in it, and gives way to the standard one in the end', async () => {
  const viewId = await save('Mine');
  await untilShown(viewId);
  expect(QMM.getViewsList('L1')?.map(({ VIEW_DISPLAY_NM }) => VIEW_DISPLAY_NM)).toEqual([
    'LBL_L1',
    'Mine',
  ]);
  // Hides AMT, which the update has to store with the view.
  gridIn()?.getColumnModel().setHidden(2, true);
  header.updatePreference(viewId);
  await button('Update view').click();
  await untilTold('The view was updated.');
  await button('OK').click();
  // The first request is the one from saving, so it is skipped.
  const [, update] = await market.untilRequested(saving, 2);
  expect(update?.fields).toMatchObject({ VIEW_ID: viewId });
  await market.untilAnswered();
  await vi.waitFor(() => expect(shownColumns()).toEqual(['NO', 'CITY']));

  header.removePreference(viewId);
  await button('Remove view').click();
  await untilTold('The view was removed.');
  await button('OK').click();
  await untilShown('V1');
  expect(QMM.getViewsList('L1')).toHaveLength(1);
  // AMT is back, because hiding it belonged to the removed view and left V1 as it was.
  expect(shownColumns()).toEqual(['NO', 'CITY', 'AMT']);
  expect(pageWindows.windows).toEqual([]);
});

test('a view is saved with the filter that stands above the list, once that is right', async () => {
  // A locator is resolved when it is used, so it can be set up before the column is chosen and the
  // field has this label.
  const value = page.getByLabelText('Amount (₹) equals');
  await userEvent.click(page.getByLabelText('Column').first());
  await page.getByRole('option', { name: 'Amount' }).click();
  // The column holds numbers, so this text is marked as wrong and the dialog to save does not even
  // open.
  await userEvent.fill(value, 'many');
  header.savePreference();
  await expect.element(value).toHaveAttribute('aria-invalid', 'true');
  expect(pageWindows.windows).toEqual([]);
  await userEvent.fill(value, '10');
  // The one record has the amount 10 and passes the filter, so the wait for a single row still
  // holds.
  await untilShown(await save('Ten'));
  const [request] = await market.untilRequested(saving);
  expect(JSON.parse(request?.fields.JSON_DATA ?? '')._colFilters).toMatchObject([
    { _field: 'AMT', _value_txt: '10' },
  ]);
  await expect.element(value).toHaveValue('10');
});

test('a late answer leaves the view that the user has chosen meanwhile, as they have arranged it', async () => {
  const viewId = await save('Mine');
  await untilShown(viewId);
  const release = await market.hold(saving);
  header.updatePreference(viewId);
  await button('Update view').click();
  await market.untilRequested(saving, 2);
  // After a long wait the user may close the dialog.
  for (const open of [...pageWindows.windows]) open.destroy();
  header.switchPreference('V1');
  await untilShown('V1');
  // Hides NO in V1 while the update of the other view is unanswered. If the late answer drew the
  // grid again or switched back, this change would be lost.
  gridIn()?.getColumnModel().setHidden(0, true);
  await release();
  await untilTold('The view was updated.');
  await market.untilAnswered();
  await untilShown('V1');
  expect(shownColumns()).toEqual(['CITY', 'AMT']);
});

// Each case has a reply and the text it must lead to. After an empty answer or status 504 nobody
// knows whether the view was saved, and the message says so; status 404 counts as a plain failure.
// Refusal may come as the text false or the boolean. Entities in a reason are decoded, while a tag
// in it appears as text. A success that reports no changed view is treated as a failure.
test.each<[string, PlainReply, string]>([
  ['says no more', { json: { SUBMIT_SUCCESS: 'N' } }, 'The system could not answer.'],
  ['is empty', { text: '' }, 'this may have gone through'],
  ['gets lost', { status: 504 }, 'this may have gone through'],
  ['is an error', { status: 404 }, 'The system could not answer.'],
  ['gives a reason', { json: { success: 'false', ERR_MESS: 'R&amp;D <b>' } }, 'R&D <b>'],
  ['names a text', { json: { success: false, ERR_CODE: 'LBL_PREFS_NAME' } }, 'Name'],
  ['tells of no change', { json: { SUBMIT_SUCCESS: 'Y' } }, 'The view could not be saved.'],
])('an answer that %s ends in one message, and the name stays', async (_, reply, message) => {
  // Set before the dialog opens, so that the first request already meets it.
  await market.answer(saving, reply);
  header.savePreference();
  const name = page.getByLabelText('Name');
  await userEvent.fill(name, 'Mine');
  await button('Save view').click();
  await untilTold(message);
  await market.untilAnswered();
  // The dialog and one message above it. A second message would make three.
  expect(pageWindows.windows).toHaveLength(2);
  await button('OK').click();
  await expect.element(name).toHaveValue('Mine');
  expect(header.getSelectedViewId()).toBe('V1');
});

test('a view is not changed without a grid that says how', async () => {
  header.updatePreference('V9');
  // The grid goes while the question is open, so its state can no longer be read when the user
  // confirms. Nothing may be sent then.
  gridIn()?.destroy();
  await button('Update view').click();
  await untilTold('The view could not be saved.');
  expect(await market.requests(saving)).toEqual([]);
});

test('the button to close asks first, and the tool does not', async () => {
  header.savePreference();
  // Two buttons are called Close: the last is the one in the dialog, the first is the tool.
  await button('Close').last().click();
  await untilTold('Close without saving?');
  await button('No').click();
  // Answering No closes the question and leaves the dialog open.
  expect(pageWindows.windows).toHaveLength(1);
  await button('Close').first().click();
  expect(pageWindows.windows).toEqual([]);
});
