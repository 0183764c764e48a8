/*
 * Tests the report workspace on a touch screen: defining, saving, running, downloading, scheduling
 * and deleting reports. openReports starts an app for each test and returns it together with
 * locators and actions that share one page. Most actions end in a message, and confirm has to
 * close it before the next step, because it lies over the form. The tests compare these messages
 * with the server's own texts, and use its request log to show what was sent, or that nothing was.
 * Held and replaced answers create the failures and delays.
 */
import type { BrowserContextOptions, Locator } from 'playwright-core';
import { expect, it, onTestFinished } from 'vitest';
import { reports as feature } from '#server/features/reports/index';
import { openApp } from './app';
import { tapPause } from './tapPause';

/**
 * The expected messages are looked up here instead of being repeated in the tests, so a changed
 * wording needs no change below.
 */
const framework = feature.texts?.framework ?? {};

async function openReports(context?: BrowserContextOptions) {
  const app = await openApp({}, { hasTouch: true, ...context });
  onTestFinished(app.close);
  const { page, server } = app;
  await app.startAtHome({}, '#WORKSPACE_ID=INF_REPORT');
  const hint = page.getByText('Choose a report to open it.');
  await hint.waitFor();

  const node = (name: string) => page.locator(`[data-item-value="${name}"]`);
  const field = (itemId: string) => page.locator(`[name="${itemId}"]`);
  const box = (itemId: string, key: string) => page.locator(`[name="${itemId}"][value="${key}"]`);
  // A locator is resolved on each use, so this means the last dialog window at that moment, not
  // the one that was there at the start.
  const dialog = page.locator('.vq-dialog-window').last();
  const answer = (name: string) => dialog.getByRole('button', { name, exact: true }).tap();
  return {
    ...app,
    hint,
    node,
    field,
    box,
    answer,
    filters: page.locator('[name="REPORT_FILTER_COMPOSITE"]:visible'),
    runs: page.locator('[data-widgetid="WGT_GEN_REPORT"] [data-grid-records]'),
    // Gives the fields in the order of sending, so index 0 is the oldest request of that action.
    sent: (name: string) =>
      server.requests.map(({ fields }) => fields).filter((one) => one.INPUT_ACTION === name),
    async open(name: string) {
      await node(name).tap();
      await expect.poll(() => field('REPORT_NAME').inputValue()).toBe(name);
      // Other fields may still be getting their values, and the rows of filters are drawn after the form.
      await app.atRest();
    },
    /** On a phone the form's buttons are in a menu. */
    async press(buttonId: string) {
      const more = page.locator('.vq-report-form .vq-bbar-small__more');
      // isVisible answers at once and doesn't wait, so the form's bar must already be drawn when
      // press is called.
      if (await more.isVisible()) await more.tap();
      await page.locator(`[data-item-id=${buttonId}]:visible`).tap();
    },
    /** Returns the lines of the dialog's message, and closes the dialog. The next one may look the same. */
    async confirm(button = 'OK') {
      // A handle stays with this one element. A locator would move on to a following dialog with
      // the same look, and the wait for it to hide would not end.
      const message = await dialog.locator('.vq-modal__text').elementHandle();
      const text = await message.innerText();
      await answer(button);
      await message.waitForElementState('hidden');
      // The next tap may be for a row that was below the button.
      await page.waitForTimeout(tapPause);
      // The message "Name : Sales", a line break and "Status : Finished" becomes an array of two
      // strings.
      return text.trim().split(/\n+/);
    },
    async addFilter(column: string, criterion: string, value: string) {
      await field('REPORT_FILTER_COLUMN').selectOption(column);
      await field('REPORT_FILTER_CRITERIA').selectOption(criterion);
      await field('REPORT_FILTER_VALUE').fill(value);
      await field('REPORT_FILTER_ADD_BTN').tap();
    },
    /** Chooses an entry of the menu that opens after a long press. */
    async choose(target: Locator, menuId: string) {
      await target.evaluate((element) => element.scrollIntoView({ block: 'center' }));
      // Scrolling may set off more work, and the position read next must still hold when the
      // finger goes down.
      await app.atRest();
      const { x = 0, y = 0 } = (await target.boundingBox()) ?? {};
      // A tap from the library lifts the finger at once. Raw touch events let it stay down until
      // the menu has opened.
      const touch = await app.context.newCDPSession(page);
      const touchPoints = [{ x: x + 20, y: y + 20 }];
      await touch.send('Input.dispatchTouchEvent', { type: 'touchStart', touchPoints });
      const entry = page.locator(`[data-context-id="${menuId}"]:visible`);
      await entry.waitFor();
      // The protocol requires an empty list of points when the last finger is lifted.
      await touch.send('Input.dispatchTouchEvent', { type: 'touchEnd', touchPoints: [] });
      await entry.tap();
    },
  };
}

