/*
 * Checks what the diaries of a service do when answers come late, in another order or not at all,
 * for one user who has both the seller's and the consignee's diary. The tests share one stage,
 * which the first of them opens, so they have to run in the order in which they are written: each
 * one finds the page and the list of sent requests as the one before left them. A typical test
 * holds an answer back on the server, goes on using the page, releases the answer, and then
 * compares the fields on the page with what was sent.
 */
import { afterAll, beforeEach, expect, it } from 'vitest';
import { merge } from '#server/core/merge';
import { cars, cleaning, fourthWeek, thirdWeek } from '#server/features/services/testMarket';
import { users } from '#server/users';
import { expectNoLeftovers } from './leftovers';
import { openServices, requests, type ServiceStage } from './serviceStage';

const [seller] = users;

/** A user who sells the service and also receives it. */
const both = merge(seller, {
  workspaces: [...seller.workspaces, 'CONSIGNEE_LOG_DIARY_WS', 'CONSIGNEE_CONSUMABLE_IDENTITY_WS'],
  details: { userDetails: { userId: cleaning.consignee_qev_id } },
});

const { sellersSave, sellersSubmission, consigneesSave } = requests;

/** In March, only the first week is over. */
const march = '19113';
/**
 * The id of a month followed by the number of the week. A row adds three digits to it, so the
 * first row of this week is 191131001.
 */
const earlyMarch = '191131';

let stage: ServiceStage;

/** The tests use the same app, since a start takes longer than most of them. */
beforeEach(async () => {
  // The stage stays set after the first test, so the later ones go on with the page as it is. A
  // test that needs a certain week or screen has to open it itself or rely on the test before it.
  if (stage) return;
  stage = await openServices({ users: [both] });
  await stage.openContract(cleaning.contract_number);
  await stage.button('Log Diary').first().tap();
  // No week is chosen before this, so the wait also shows that the diary opens with the fourth
  // week. The first two tests start from there.
  await cell(`${fourthWeek}001`, '$hours').waitFor();
  await stage.atRest();
});

afterAll(() => stage.close());

/**
 * Both parts go into one attribute: row 191131001 and column $hours give
 * data-pk-id="191131001|id|$hours". As a locator it is looked up anew at each use, so it still
 * works after the table has been drawn again.
 */
const cell = (rowId: string, column: string) =>
  stage.page.locator(`[data-pk-id="${rowId}|id|${column}"]`);

/**
 * Changes only the part of the address after the #, so the browser does not load the page anew and
 * entries that are not saved yet can survive the change of screen.
 */
const open = (workspace: string) =>
  stage.page.evaluate((hash) => location.assign(hash), `#WORKSPACE_ID=${workspace}`);

/** Returns the pairs that name a service in the address of a consignee's screen. */
const pairsOf = (service: typeof cleaning) =>
  `&orderNo=${service.contract_number}&itemId=${service.order_item_id}&consigneeId=${service.consignee_qev_id}`;

/** Returns the rows that one side has sent so far, for each save. */
const savedRows = (save: { LOG_API: string }, field: string): object[][] =>
  stage.sent(save).map((fields) => JSON.parse(fields[field] ?? ''));

it('a change that is made during a save goes into the next one', async () => {
  const { server, acknowledge, atRest } = stage;
  await cell(`${fourthWeek}001`, '$hours').fill('6');
  // Both have to be set up before the tap, or the request could pass before anyone waits for it.
  // The first promise tells that the save has left, the second call keeps its answer back until
  // release.
  const saved = server.next(sellersSave);
  const release = server.hold(sellersSave);
  await stage.button('Save').tap();
  await saved;
  // The user is still typing when the answer arrives.
  await cell(`${fourthWeek}002`, 'seller_comments').fill('Began late');
  release();
  await acknowledge('Service Log updated successfully');
  await atRest();
  // The late answer must neither reset the hours that were saved nor wipe the comment that was
  // typed in the meantime.
  expect(await cell(`${fourthWeek}001`, '$hours').inputValue()).toBe('6');
  expect(await cell(`${fourthWeek}002`, 'seller_comments').inputValue()).toBe('Began late');

  await stage.button('Save').tap();
  await acknowledge('Service Log updated successfully');
  await atRest();
  // Two saves with one row each: the second must not repeat the first row, and the comment must
  // not have slipped into the first. This counts every save on the stage so far, so no earlier
  // test may save.
  expect(savedRows(sellersSave, 'seller_entered_data')).toMatchObject([
    [{ service_log_id: `${fourthWeek}001`, seller_entered_data: { $hours: '6' } }],
    [{ service_log_id: `${fourthWeek}002`, seller_comments: 'Began late' }],
  ]);
});

