/*
 * Checks the incident workspace in a wide window, where the list stands beside the details of the
 * selected incident. `openDesk` fills the shared `stage`, the locators read it when they are
 * called, and `expectSelected` checks that list and details agree. Some tests hold back an answer
 * of the server and release it after the user has moved on, so that a late answer meets a newer
 * choice. A test has to call `openDesk` first, because the hook after it closes the stage and then
 * examines its errors.
 */
import type { Locator } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { openIncidents } from './incidentStage';
import { desk, expectTexts } from './marketStage';

const listId = 'INCIDENT_MASTER_APP';

let stage: Awaited<ReturnType<typeof openIncidents>>;

/** Opens escalated incidents in a wide window. The description of each contains its number. */
async function openDesk(userName: string, address: string): Promise<void> {
  stage = await openIncidents(address, [listId], {
    userName,
    browser: desk,
    facts: { INCIDENT_STATUS: 'EscalatedToZav' },
  });
  for (const one of stage.server.incidents.all) one.INCIDENT_DESC = `Text of ${one.INCIDENT_ID}`;
}

afterEach(async () => {
  // The stage closes before the check, so a failed check does not leave it open. Messages with a
  // status of 500 are left out because one test makes the server answer that way on purpose.
  const { errors, close } = stage;
  await close();
  expect(errors.filter((error) => !error.includes('status of 500'))).toEqual([]);
});

const widget = (id: string): Locator => stage.page.locator(`[data-widgetid="${id}"]`);
const list = () => widget(listId);
/** The marked row, and not the marked page. */
const markedRow = () => list().locator('.ws-list-row[aria-current]');
const row = (incidentId: string) => list().locator('.ws-list-row').filter({ hasText: incidentId });
const details = () => widget('INCIDENT_APP');
/**
 * The name must match exactly. Otherwise `Reject` would also find `Reject incident`, and `Send`
 * would also find `Send SCN`.
 */
const named = (area: Pick<Locator, 'getByRole'>, name: string) =>
  area.getByRole('button', { name, exact: true });
const windows = () => stage.page.getByRole('dialog');

/** Waits until the details show this incident, and only its row is marked. */
async function expectSelected(incidentId: string): Promise<void> {
  await expectTexts(details(), `Text of ${incidentId}`);
  await stage.atRest();
  // The text is checked again after the page has come to rest. A late answer could have replaced
  // the right details just after the first check.
  await expectTexts(details(), `Text of ${incidentId}`);
  const marked = await markedRow().allInnerTexts();
  // Comparing with a list of one entry fails when no row is marked and also when two are. The
  // space after the number keeps 501 from matching a longer number such as 5010.
  expect(marked).toEqual([expect.stringMatching(new RegExp(`^\\s*${incidentId} `))]);
}

it('an administrator goes from incident to incident beside their list', async () => {
  await openDesk('admin2', '#WORKSPACE_ID=INCIDENT_WS');
  const { server, atRest, sent, loads } = stage;
  await expectTexts(markedRow(), /^501 /);
  await named(list(), 'Closed').click();
  await atRest();
  expect(loads(listId).at(-1)?.INCIDENT_STATUS).toBe('Closed');
  await named(list(), 'All').click();
  await expectSelected('501');
  expect(loads(listId).at(-1)?.INCIDENT_STATUS).toBe('');

  expect(await named(details(), 'Previous').isDisabled()).toBe(true);
  await named(details(), 'Next').click();
  await expectSelected('502');
  // The buttons stay within the loaded page of the list. Page one ends with 502, so `Next` is
  // disabled there although page two goes on with 503.
  expect(await named(details(), 'Next').isDisabled()).toBe(true);

  // The answer for the incident that was tapped first arrives last.
  const view = { INPUT_ACTION: 'INCIDENT_VIEW_DETAIL' };
  // Both the hold and the wait are in place before the click, so the request for 501 cannot slip
  // past them.
  const release = server.hold(view, { times: 1 });
  const isAsked = server.next(view);
  await row('501').click();
  await isAsked;
  await row('502').press('Enter');
  // `commentData` is JSON text, so the number is sought together with its quotes. The answer for
  // 501 is released only after the request for 502 has gone out.
  await expect.poll(() => sent(view).at(-1)?.commentData).toContain('"502"');
  release();
  await expectSelected('502');
});

