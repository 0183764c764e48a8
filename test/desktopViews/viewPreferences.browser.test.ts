/*
 * Checks how the preferences window behaves when the user switches views, leaves with changes or
 * opens it repeatedly, with the list itself drawn behind it. The setup saves a second view named
 * "Mine", draws the widget in a panel and opens the window from the header's menu, so a test
 * starts with V1 on show and "Mine" not yet loaded. The tests then work through the page and judge
 * by the fields, the open windows and the requests that the market has received. Market, panel and
 * header are shared variables that the setup fills anew for each test.
 */
import '#modules/ext_VQ_VIEW_BASE';
import '#modules/MV_ext_PAGING';
import '#modules/MV_ext_SaveView';
import { afterEach, beforeEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import type { ItemSelector } from '#desktop/controls/itemSelector/itemSelector';
import { byId } from '#desktop/toolkit/base/componentTable';
import { Panel } from '#desktop/toolkit/panel/panel';
import { request } from '#desktop/toolkit/requests/request';
import { pageWindows } from '#desktop/toolkit/windows/windowGroup';
import { widgetFactory } from '#desktop/widgets/building/widgetFactory';
import type { MultiViewHeader } from '#desktop/widgets/header/headerTypes';
import { QMM } from '#desktop/widgets/multiView/multiViewModel';
import type { MultiView } from '#desktop/widgets/multiView/multiViewTypes';
import { column } from '#server/builders/widgets';
import { parcelList } from '#server/features/gallery/parcels';
import { type Market, openMarket } from '../market/market';

const grouped = { FLD_GROUPABLE_IND: 'Y', FLD_GROUPED_IND: 'Y', FLD_POS_IN_GROUP: '1' };

const list = parcelList('L1', 'PAGING', {
  view: {
    VIEW_ID: 'V1',
    VIEW_DISPLAY_NM: 'LBL_L1',
    FLD_TOOLS_LIST: 'gear',
    FLD_COLUMN_LIST: [
      column('CITY'),
      column('AMT', 'float'),
      column('ACC_GR_NAME', 'string', grouped),
    ],
  },
  accountGroups: [
    { ACC_GR_ID: '-1', ACC_GR_NAME: 'All' },
    { ACC_GR_ID: 'G1', ACC_GR_NAME: 'Savings' },
    { ACC_GR_ID: 'G2', ACC_GR_NAME: 'Loans' },
  ],
});

/**
 * Loading a view shows up as this request, so its count tells whether a choice went to the server.
 */
const loading = { INPUT_ACTION: 'INIT_VIEW' };
const openingWindow = { INPUT_ACTION: 'INIT_HEADER_ACTION' };

let market: Market;
let frame: Panel;
let header: MultiViewHeader;

const button = (name: string) => page.getByRole('button', { name, exact: true });
const city = () => page.getByRole('checkbox', { name: 'City' });
const viewSelector = () => page.getByRole('combobox', { name: 'View', exact: true });
/**
 * Reads the registered component, and gives undefined while there is none, so a wait around it can
 * try again. The value is a group's id: "-1" for All, "G1" for Savings.
 */
const chosenGroups = () => (byId('ACCOUNT_GRP') as unknown as ItemSelector | undefined)?.getValue();

async function chooseView(name: string): Promise<void> {
  await viewSelector().click();
  await page.getByRole('option', { name, exact: true }).click();
}

/** Saves a view for the accounts of the group "G1". */
const saveView = () =>
  new Promise((callback) => {
    // Keeps the three columns and the grouping of V1, so the account group is what sets the two
    // views apart: "G1" here against "-1" there.
    const settings = {
      VIEW_NAME: 'Mine',
      COLUMNS_GROUP: 'CITY,AMT,ACC_GR_NAME',
      GROUP_BY: 'ACC_GR_NAME',
      ACCOUNT_GRP: 'G1',
    };
    request({
      params: {
        INPUT_ACTION: 'PREF_SAVE_NEW_ACTION',
        PAGE_CODE_TYPE: 'VDF_CODE',
        WIDGET_ID: 'L1',
        VIEW_ID: 'V1',
        JSON_DATA: JSON.stringify(settings),
      },
      callback,
    });
  });

beforeEach(async () => {
  await page.viewport(1280, 800);
  market = await openMarket({ widgets: [list] }, 'desk1');
  // Comes before the widget is built, so that the view is already on the server when the header
  // asks for its data.
  await saveView();
  const widget = widgetFactory.getWidget({ WIDGET_ID: 'L1' });
  widget.setParentHeight?.(400);
  frame = new Panel({ title: 'List', items: [widget.mv], renderTo: document.body });
  header = await vi.waitFor(() => {
    // The header appears some time after the widget, so the search is repeated; the failing
    // expectation is what makes waitFor try again.
    const [found] = (widget.mv as MultiView).find('id', 'L1_MVH');
    expect(found).toBeDefined();
    return found as unknown as MultiViewHeader;
  });
  await vi.waitFor(() => expect(header.getGridCmp()).toBeDefined());
  const menu = header.getPreferenceMenuItems();
  menu?.showAt(frame.element);
  // With the pointer, the press could come while the list behind the menu is still taking the focus.
  (page.getByRole('menuitem', { name: 'Preferences' }).element() as HTMLElement).click();
  await expect.element(viewSelector()).toBeVisible();
});

afterEach(async () => {
  // The message of a late answer would open in the next test.
  await market.untilAnswered();
  // Walks a copy, because the list of windows can change while they are destroyed.
  for (const open of [...pageWindows.windows]) open.destroy();
  frame.destroy();
  // QMM outlives a test. Without this, the next test could start with the description of V1 that
  // this one has left.
  QMM.deleteViewMeta('V1');
});

test('each view has its own groups of accounts, and only a view of the user can be saved in place', async () => {
  expect(document.getElementById('PREF_WINDOW_TITLE')).toBeVisible();
  expect(chosenGroups()).toBe('-1');
  await expect.element(button('Save')).not.toBeInTheDocument();
  await chooseView('Mine');
  // The group follows once the view has been loaded. Saving earlier could still send the "-1" of
  // V1.
  await vi.waitFor(() => expect(chosenGroups()).toBe('G1'));
  await button('Save').click();
  const [saving] = await market.untilRequested({
    INPUT_ACTION: 'PREF_SAVE_ACTION',
    PAGE_CODE_TYPE: 'VDF_CODE',
  });
  expect(JSON.parse(saving?.fields.JSON_DATA ?? '')).toMatchObject({ ACCOUNT_GRP: 'G1' });
  await market.untilAnswered();
});

test('the user is asked before a change is lost, and No keeps it', async () => {
  await city().click();
  await chooseView('Mine');
  await button('No').click();
  await expect.element(viewSelector()).toHaveValue('LBL_L1');
  await expect.element(city()).not.toBeChecked();
  // The question has to come before the view is asked for, so a No leaves no loading request
  // behind.
  expect(await market.requests(loading)).toEqual([]);
  await button('Cancel').click();
  // This No answers the question that Cancel brings up, and the window stays with the change in
  // it.
  await button('No').click();
  await expect.element(city()).not.toBeChecked();

  await chooseView('Mine');
  await button('Yes').click();
  await expect.element(viewSelector()).toHaveValue('Mine');
  // The tick is back because the fields now show the saved settings of "Mine", not the change that
  // was made to V1.
  await expect.element(city()).toBeChecked();
  // Nothing has changed since "Mine" was loaded, so Cancel closes the window without a question.
  await button('Cancel').click();
  expect(pageWindows.windows).toEqual([]);
});

test('a choice in a list counts as a change, too', async () => {
  await page.getByRole('combobox', { name: 'Direction' }).click();
  await page.getByRole('option', { name: 'Descending' }).click();
  await page.getByRole('combobox', { name: 'Open with this view' }).click();
  await page.getByRole('option', { name: 'No', exact: true }).click();
  await button('Cancel').click();
  // That there is a Yes to click shows that the window has noticed the choices; without changes,
  // Cancel would close it at once.
  await button('Yes').click();
  expect(pageWindows.windows).toEqual([]);
});

test('a view that does not come can be chosen again', async () => {
  // The failure lasts until recover is called. In between, the selector has to go back to the view
  // on show, or "Mine" would already stand there and couldn't be chosen anew.
  const recover = await market.answer(loading, { status: 500 });
  await chooseView('Mine');
  await button('OK').click();
  await expect.element(viewSelector()).toHaveValue('LBL_L1');
  await recover();
  await chooseView('Mine');
  await expect.element(viewSelector()).toHaveValue('Mine');
});

test('a view is loaded again once when the user chooses the one on show', async () => {
  await chooseView('LBL_L1');
  await market.untilRequested(loading);
  // Waiting for the answer matters: otherwise the second choice might be dropped merely because
  // the first was still under way.
  await market.untilAnswered();
  await chooseView('LBL_L1');
  await market.untilAnswered();
  expect(await market.requests(loading)).toHaveLength(1);
  expect(pageWindows.windows).toHaveLength(1);
});

test('Escape asks before changes are lost', async () => {
  await city().click();
  await userEvent.keyboard('{Escape}');
  await button('No').click();
  expect(pageWindows.windows).toHaveLength(1);
  // The No has kept the change, so a second Escape has to ask again.
  await userEvent.keyboard('{Escape}');
  await button('Yes').click();
  expect(pageWindows.windows).toEqual([]);
});

test('nothing of the window stays on the page', async () => {
  // Counts the elements of the whole document, so leftovers from any part of the window are
  // noticed. The first count is taken after one window has closed, which keeps things that are
  // made once and then reused out of the comparison.
  const count = () => document.querySelectorAll('*').length;
  await button('Cancel').click();
  const before = count();
  for (let round = 0; round < 3; round += 1) {
    header.openPreferences();
    await expect.element(viewSelector()).toBeVisible();
    await button('Cancel').click();
  }
  // The list behind the window may still show its loading sign.
  await vi.waitFor(() => expect(count()).toBeLessThanOrEqual(before));
  // The count covers elements alone; this line finds a field that is still registered as a
  // component after its window has gone.
  expect(byId('CITY')).toBeUndefined();
});

test('the window opens once, and goes with its widget', async () => {
  // Nothing has been changed, so Escape closes the window from the setup without asking, and the
  // calls below start with none open.
  await userEvent.keyboard('{Escape}');
  // With its answer held back, the first call is still unfinished when the second arrives. One
  // window after the release shows that the two were joined.
  const release = await market.hold(openingWindow);
  header.openPreferences();
  header.openPreferences();
  // The widget and the first window have also sent this request.
  await market.untilRequested(openingWindow, 3);
  await release();
  await vi.waitFor(() => expect(pageWindows.windows).toHaveLength(1));
  header.destroy();
  expect(pageWindows.windows).toEqual([]);
});