it('the week that was chosen last is shown and submitted, whichever answer comes last', async () => {
  const { page, server, sent, acknowledge, atRest } = stage;
  const week = page.locator('[name="Aggregation_Cycle"]');
  const asked = server.next({ aggregate_cycle_id: thirdWeek });
  const release = server.hold({ aggregate_cycle_id: thirdWeek });
  await week.selectOption(thirdWeek);
  await asked;
  await week.selectOption(fourthWeek);
  // A trial click waits until the button could be clicked, but does not click it. So the fourth
  // week is ready for use while the answer for the third is still held back.
  await stage.button('Submit').click({ trial: true });
  release();
  await atRest();
  expect(await week.inputValue()).toBe(fourthWeek);
  expect(await cell(`${fourthWeek}001`, '$hours').isEnabled()).toBe(true);

  // The user opens another week before the submission is sent. The answer for that week arrives last.
  await cell(`${fourthWeek}001`, '$hours').fill('7');
  // A submission first saves the changed rows and is sent once that save is answered. Both answers
  // are held, so that the test can change the week between the two requests.
  const saved = server.next(sellersSave);
  const submitted = server.next(sellersSubmission);
  const releaseSave = server.hold(sellersSave);
  const releaseSubmission = server.hold(sellersSubmission);
  await stage.button('Submit').tap();
  await stage.button('Yes').tap();
  await saved;
  // Set only now, since the hold from the start of the test has been released. The submission
  // names the fourth week, so this hold does not catch it.
  const releaseRows = server.hold({ aggregate_cycle_id: thirdWeek });
  await week.selectOption(thirdWeek);
  releaseSave();
  await submitted;
  releaseSubmission();
  await acknowledge('Service Log updated successfully');
  releaseRows();
  await atRest();
  // Row 002 was not changed in this test, yet the submission has to name it. Its versions must
  // come from the fourth week, although the third is already chosen when it is sent.
  const log_versions = expect.stringContaining(`${fourthWeek}002`);
  expect(sent(sellersSubmission)).toMatchObject([{ aggregate_cycle_id: fourthWeek, log_versions }]);
  expect(await week.inputValue()).toBe(thirdWeek);

  await week.selectOption(fourthWeek);
  await cell(`${fourthWeek}001`, '$hours').waitFor();
  await atRest();
  // A week that has been submitted offers no second submission, even after the user has been to
  // another week.
  expect(await stage.button('Submit').count()).toBe(0);
});

