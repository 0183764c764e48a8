/*
 * Follows the units of a service from the seller's entries to the consignee's approval. The seller
 * fills in three cars, declines to leave, adds and withdraws a replacement, and sends the table
 * once without a connection and once with it; then the consignee reviews the result on a screen of
 * their own. The steps depend on their order, because the entries exist only in the page until
 * they are saved. The list of entered values is the measure at each stage, for both users.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import type { UserScreen } from './marketStage';
import { openServices, type ServiceStage } from './serviceStage';

/**
 * These two filters pick the seller's and the consignee's requests from all that were sent.
 */
const saved = { CONSUMABLE_API: 'UPDATE_CONSUMABLE_IDENTITY_UNIT_DATA' };
const reviewed = { CONSUMABLE_API: 'APPROVE_OR_REJECT_CONSUMABLE_DATA_BY_CONSIGNEE' };

/** The number and the seats of one car after the other. */
const entered = ['MH 31 AB "1"', '4', 'MH 31 <b>2', '4', 'MH 31 AB 3', '7'];

let stage: ServiceStage;

beforeEach(async () => {
  stage = await openServices();
});

afterEach(() => stage.close());

/** Locates the parts of the table of units on a user's screen. */
function unitsOf({ page }: UserScreen) {
  // Locators search anew at each use, so one set of them stays valid while rows come and go. It
  // takes either user's screen.
  const rows = page.locator('.consumable_data_table tbody tr');
  // The fields form one flat list with two for each car: 0 and 1 belong to the first car, 4 and 5
  // to the third.
  const fields = rows.getByRole('textbox');
  return {
    fields,
    /** The row of a unit that was added for a slot is the last one. */
    added: rows.nth(3),
    slots: () => rows.locator('[type="label"]').allInnerTexts(),
    values: () =>
      fields.evaluateAll((all) => all.map((field) => (field as HTMLInputElement).value)),
  };
}

async function enterUnits() {
  const { page, openContract, atRest, acknowledge } = stage;
  const { fields, slots } = unitsOf(stage);
  await openContract('CN-2026-0019');
  const cars = page.getByRole('tabpanel').first().getByRole('article').nth(1);
  await cars.getByRole('button', { name: 'Log Diary' }).tap();
  await page.getByText('The log is open once the consignee has approved all').waitFor();
  // The sixth field is the seats of the third car, so all rows are there once it is.
  await fields.nth(5).waitFor();
  await atRest();
  expect(await slots()).toEqual(['Car 1', 'Car 2', 'Car 3']);

  await stage.button('Send for review').tap();
  await acknowledge('Please fill all required fields');
  // Only messages on display count; the selector leaves out hidden elements of the same class.
  const faults = page.locator('.ErrMsg:visible');
  const ofOneCar = ['Please Enter Registration no.', 'Please Enter Seats'];
  expect(await faults.allInnerTexts()).toEqual([...ofOneCar, ...ofOneCar, ...ofOneCar]);
  for (const [index, text] of entered.entries()) await fields.nth(index).fill(text);
  // Filling a field moves the focus away from the one before, but nothing follows the last field,
  // so it has to be left explicitly.
  await fields.last().blur();
  expect(await faults.count()).toBe(0);
}

async function stayWithEntries() {
  const { page } = stage;
  await page.getByRole('link', { name: 'Order details' }).tap();
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  await question.getByRole('button', { name: 'Cancel' }).tap();
  // The question must be gone before the values are read, so that they show the state after the
  // refusal to leave.
  await question.waitFor({ state: 'detached' });
  expect(await unitsOf(stage).values()).toEqual(entered);
}

