/*
 * Drives the preferences window of a list widget in a browser against a test marketplace, and
 * checks both what the user is told and which requests reach the server. The tests open the window
 * through openKnown or open, and saveNew builds on open to give a test a view of the user's own
 * beside the standard view V1. The market is opened anew before each test, while pageWindows and
 * QMM belong to the app and are shared, so the windows left over are destroyed afterwards.
 */
import '#modules/ext_VQ_VIEW_BASE';
import '#modules/MV_ext_SaveView';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { OlderComboBox } from '#desktop/olderForms/comboBox/olderComboBox';
import { MultiViewConstants } from '#desktop/savedViews/preferences/multiViewConstants';
import { WidgetPreferences } from '#desktop/savedViews/preferences/widgetPreferences';
import { byId } from '#desktop/toolkit/base/componentTable';
import { Emitter } from '#desktop/toolkit/base/emitter';
import { request } from '#desktop/toolkit/requests/request';
import { pageWindows } from '#desktop/toolkit/windows/windowGroup';
import type { MultiViewHeader } from '#desktop/widgets/header/headerTypes';
import { QMM } from '#desktop/widgets/multiView/multiViewModel';
import { preferences } from '#metadata/preferences/preferences';
import { column } from '#server/builders/widgets';
import { parcelList } from '#server/features/gallery/parcels';
import type { PlainReply } from '../market/commands';
import { type Market, openMarket } from '../market/market';
import { standIn } from '../standIn';

/**
 * Three columns are enough to see one go: without the tick at City, the saved COLUMNS_GROUP turns
 * from "NO,CITY,AMT" into "NO,AMT". NO is marked as mandatory and stays in every set of columns
 * used below.
 */
const list = parcelList('L1', 'PAGING', {
  view: {
    VIEW_ID: 'V1',
    VIEW_DISPLAY_NM: 'LBL_L1',
    FLD_COLUMN_LIST: [
      column('NO', 'string', { FLD_MANDATORY_IND: 'Y' }),
      column('CITY'),
      column('AMT', 'float'),
    ],
  },
});

/**
 * These objects pick out requests that the market has received. The one named saving is also
 * spread into a request that a test sends itself, so a change to it alters both what is matched
 * and what is sent.
 */
const inWindow = { PAGE_CODE_TYPE: 'VDF_CODE' };
const saving = { ...inWindow, INPUT_ACTION: 'PREF_SAVE_ACTION' };
const savingNew = { ...inWindow, INPUT_ACTION: 'PREF_SAVE_NEW_ACTION' };
const deleting = { ...inWindow, INPUT_ACTION: 'PREF_DELETE_ACTION' };

let market: Market;
const doAfterPrefChange = vi.fn();

const button = (name: string) => page.getByRole('button', { name, exact: true });
/**
 * Tries again until the active window holds the text, because messages open some time after a
 * click or an answer. With no active window the value is undefined, the expectation fails and the
 * wait goes on.
 */
const untilTold = (text: string) =>
  vi.waitFor(() => expect(pageWindows.getActive()?.element.textContent).toContain(text));

/** Opens the window for a view, as the app knows it. */
async function openKnown(viewId: string): Promise<void> {
  // The header is a bare Emitter with the one callback that the tests look at. The new object
  // isn't kept, since the tests reach the window through pageWindows and the page.
  new WidgetPreferences({
    currWidget: 'L1',
    vMetaData: { VIEW_MD: QMM.getViewMetaData(viewId) ?? {} },
    mvh: standIn<MultiViewHeader>(Object.assign(new Emitter(), { doAfterPrefChange })),
  });
  // Exactly one window has to be open, so a window left from an earlier step makes this wait fail.
  await vi.waitFor(() => expect(pageWindows.windows).toHaveLength(1));
}

/** Opens the window for a view, with the server's description of it. */
async function open(viewId: string): Promise<void> {
  const load = (params: object) =>
    new Promise<void>((resolve) => {
      // The promise settles through successhandler alone. A request that doesn't get there keeps
      // the test waiting until its time limit.
      QMM.initAjaxReq({ params: { WIDGET_ID: 'L1', ...params }, successhandler: () => resolve() });
    });
  // The order matters: the header's data comes first, then the view's, and openKnown comes last
  // because it reads the description that QMM holds by then.
  await load({ INPUT_ACTION: 'INIT_HEADER_ACTION' });
  await load({ INPUT_ACTION: 'INIT_VIEW', VIEW_ID: viewId });
  await openKnown(viewId);
}