it('each action is sent once, and only a good answer closes its window', async () => {
  await openDesk('admin2', '#WORKSPACE_ID=INCIDENT_WS');
  const { page, server, field, type, atRest, acknowledge, tapTwice, sent, loads } = stage;
  await list().getByText('2', { exact: true }).click();
  await expectSelected('503');
  await row('504').click();
  await expectSelected('504');
  await named(details(), 'Reject').click();
  await type({ COMMENTS: 'No grounds' });
  const reject = named(windows(), 'Reject incident');
  // The two failures differ: one is an HTTP error, the other an answer that arrives but reports an
  // error in its content. Each is given once, so the third click below gets the server's normal
  // answer.
  for (const reply of [{ status: 500 }, { json: { TRANSACTION_ERROR: 'x' } }]) {
    server.answer({ INPUT_ACTION: 'REJECT_INCIDENT' }, { ...reply, times: 1 });
    await reject.click();
    // The second window is the error message above the form. Once it is dismissed, one window must
    // remain, the form with its comment still filled in.
    await windows().nth(1).getByRole('button').last().click();
    await atRest();
    expect(await windows().count()).toBe(1);
    expect(await field('COMMENTS').inputValue()).toBe('No grounds');
  }
  await reject.click();
  await acknowledge('Action posted successfully.');
  await expectSelected('504');
  // The list loads again after the action but stays on page two. If it went back to page one, the
  // row of 504 would be gone.
  expect(loads(listId).at(-1)?.currentPage).toBe('2');
  await expectTexts(row('504'), 'Rejected');

  await row('503').click();
  await expectSelected('503');
  await named(details(), 'Reassign').click();
  await field('PRODUCT_CATEGORY_NEW').selectOption('Furniture->Desks->Office');
  await type({ COMMENTS: 'These are desks' });
  await tapTwice(named(windows(), 'Reassign'));
  await acknowledge('Action posted successfully.');
  await expectSelected('503');
  await named(details(), 'Notify').click();
  await tapTwice(named(windows(), 'Send'));
  await acknowledge('Action posted successfully.');
  await expectSelected('503');
  // The categories to choose from depend on the order.
  const order = { ORDER_NUMBER: 'CN-2026-0002', VERSION: '3.0' };
  // The expected list has one entry, so this also checks that the form was requested once.
  expect(sent({ FORM_ID: 'CATEGORY_FORM' })).toMatchObject([order]);
  // Both buttons were tapped twice above, yet one request each may have gone out.
  for (const action of ['REASSIGN_INCIDENT', 'SEND_NOTIFICATION']) {
    expect(sent({ INPUT_ACTION: action })).toHaveLength(1);
  }

  await named(details(), 'Send SCN').click();
  // The form must be open before the status changes behind it. That way the app still works with
  // the old status when the user sends.
  await named(windows(), 'Send SCN').waitFor();
  // Meanwhile a colleague sends a notice.
  Object.assign(server.incidents.find('503') ?? {}, { INCIDENT_STATUS: 'SCNSENT' });
  const earlier = loads(listId).length;
  await named(windows(), 'Send SCN').click();
  await page.getByRole('heading', { name: 'Information' }).waitFor();
  await acknowledge('Already incident had been Recommended.');
  await atRest();
  expect(await windows().count()).toBe(0);
  // The refusal brings the new status into the details and the row without another load of the
  // list.
  expect(loads(listId)).toHaveLength(earlier);
  for (const part of [details(), row('503')]) await expectTexts(part, 'SCN Sent');
});

it('the next page of the list selects its first incident only when the form for another one has closed', async () => {
  await openDesk('admin2', '#WORKSPACE_ID=INCIDENT_WS');
  const { server, atRest } = stage;
  await row('502').click();
  await expectSelected('502');
  const page = { WIDGET_ID: listId, currentPage: '2' };
  const release = server.hold(page, { times: 1 });
  const isAsked = server.next(page);
  await list().getByText('2', { exact: true }).click();
  await isAsked;
  await named(details(), 'Reject').click();
  await named(windows(), 'Reject incident').waitFor();
  release();
  await row('503').waitFor();
  await atRest();
  // Page two has arrived, but the form for 502 is still open, so the details must not move on to
  // 503 underneath it. Closing the form lets the selection catch up.
  await expectTexts(details(), 'Text of 502');
  await named(windows(), 'Close').click();
  await expectSelected('503');
});

it('a list that loads late leaves the incident to which the user has gone on meanwhile', async () => {
  await openDesk('admin2', '#WORKSPACE_ID=INCIDENT_WS');
  const { server, type, acknowledge } = stage;
  // Starts on 501, triggers a reload whose answer is held, and moves on to 502 before the answer
  // comes. `reload` must cause a load of the list, or the hold would catch nothing.
  const goOnMeanwhile = async (reload: () => Promise<void>) => {
    await row('501').click();
    await expectSelected('501');
    const release = server.hold({ WIDGET_ID: listId }, { times: 1 });
    await reload();
    await named(details(), 'Next').click();
    await expectTexts(details(), 'Text of 502');
    release();
    await expectSelected('502');
  };
  await goOnMeanwhile(async () => {
    await named(details(), 'Respond').click();
    await type({ RESPONSE_MESSAGE: 'Noted' });
    await named(windows(), 'Submit').click();
    await acknowledge('Comment posted successfully.');
  });
  await goOnMeanwhile(() => named(list(), 'Escalated').click());
});

it('the help desk finds an incident by its status, gets the full width for it, and only answers it', async () => {
  await openDesk('helpdesk1', '#WORKSPACE_ID=SELLER_ADMIN_WS');
  const { page, server, atRest } = stage;
  // Only 502 keeps its escalated status, so the search below must remove the row of 501.
  for (const one of server.incidents.all) {
    if (one.INCIDENT_ID !== '502') one.INCIDENT_STATUS = 'Closed';
  }
  const filters = page.locator('[data-icn-action=filter]');
  await page.locator('.dropdown-toggle.flaticon-filter').click();
  await filters.locator('[data-colid=STATUS]').click();
  await page.getByLabel('Status contains').selectOption('Escalated');
  await page.getByRole('button', { name: 'Search' }).click();
  await page.getByRole('row', { name: '501' }).waitFor({ state: 'detached' });
  await atRest();
  await page.getByRole('row', { name: '502' }).click();
  await expectTexts(details(), 'Text of 502');
  await stage.atRest();
  expect((await details().boundingBox())?.width).toBeGreaterThan(1000);
  const buttons = await stage.page.getByRole('button').allInnerTexts();
  // Finding `Respond` shows that the buttons had been drawn, which gives the two absences below
  // their meaning.
  expect(buttons).toContain('Respond');
  expect(buttons).not.toContain('New');
  expect(buttons).not.toContain('Add Attachment');
});
