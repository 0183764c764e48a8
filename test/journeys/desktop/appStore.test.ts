/*
 * Takes a user through the store in which workspaces are built, changed and removed, and compares
 * the requests that reach the server with what the desk shows. The sample server is told to hold,
 * refuse or drop single kinds of request, which the constants below pick out by their action. The
 * first journey creates a workspace and deletes it again; the second starts with ready-made ones
 * and checks which of them may be changed. Both run in a fixed order, as each step builds on the
 * state that the last one left.
 */
import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { layout, slot, workspace } from '#server/builders/workspaces';
import type { Reply } from '#server/core/transport/replies';
import type { SampleServerOptions } from '#server/sampleServer';
import { expectNoLeftovers } from '../leftovers';
import { type Desk, openDesk } from './deskStage';

const opening = { INPUT_ACTION: 'ACTION_APPSTORE_INIT_ACTION' };
const saving = { INPUT_ACTION: 'ACTION_APPSTORE_SAVE' };
const deleting = { INPUT_ACTION: 'ACTION_APPSTORE_DELETE' };

let desk: Desk;
let page: Page;

async function start(options?: SampleServerOptions): Promise<void> {
  desk = await openDesk(options);
  ({ page } = desk);
}

afterEach(() => desk.close());

const button = (name: string) => page.getByRole('button', { name, exact: true });
const control = (itemId: string) => page.locator(`[data-item-id="${itemId}"]`);
const panel = (name: string) => control(name);
const action = () => control('storeBtnAction');
const nameField = () => panel('propertyPanel').getByRole('textbox');

/**
 * Gives the fields of the matching requests so far, oldest first, so its length tells how many
 * presses really led to a request.
 */
const sent = (match: { INPUT_ACTION: string }) =>
  desk.server.requests
    .map(({ fields }) => fields)
    .filter((fields) => fields.INPUT_ACTION === match.INPUT_ACTION);

/** Returns the names on the cards, column by column. */
const chosen = () => panel('selectedWidgetPanel').locator('h4').allInnerTexts();

async function press(name: string): Promise<void> {
  await button(name).click();
  await desk.atRest();
}

async function add(widget: string): Promise<void> {
  const card = panel('availableWidgetPanel').locator('.vq-store-card', { hasText: widget });
  await card.getByRole('button', { name: 'Add' }).click();
  await desk.atRest();
}

/** Closes a message, which must be the only one. */
async function acknowledge(text: string): Promise<void> {
  // Only dialogs with an OK button count as messages, so other open windows don't disturb the
  // check that there is just one.
  const message = page.getByRole('dialog').filter({ has: control('dialogBtnOk') });
  await message.getByText(text, { exact: true }).waitFor();
  expect(await message.count()).toBe(1);
  await message.getByRole('button', { name: 'OK', exact: true }).click();
  // The wait for its removal keeps the next call from finding this message again.
  await message.waitFor({ state: 'detached' });
}