it('a user with both diaries saves each in its own way', async () => {
  const { page, acknowledge, atRest } = stage;
  const save = async () => {
    await stage.button('Save').tap();
    await acknowledge('Service Log updated successfully');
    await atRest();
  };
  // Saves of the tests above are still in the list: two from the first and one from the second
  // make 3. The slice below then begins with the save of this test.
  const earlier = stage.sent(sellersSave).length;
  const chooseMarch = async () => {
    await page.locator('[name="Billing_Cycle"]').selectOption(march);
    await cell(`${earlyMarch}001`, '$hours').waitFor();
    await atRest();
  };
  await chooseMarch();
  await cell(`${earlyMarch}001`, '$hours').fill('5');
  // The hours are left unsaved on purpose. They have to outlast the visit to the consignee's diary
  // and must not be sent by its Save.
  await cell(`${earlyMarch}001`, '$hours').blur();

  await open(`CONSIGNEE_LOG_DIARY_WS${pairsOf(cleaning)}`);
  await cell(`${thirdWeek}001`, 'consignee_comments').fill('Seen');
  await save();
  expect(savedRows(consigneesSave, 'consignee_approved_data')).toMatchObject([
    [{ service_log_id: `${thirdWeek}001`, consignee_comments: 'Seen' }],
  ]);

  await open('LOG_DIARY_WS');
  await page.locator('.LogDiary_bread_crumb:visible').waitFor();
  await chooseMarch();
  expect(await cell(`${earlyMarch}001`, '$hours').inputValue()).toBe('5');
  await save();
  expect(savedRows(sellersSave, 'seller_entered_data').slice(earlier)).toMatchObject([
    [{ service_log_id: `${earlyMarch}001`, seller_entered_data: { $hours: '5' } }],
  ]);
  // Saving the seller's diary must not send the consignee's rows a second time.
  expect(stage.sent(consigneesSave)).toHaveLength(1);
});

it("a seller who reloads the diary comes to the order's details", async () => {
  const { page, atRest, errors, server } = stage;
  // Requests for logs are known by their LOG_API field. Their number must not grow during the
  // reload, since the seller lands on the order's details and not in the diary.
  const isForLog = ({ fields }: { fields: object }) => 'LOG_API' in fields;
  const earlier = server.requests.filter(isForLog).length;
  await page.reload();
  await page.getByRole('tabpanel').first().waitFor();
  await atRest();
  expect(page.url()).toContain('WORKSPACE_ID=ORDER_SUMMARY');
  expect(await page.getByRole('dialog').count()).toBe(0);
  expect(server.requests.filter(isForLog)).toHaveLength(earlier);
  expect(errors).toEqual([]);
});

it('after a lost answer the diary says so, and can be loaded again', async () => {
  const { page, server, acknowledge, atRest } = stage;
  // One answer is lost, so the request that follows the tap on "Try again" gets through.
  server.answer({ LOG_API: 'GET_BILLING_CYCLES' }, { lost: true, times: 1 });
  await stage.button('Log Diary').first().tap();
  await acknowledge('Please try again.');
  await stage.button('Try again').waitFor();
  // A log that could not be loaded must not look like one without entries.
  expect(await page.getByText('No log entries').count()).toBe(0);
  await stage.button('Try again').tap();
  await page.locator('.logDiaryTable').waitFor();
  await atRest();
  expect(await stage.button('Try again').count()).toBe(0);
});

it('the screens of a service leave nothing behind', async () => {
  const { page } = stage;
  const visit = async (workspace: string, content: string) => {
    await open(workspace);
    await page.locator(content).first().waitFor();
  };
  await page.evaluate('vq.setLogEnable(false)');
  await expectNoLeftovers(stage, async () => {
    // The service chosen on the consignee's screens is also that of the seller's.
    await visit(`CONSIGNEE_CONSUMABLE_IDENTITY_WS${pairsOf(cars)}`, '.consumable_data_table');
    // The table has to stand beside the bread crumb of the seller's screen, in an element after
    // it. Otherwise the table of the consignee's screen, which was open just before, could end the
    // wait too early.
    await visit('CONSUMABLE_IDENTITY_WS', '.Resources_bread_crumb ~ * .consumable_data_table');
    await visit(`CONSIGNEE_LOG_DIARY_WS${pairsOf(cleaning)}`, '.logDiaryTable');
    await visit('LOG_DIARY_WS', '.LogDiary_bread_crumb:visible ~ * .logDiaryTable');
    await visit(
      'ZAV_SERVICE_INVOICE_DETAILS_WS',
      '.clsServiceGeninvoice, [title="Download Invoice"]',
    );
    await visit('ZAV_SERVICE_INVOICE_SUMMARY', '[name="Invoice_NO"]');
    await visit('ORDERS_WS', '.ws-list-row');
    expect(await page.locator('[class*="_bread_crumb"]').count()).toBe(0);
  });
  expect(await page.evaluate('LOGGER === vq.Console')).toBe(false);
}, 240_000);