/** Makes a new view from the standard one, and returns its id. */
async function saveNew(name: string): Promise<string> {
  await open('V1');
  await button('Save as new view').click();
  await userEvent.fill(page.getByLabelText('Name'), name);
  await button('OK').click();
  await untilTold(`The view ${name} was saved.`);
  // The naming step has an OK button as well, so the last one on the page is taken for the
  // message's.
  await button('OK').last().click();
  await vi.waitFor(() => expect(pageWindows.windows).toEqual([]));
  // Relies on a new view being put at the end of the list. With another order, the tests would go
  // on with the id of a different view.
  return QMM.getViewsList('L1')?.at(-1)?.VIEW_ID ?? '';
}

beforeEach(async () => {
  await page.viewport(1280, 800);
  market = await openMarket({ widgets: [list] }, 'desk1');
});

afterEach(() => {
  // Loops over a copy, as destroying a window may shorten the list that is being walked.
  for (const window of [...pageWindows.windows]) window.destroy();
  doAfterPrefChange.mockClear();
});

test('a name that no view can have is refused, and then one makes a new view', async () => {
  await saveNew('Mine');
  await open('V1');
  await button('Save as new view').click();
  const name = page.getByLabelText('Name');
  // The long name has 36 characters, one over the limit. "MINE" differs from the saved "Mine" in
  // case alone, so the comparison of names has to ignore case.
  for (const [typed, fault] of [
    ['', 'Give the view a name.'],
    ['a~b', 'The name has a character that no view may have.'],
    ['x'.repeat(36), 'A name has at most 35 characters.'],
    ['MINE', 'There is a view named MINE already.'],
  ] as const) {
    await userEvent.fill(name, typed);
    await button('OK').click();
    await untilTold(fault);
    await button('OK').last().click();
  }
  // The one request so far comes from saveNew, so none of the four refused names has reached the
  // server. That makes the next one the second, and the destructuring below skips the first.
  expect(await market.requests(savingNew)).toHaveLength(1);
  // The spaces around the name have to be cut off: " Other " goes out as "Other".
  await userEvent.fill(name, ' Other ');
  await button('OK').click();
  const [, request] = await market.untilRequested(savingNew, 2);
  expect(request?.fields).toMatchObject({
    PRODUCT_NAME: 'VARNEL',
    INPUT_PRODUCT: 'VARNEL',
    INPUT_LANGUAGE_ID: preferences.getPrimaryLang(),
    VDEF_PRODUCT: 'P',
    VDEF_SUBPRODUCT: 'S',
    VIEW_ID: 'V1',
    PARENT_VIEW_ID: 'V1',
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  });
  expect(JSON.parse(request?.fields.JSON_DATA ?? '')).toMatchObject({
    VIEW_NAME: 'Other',
    COLUMNS_GROUP: 'NO,CITY,AMT',
    MULTI_SELECT: 'NO,CITY,AMT',
  });
  await untilTold('The view Other was saved.');
});

test('a view is saved in place, opens the list from then on, and is deleted after a question', async () => {
  const viewId = await saveNew('Mine');
  await open(viewId);
  await userEvent.click(page.getByLabelText('City'));
  // As the default view, this one later brings up the special question before it is deleted.
  (byId(MultiViewConstants.IS_DEFAULT_VIEW) as OlderComboBox).setValue('Y');
  await button('Save').click();
  await untilTold('The view Mine was saved.');
  const [request] = await market.untilRequested(saving);
  // A view saved in place goes out under its own id with V1 as its parent, whereas a new view
  // sends V1 in both fields.
  expect(request?.fields).toMatchObject({ VIEW_ID: viewId, PARENT_VIEW_ID: 'V1' });
  expect(request?.fields).not.toHaveProperty('INPUT_PRODUCT');
  expect(JSON.parse(request?.fields.JSON_DATA ?? '')).toMatchObject({
    VIEW_NAME: 'Mine',
    COLUMNS_GROUP: 'NO,AMT',
  });
  await button('OK').click();
  expect(pageWindows.windows).toEqual([]);
  expect(doAfterPrefChange).toHaveBeenLastCalledWith(expect.objectContaining({ VIEW_ID: viewId }));

  await open(viewId);
  await button('Delete').click();
  await untilTold('The list opens with this view. Delete it?');
  // The window has a Cancel button too; the last one belongs to the question, and after it no
  // delete request may have gone out.
  await button('Cancel').last().click();
  expect(await market.requests(deleting)).toEqual([]);
  await button('Delete').click();
  await button('OK').click();
  await untilTold('The view Mine was deleted.');
  await button('OK').click();
  expect(QMM.getViewsList('L1')).toEqual([
    expect.objectContaining({ VIEW_ID: 'V1', DEFAULT_VIEW_IND: 'Y' }),
  ]);
});