it('a seller defines a report, and keeps what they typed until it is saved', async () => {
  const reports = await openReports();
  const { page, server, field, box, filters, press, confirm, addFilter, sent } = reports;
  await reports.open('Orders');
  await field('REPORT_NAME').fill('');
  // Each tap inverts a box. The message below names the columns as missing, which holds only if no
  // box is left checked.
  for (const column of await field('REPORT_SELECTED_COLS').all()) await column.tap();
  await press('BTN_SAVE_EDIT');
  expect(await confirm()).toEqual([framework.MSG_MANDATORY_ATTRIBUTES, 'Name', 'Columns']);
  expect(sent('SAVE_REPORT')).toEqual([]);

  await addFilter('VALUE', '>', '12x');
  expect(await confirm()).toEqual([framework.MSG_INVALID_VALUE]);
  expect(await filters.count()).toBe(0);
  await addFilter('VALUE', '>', '10000');
  // A column takes one filter, so the second for VALUE is refused. The typed 20000 stays in its
  // field, and the list keeps its single entry.
  await addFilter('VALUE', '<', '20000');
  expect(await confirm()).toEqual(['Filter for this column is already exists!']);
  expect(await field('REPORT_FILTER_VALUE').inputValue()).toBe('20000');
  expect(await filters.count()).toBe(1);

  await field('REPORT_NAME').fill('Sales');
  // Another report is chosen while "Sales" is unsaved. Cancel answers the question about that, and
  // the typed name stays.
  await reports.node('Shipments').tap();
  await confirm('Cancel');
  expect(await field('REPORT_NAME').inputValue()).toBe('Sales');
  await box('REPORT_SELECTED_COLS', 'CITY').tap();
  await press('BTN_SAVE_EDIT');
  // Saving also looks at the filter that is still being entered. VALUE with 20000 is there from
  // the refused attempt, so it clashes with the filter in the list until the column goes back to
  // its first option.
  expect(await confirm()).toEqual(['Filter for this column is already exists!']);
  expect(sent('SAVE_REPORT')).toEqual([]);
  await field('REPORT_FILTER_COLUMN').selectOption({ index: 0 });
  const save = { INPUT_ACTION: 'SAVE_REPORT' };
  // The first reply is a refusal whose markup has to appear as plain text. The second is a lost
  // connection, after which nobody can tell whether the report was saved, so the message asks the
  // user to check.
  const failures = [
    [{ json: { success: 'false', ERR_MESS: '<b>Taken</b>' } }, '<b>Taken</b>'],
    [
      { drop: true },
      'No answer has arrived, but this may have gone through. Please check before you try again.',
    ],
  ] as const;
  for (const [reply, message] of failures) {
    const undo = server.answer(save, reply);
    await press('BTN_SAVE_EDIT');
    expect(await confirm()).toEqual([message]);
    // Takes the reply back, so that the next round, and the successful save after the loop, don't
    // get it again.
    undo();
    expect(await page.locator('.modal').count()).toBe(0);
    expect(await field('REPORT_NAME').inputValue()).toBe('Sales');
    expect(await filters.count()).toBe(1);
  }
  // The oldest save request comes from the first round, as the attempts before the loop sent none.
  const [request] = sent('SAVE_REPORT');
  expect(request).toMatchObject({
    PAGE_CODE_TYPE: 'RDF_CODE',
    PRODUCT_NAME: 'VUSER',
    INPUT_PRODUCT: 'VUSER',
    INPUT_SUB_PRODUCT: 'REPORTS',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
  });
  // Arrays must match in length here, so this also shows that the refused filter with 20000 was
  // not sent.
  expect(JSON.parse(request?.JSON_DATA ?? '').reportDetails).toMatchObject([
    {
      REPORT_ID: '',
      SYSTEM_REPORT_ID: 'SYS_ORDERS',
      REPORT_NAME: 'Sales',
      REPORT_SELECTED_COLS: ['CITY'],
      REPORT_FILTER_LIST: [{ FILTERCOLUMN: 'VALUE', FILTERCRITERIA: '>', DATA: '10000' }],
    },
  ]);

  await press('BTN_SAVE_EDIT');
  expect(await confirm()).toEqual([framework.MSG_REPORT_SAVE_SUCCESS]);
  await reports.hint.waitFor();
  await reports.open('Sales');
  expect(await field('REPORT_NAME').isEditable()).toBe(false);
  expect(await filters.count()).toBe(1);

  server.answer(save, { json: { success: 'true', LBL_SIMULATION_MODE_SUCCESS_MESSAGE: 'Y' } });
  await press('BTN_SAVE_EDIT');
  expect(await confirm()).toEqual([
    framework.MSG_SIMULATION_MODE_MESSAGE,
    framework.MSG_REPORT_SAVE_SUCCESS,
  ]);
  // The dropped connection leaves a network error of the browser in the list, which is expected in
  // this test.
  expect(reports.errors.filter((error) => !error.includes('net::'))).toEqual([]);
});