it('a user builds a workspace, mends what the server refuses, and removes it again', async () => {
  await start();
  const { server, atRest } = desk;
  // The answer that fills the store is held, so that the action button can be pressed before there
  // is anything to save.
  const release = server.hold(opening);
  const asked = server.next(opening);
  await button('New workspace').click();
  const { fields } = await asked;
  expect(fields).toMatchObject({ PAGE_CODE_TYPE: 'WSDF_CODE' });
  expect(fields).not.toHaveProperty('WORKSPACE_ID');
  // A dispatched event skips Playwright's wait for a button that can be clicked, so the press
  // really happens while the store is still loading. It must not send a save.
  await action().dispatchEvent('click');
  release();
  await atRest();
  expect(sent(saving)).toEqual([]);

  await add('Latest invoices');
  await add('Receipts by buyer');
  await press('Charts');
  await add('Sales by city');
  await panel('selectedWidgetPanel').getByText('(3)').waitFor();
  await press('Two-column');
  const card = panel('selectedWidgetPanel').locator('.vq-store-card').first();
  // Just this card is moved to the left; the other two are expected on the right in the saved
  // layout.
  await card.getByRole('button', { name: 'Move', exact: true }).click();
  await press('Left');
  await nameField().fill('My corner');

  const cards = ['Latest invoices', 'Receipts by buyer', 'Sales by city'];
  const lost =
    'No answer has arrived, but this may have gone through. Please check before you try again.';
  // The server can say no in different shapes: with a message, whose tags must show as plain
  // characters, or with a list of validation errors. An answer that can't be read leaves open
  // whether the save went through, so its text asks the user to check.
  const refusals: [text: string, reply: Reply][] = [
    ['<b>Taken</b>', { json: { success: 'false', ERR_MESS: '<b>Taken</b>' } }],
    ['Too long', { json: { response: { VALIDATION_ERROR: ['Too long', 'x'] } } }],
    [lost, { text: 'Busy' }],
  ];
  for (const [text, reply] of refusals) {
    server.answer(saving, { ...reply, times: 1 });
    // Both clicks run within one script, before any answer can arrive. The second must be stopped
    // at once, so six clicks give three requests. Two separate Playwright clicks would leave time
    // in between.
    await action().evaluate((element: HTMLElement) => {
      element.click();
      element.click();
    });
    await acknowledge(text);
    expect([await nameField().inputValue(), await chosen()]).toEqual(['My corner', cards]);
  }
  // An immediate second press sends nothing.
  expect(sent(saving)).toHaveLength(refusals.length);
  // Here the request gets no answer at all, which must lead to the same text as an unreadable one.
  // The answer stays in force until restore is called.
  const restore = server.answer(saving, { drop: true });
  await action().click();
  await acknowledge(lost);
  restore();

  const answerSave = server.hold(saving);
  const arrival = server.next(saving);
  await action().click();
  // Escape has to come after the request has arrived and before its answer, so the test waits for
  // the one and holds the other.
  await arrival;
  // The user isn't told that the design will be lost while it is being saved.
  await page.keyboard.press('Escape');
  answerSave();
  await page.getByText('The workspace was saved.').waitFor();
  expect(await page.getByText('What you entered will be lost.').count()).toBe(0);
  const [last] = sent(saving).toReversed();
  expect(last).toMatchObject({ JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA' });
  // The shares are taken out because only their number and their sum are fixed. A value of '40,60'
  // would give two shares and 100.
  const { PROPORTION, ...layout } = JSON.parse(last?.JSON_DATA ?? '').CHILD_LAYOUTS[0];
  const entry = (WIDGET_ID: string, POSITION: number) => ({ WIDGET_ID, POSITION });
  // The comparison is complete, so a workspace id would make it fail: a new workspace is sent
  // without one.
  expect(JSON.parse(last?.JSON_DATA ?? '')).toEqual({
    WORKSPACE_DISPLAY_NM: 'My corner',
    WORKSPACE_LAYOUT: 'STACK',
    CHILD_LAYOUTS: [expect.anything()],
  });
  // Positions start at 1 in each column, and a column without widgets is still sent, as an empty
  // list.
  expect(layout).toMatchObject({
    LAYOUT_CATAGORY: 'TWO-COLUMN',
    CHILD_WIDGETS: {
      LEFT: [entry('LATEST_INVOICES_APP', 1)],
      CENTER: [],
      RIGHT: [entry('RECEIPTS_APP', 1), entry('SALES_BY_CITY_APP', 2)],
    },
  });
  const shares: number[] = PROPORTION.split(',').map(Number);
  expect([shares.length, shares.reduce((sum, one) => sum + one)]).toEqual([2, 100]);

  const reloaded = page.waitForEvent('load');
  await acknowledge('The workspace was saved.');
  await reloaded;
  await page.getByRole('tab', { name: 'My corner', selected: true }).waitFor();
  // Widgets with the same left edge are in the same column, so this checks the layout as it is
  // drawn and not just as it was saved.
  const left = async (widgetId: string) => (await desk.frame(widgetId).boundingBox())?.x;
  await expect
    .poll(desk.widgets)
    .toEqual(['LATEST_INVOICES_APP', 'RECEIPTS_APP', 'SALES_BY_CITY_APP']);
  expect(await left('RECEIPTS_APP')).toBe(await left('SALES_BY_CITY_APP'));
  expect(await left('RECEIPTS_APP')).toBeGreaterThan((await left('LATEST_INVOICES_APP')) ?? 0);

  await control('delete-workspace').click();
  const loadedAgain = page.waitForEvent('load');
  await press('Remove');
  await page.getByText('The workspace was deleted.').waitFor();
  // The message is closed by key this time, and the page must load again just as it does after OK.
  await page.keyboard.press('Escape');
  await loadedAgain;
  await page.getByRole('tab', { name: 'Notices' }).waitFor();
  expect(sent(deleting)).toMatchObject([{ WORKSPACE_ID: 'USER_WS_1' }]);
  expect(await page.getByRole('tab', { name: 'My corner' }).count()).toBe(0);
});

/** Builds one of the user's own workspaces, whose layouts have the same widgets. */
const own = (name: string, ...layoutIds: string[]) =>
  workspace(
    `${name}_WS`,
    layoutIds.map((id) =>
      layout(
        id,
        [slot({ id: 'RECEIPTS_APP' }, { BLOCK_POSITION: 'RIGHT' }), slot({ id: 'DESK_TODO_APP' })],
        { LAYOUT_LAYOUT: 'TWO-COLUMN', LAYOUT_PROPORTION: '40,60' },
      ),
    ),
    { SYSTEM_WORKSPACE_IND: 'N', WORKSPACE_DISPLAY_NM: name },
  );

/**
 * Hidden buttons are left out, so the result is what the user can press in the current workspace.
 */
const controls = () =>
  page
    .locator('[data-item-id$=-workspace]:visible')
    .evaluateAll((all) => all.map((one) => (one as HTMLElement).dataset.itemId));

it("only the user's own workspaces change, and keep what the store doesn't offer", async () => {
  const system = workspace('FIXED_WS', [layout('FIXED', [])], { WORKSPACE_DISPLAY_NM: 'Fixed' });
  // The three cases are a workspace of the system, one of the user's own with two layouts, and one
  // with a single layout. They offer nothing, deletion alone, and both changing and deletion.
  await start({ workspaces: [system, own('Several', 'ONE', 'TWO'), own('Single', 'THREE')] });
  expect(await controls()).toEqual([]);
  for (const operation of ['updateAppstore', 'deleteAppstore']) {
    // The first workspace shows no buttons, so the operations are called directly in the page,
    // once their script has loaded. They have to refuse by themselves.
    await page.evaluate(`WUXDOWNLOADMGR.requestScripts(['APPSTORE'], () =>
      varnel.appstore.Jsutil.${operation}())`);
    await acknowledge("This workspace can't be changed.");
  }
  await desk.openTab('Several');
  expect(await controls()).toEqual(['delete-workspace']);
  await desk.openTab('Single');
  expect(await controls()).toEqual(['update-workspace', 'delete-workspace']);

  // Each window is opened and cancelled, which must neither leave anything in the page nor delete
  // the workspace; the last line of the test confirms the latter.
  await expectNoLeftovers(desk, async () => {
    for (const itemId of await controls()) {
      await control(itemId ?? '').click();
      await press('Cancel');
    }
  });

  await control('update-workspace').click();
  await desk.atRest();
  expect(await nameField().inputValue()).toBe('Single');
  // The field has the focus already, so the keyboard is enough.
  await page.keyboard.type(' lists');
  await action().focus();
  await page.keyboard.press('Space');
  await page.getByText('The workspace was saved.').waitFor();
  const [saved] = sent(saving);
  const entry = (WIDGET_ID: string) => ({ WIDGET_ID, POSITION: 1 });
  // Only the name was changed, so the id, the shares and both widgets must come back as they were.
  // DESK_TODO_APP was given no block position and is sent as part of the left column.
  expect(JSON.parse(saved?.JSON_DATA ?? '')).toMatchObject({
    WORKSPACE_ID: 'Single_WS',
    WORKSPACE_DISPLAY_NM: 'Single lists',
    CHILD_LAYOUTS: [
      {
        LAYOUT_CATAGORY: 'TWO-COLUMN',
        PROPORTION: '40,60',
        CHILD_WIDGETS: { LEFT: [entry('DESK_TODO_APP')], RIGHT: [entry('RECEIPTS_APP')] },
      },
    ],
  });
  expect(sent(deleting)).toEqual([]);
});