test('a view is changed as the user has last saved it in another window', async () => {
  const viewId = await saveNew('Mine');
  // Sends the save request directly, past the preferences window, as another window of the same
  // user would.
  const saveElsewhere = (settings: object) =>
    new Promise((callback) => {
      const JSON_DATA = JSON.stringify({ VIEW_NAME: 'Mine', ...settings });
      request({ params: { ...saving, WIDGET_ID: 'L1', VIEW_ID: viewId, JSON_DATA }, callback });
    });
  await open(viewId);
  // The window is closed again, but QMM keeps the description from this opening, which is out of
  // date after the next save.
  await button('Cancel').click();
  await saveElsewhere({ COLUMNS_GROUP: 'NO,AMT', IS_DEFAULT_VIEW: 'Y' });
  // Nothing is loaded here beforehand, so the window itself has to get the newer settings.
  await openKnown(viewId);
  await expect.element(page.getByLabelText('City')).not.toBeChecked();
  expect(byId(MultiViewConstants.IS_DEFAULT_VIEW)).toHaveProperty('value', 'Y');

  // This time the other save comes while the window is open, so Save has to end in a message.
  await saveElsewhere({ COLUMNS_GROUP: 'NO,CITY' });
  await button('Save').click();
  await untilTold('The view has changed since you opened it here');
});

test('nothing can be changed while a view is on its way to the server', async () => {
  await open(await saveNew('Mine'));
  // Holding the answer makes the time in between visible. The answer is an error, so the window
  // stays and can be tried again afterwards.
  const release = await market.hold(saving, { json: { ERR_CODE: 'X', ERR_MESS: 'Too wide' } });
  const city = page.getByLabelText('City');
  await button('Save').click();
  await market.untilRequested(saving);
  expect(city.element().closest('[inert]')).not.toBeNull();
  await release();
  await untilTold('Too wide');
  await button('OK').click();
  // The tick goes away only if the window takes input again after the failed answer.
  await city.click();
  await expect.element(city).not.toBeChecked();
});

// The row with "<i>No</i>" checks that a text from the server is shown character by character:
// read as markup, it would leave just "No" in textContent.
test.each<[string, PlainReply, string]>([
  ['nothing', { text: '' }, 'this may have gone through'],
  ['an error', { status: 404 }, 'The system could not answer.'],
  ['a reason', { json: { ERR_CODE: 'X', ERR_MESS: '<i>No</i>' } }, '<i>No</i>'],
  ['a fault', { json: { response: { VALIDATION_ERROR: 'Too wide' } } }, 'Too wide'],
])(
  'a view that the server answers with %s is not saved, and its window stays',
  async (_, reply, text) => {
    const release = await market.hold(savingNew, reply);
    await open('V1');
    await button('Save as new view').click();
    await userEvent.fill(page.getByLabelText('Name'), 'Mine');
    const accept = button('OK').element() as HTMLElement;
    // Two clicks without any wait between them imitate a hasty double click. The single request
    // counted below shows that the second has no effect.
    accept.click();
    accept.click();
    await market.untilRequested(savingNew);
    await release();
    await untilTold(text);
    await market.untilAnswered();
    // The three windows are the preferences, the naming step and the message.
    expect([pageWindows.windows.length, (await market.requests(savingNew)).length]).toEqual([3, 1]);
    await button('OK').last().click();
    await expect.element(page.getByLabelText('Name')).toHaveValue('Mine');
  },
);