it('a button that is pressed while its form is loading waits for the form', async () => {
  const { page, server, node, press, confirm, sent } = await openReports();
  const release = server.hold({ INPUT_ACTION: 'INIT_FORM_HEADER_ACTION' });
  await node('Orders').tap();
  // The button bar is there before the form's data. press needs it, because it decides without
  // waiting whether the menu has to be opened.
  await page.locator('.vq-report-form .vq-bbar-small__more').waitFor();
  await press('BTN_RUN');
  release();
  expect(await confirm()).toEqual([framework.MSG_REPORT_RUN_SUCCESS]);
  // Exactly one request: the early press is neither lost nor repeated.
  expect(sent('RUN_REPORT')).toHaveLength(1);
});

it('a seller runs a report, fetches its file and deletes it', async () => {
  const reports = await openReports();
  const { page, field, node, runs, press, confirm, choose, sent } = reports;
  await reports.open('Orders');
  await field('REPORT_NAME').fill('Sales');
  await press('BTN_SAVE_EDIT');
  await confirm();
  await reports.open('Sales');
  await press('BTN_RUN');
  // The new run is listed while the message is still open, so the count comes before confirm.
  await expect.poll(() => runs.count()).toBe(4);
  expect(await confirm()).toEqual([framework.MSG_REPORT_RUN_SUCCESS]);
  await reports.hint.waitFor();

  await runs.first().getByText('Finished').tap();
  expect(await confirm()).toEqual(['Name : Sales', 'Reference : 5004', 'Status : Finished']);
  await runs.getByText('Failed').tap();
  // The first two lines, name and reference, are cut off, which leaves the status and the reason.
  expect((await confirm()).slice(2)).toEqual([
    'Status : Failed',
    'Message : The archive was not available.',
  ]);

  // Opens the menu with the icon in the row, while choose above does so with a long press.
  const chooseForFirst = async (menuId: string) => {
    await runs.first().locator('[data-icon-action=context]').tap();
    await page.locator(`[data-context-id="${menuId}"]:visible`).tap();
  };
  await chooseForFirst('RUN_NOW');
  expect(await confirm()).toEqual([`${framework.MSG_REPORT_RUN_NOW_SUCCESS} 5005`]);
  expect(sent('RUN_REPORT_INSTANCE')).toMatchObject([
    { PRODUCT_NAME: 'VUSER', INPUT_PRODUCT: 'VUSER', REPORT_INSTANCE_ID: '5004' },
  ]);
  await expect.poll(() => runs.count()).toBe(5);

  // Set up before the download begins, or its response could be missed. It listens to the whole
  // context, so a response for another page of it counts too.
  const file = new Promise<string>((resolve) =>
    reports.context.on('response', (response) => {
      if (response.url().includes('FileAttach')) resolve(response.headers()['content-type'] ?? '');
    }),
  );
  await chooseForFirst('DOWNLOAD');
  expect(await file).toBe('application/pdf');
  await page.evaluate(`new vq.informationRpt.InfoRptBtnListener().getDownloadReport('42', {
    record: { data: { REPORT_NAME: 'A&amp;B', FORMAT_NAME: 'PDF' } },
  })`);
  // Index 1 is the second download, after the one from the menu. The reference in the name is
  // decoded, so "A&amp;B" with 42 gives A&B_42.pdf in the archive and A&B42.pdf for the user.
  // toEqual also rules out further fields.
  await expect
    .poll(() => sent('FILEATTACH_DOWNLOAD_ACTION')[1])
    .toEqual({
      PAGE_CODE_TYPE: 'RDF_CODE',
      PRODUCT_NAME: 'VARNEL',
      INPUT_SUB_PRODUCT: 'VARNEL',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_ACTION: 'FILEATTACH_DOWNLOAD_ACTION',
      DOWNLOAD_FILENAME: 'A&B_42.pdf',
      TRANS_REF_NO_DOWNLOAD: '42',
      CLIENT_DOWNLOAD_FILENAME: 'A&B42.pdf',
      PUBLISHED_REP_ARCHIEVED_PATH: 'reports/archive',
      FILE_TYPE: 'pdf',
    });
  await page.bringToFront();

  const alerts: string[] = [];
  // These are the browser's own dialogs, which block the page until they are answered. Once there
  // is a listener, the library no longer dismisses them by itself.
  page.on('dialog', (alert) => {
    alerts.push(alert.message());
    return alert.accept();
  });
  await choose(node('Orders'), 'DELETE_REPORT');
  await expect.poll(() => alerts).toEqual([framework.MSG_CANNOT_DEL_SYSTEM_RPT]);
  await choose(node('Sales'), 'DELETE_REPORT');
  expect(await confirm('Cancel')).toEqual([framework.CONFIRM_MSG_REPORT_DELETE]);
  expect(sent('DELETE_REPORT')).toEqual([]);

  // With another report open, deleting "Sales" must leave the form as it is. Deleting the open
  // report itself then leads back to the hint.
  await reports.open('Large shipments');
  await choose(node('Sales'), 'DELETE_REPORT');
  // The first confirm agrees to the deletion, the second closes the message about its result.
  await confirm();
  expect(await confirm()).toEqual([framework.MSG_REPORT_DELETE_SUCCESS]);
  await node('Sales').waitFor({ state: 'detached' });
  expect(await field('REPORT_NAME').inputValue()).toBe('Large shipments');
  await choose(node('Large shipments'), 'DELETE_REPORT');
  await confirm();
  await confirm();
  await reports.hint.waitFor();
  expect(reports.errors).toEqual([]);
});