async function replaceUnit() {
  const { page, acknowledge } = stage;
  const { added, slots, values } = unitsOf(stage);
  const isActive = page.getByRole('checkbox', { name: 'Is Active' }).first();
  await isActive.tap();
  // Switching off the first car adds a fourth row for the same slot, at the end. The row follows
  // the tap with a delay, hence the polling.
  await expect.poll(slots).toEqual(['Car 1', 'Car 2', 'Car 3', 'Car 1']);
  // Typing key by key lets the field treat the letter as a user's input. 'x' is no number of seats
  // and must not stay, so the new row still gives two empty values.
  await added.getByRole('textbox', { name: 'Seats' }).pressSequentially('x');
  expect(await values()).toEqual([...entered, '', '']);
  // The second round shows that a refusal leaves the button usable and that the incomplete row is
  // refused again.
  for (const _ of [1, 2]) {
    await stage.button('Send for review').tap();
    await acknowledge('Please fill all required fields');
  }
  // Switching the car on again withdraws the empty row, which would otherwise block the sending
  // below.
  await isActive.tap();
  await expect.poll(slots).toEqual(['Car 1', 'Car 2', 'Car 3']);
}

async function saveUnits() {
  const { page, cut, atRest, acknowledge, tapTwice, sent } = stage;
  const { values } = unitsOf(stage);
  // While the connection is cut, the attempt must end with a message, and the entries must stay
  // for another one.
  const restore = await cut();
  await stage.button('Send for review').tap();
  await acknowledge('No answer has arrived');
  await atRest();
  expect(await page.getByRole('dialog').count()).toBe(0);
  expect(await values()).toEqual(entered);
  await restore();
  // The failed attempt must not have reached the server, nor may it be sent late once the
  // connection is back.
  expect(sent(saved)).toEqual([]);

  await tapTwice(stage.button('Send for review'));
  const [request, ...others] = sent(saved);
  expect(others).toEqual([]);
  const unit = { is_active: 'true', is_approved: 'false' };
  // Each car takes two neighbours from the list: first = 2 gives index 1, so 'Car 2' has
  // entered[2] as its registration and entered[3], '4', as its seats. Quotes and angle brackets
  // must arrive unchanged. Without a request, the empty string makes JSON.parse throw, and the
  // test fails here.
  expect(JSON.parse(request?.consumable_unit_fields_data ?? '')).toMatchObject(
    [0, 2, 4].map((first, index) => ({
      ...unit,
      slot: `Car ${index + 1}`,
      consumable_unit_fields_data: { registration: entered[first], seats: entered[first + 1] },
    })),
  );
  await acknowledge('Resources sent for review.');
  await atRest();
  expect(await values()).toEqual(entered);
  expect(await stage.button('Send for review').count()).toBe(0);
}

async function reviewUnits() {
  const consignee = await stage.join('consignee1', '#WORKSPACE_ID=SERVICE_REVIEWS_WS');
  const { page, atRest, acknowledge, tapTwice, sent } = consignee;
  const { fields, values } = unitsOf(consignee);
  const service = page.getByRole('article').filter({ hasText: 'Car with driver' });
  await service.filter({ hasText: 'CN-2026-0019' }).getByRole('link', { name: 'Resources' }).tap();
  await fields.nth(5).waitFor();
  await atRest();
  expect(await values()).toEqual(entered);
  for (const field of await fields.all()) expect(await field.isDisabled()).toBe(true);

  // All units are still switched on, so a rejection would name none. The page refuses it by itself
  // and sends nothing.
  await consignee.button('Reject').tap();
  await acknowledge('Switch off the units that you reject.');
  expect(sent(reviewed)).toEqual([]);
  await tapTwice(consignee.button('Approve'));
  // The list has the exceptions only: approving everything sends it empty.
  expect(sent(reviewed)).toMatchObject([{ consumable_data: '[]' }]);
  await acknowledge('Review saved.');
  await atRest();
  expect(await consignee.button('Approve').or(consignee.button('Reject')).count()).toBe(0);
  expect(consignee.errors).toEqual([]);
}

it('a seller names the cars of a service, and the consignee approves them', async () => {
  await enterUnits();
  await stayWithEntries();
  await replaceUnit();
  await saveUnits();
  await reviewUnits();
  // The cut connection leaves errors of this kind on the seller's page, so they are left out. The
  // consignee's page had no such cut and must have no errors at all.
  expect(stage.errors.filter((error) => !error.includes('ERR_FAILED'))).toEqual([]);
});