it('a seller schedules a report on their third visit, and finds the schedule again', async () => {
  const reports = await openReports();
  const { page, server, field, box, hint, press, confirm, sent } = reports;
  // openReports was the first visit, so the loop makes the second and third. The values only
  // number them.
  for (const _ of [2, 3]) {
    await page.evaluate("location.hash = '#WORKSPACE_ID=NEW_SELLER_DASHBOARD'");
    await hint.waitFor({ state: 'hidden' });
    await page.getByRole('link', { name: 'Reports', exact: true }).tap();
    await hint.waitFor();
  }
  // Counts how often the form is initialized. More than one for a single opening would mean that
  // earlier visits had left something behind that still reacts.
  await page.evaluate(`
    globalThis.openings = 0;
    VWEH.registerHandler('REPORT_DEF_FORM_APP', 'forminitialized', () => { openings++; });`);
  await reports.open('Shipments');
  await reports.atRest();
  expect(await page.evaluate('openings')).toBe(1);

  await field('REPORT_NAME').fill('Monthly');
  await press('BTN_SCHEDULE_REPORT');
  await confirm();
  await box('RPT_SCH_FREQ_MONTHLY', 'MLY').tap();
  await box('RPT_SCH_FREQ_MONTHLY_DATE', '15').tap();
  // The width would grow beyond 360 if a part of the schedule form stuck out at the side.
  expect(await page.evaluate('document.documentElement.scrollWidth')).toBe(360);
  const release = server.hold({ INPUT_ACTION: 'SAVE_SCHEDULE_REPORT' });
  await page.getByRole('button', { name: 'Save schedule' }).tap();
  // While the save is pending, Cancel must not close the dialog, so one is still counted before
  // the answer is released.
  await page.getByRole('button', { name: 'Cancel' }).tap();
  expect(await page.getByRole('dialog').count()).toBe(1);
  release();
  expect(await confirm()).toEqual([framework.MSG_REPORT_SCHEDULE_SUCCESS]);
  await hint.waitFor();
  expect(await page.locator('.modal').count()).toBe(0);

  await reports.atRest();
  await reports.open('Monthly');
  await press('BTN_DELETE');
  // Cancel keeps the schedule, and the form opened next has to show day 15 as it was saved.
  expect(await confirm('Cancel')).toEqual([framework.CONFIRM_MSG_SCHEDULE_REPORT_DELETE]);
  await press('BTN_SCHEDULE_REPORT');
  await confirm();
  expect(await box('RPT_SCH_FREQ_MONTHLY_DATE', '15').isChecked()).toBe(true);
  // Opening the saved schedule again must not send it a second time.
  expect(sent('SAVE_SCHEDULE_REPORT')).toHaveLength(1);
  expect(reports.errors).toEqual([]);
});

it('an unknown button leaves the form at once, and no tool closes the widget around it', async () => {
  const { page, hint, open, press, server } = await openReports();
  await open('Orders');
  const host = page.locator('[data-widgetid="REPORT_DEF_EMPTY_APP"]');
  expect(await host.locator('[data-item-id=portlet_closeTool]').count()).toBe(0);
  // Gives the reset buttons an id that the app doesn't know, so that pressing one takes the path
  // for unknown buttons.
  await host.locator('[data-item-id=BTN_RESET]').evaluateAll((buttons) => {
    for (const button of buttons) button.setAttribute('data-item-id', 'BTN_OTHER');
  });
  await press('BTN_OTHER');
  await hint.waitFor();
  // Leaving the form this way must not send a report action.
  expect(server.requests.filter(({ fields }) => fields.PAGE_CODE_TYPE === 'RDF_CODE')).toEqual([]);
});
