/*
 * Checks what the sample's forms keep between the steps of a wizard, between visits and between
 * two windows of the same user. Where saved terms are needed, a client from `openClient` puts them
 * on the server without a page, and the test then opens the form and compares. That order matters:
 * the terms have to be saved before the tab is opened if the form is to start from them. The last
 * test turns this round and saves behind the back of a form that is already open.
 */
import { afterEach, expect, it } from 'vitest';
import { openClient } from '#server/testClient';
import { type App, openApp } from './app';
import { pressInTurn } from './tapPause';
import { openForms, press as pressIn, tabs, users } from './unsentForms/openForms';

let app: App;
afterEach(() => app.close());

it('the wizard of the sample goes on only from a valid step, which keeps its values', async () => {
  app = await openApp({});
  const { page } = app;
  await app.startAtHome({}, '#WORKSPACE_ID=FORMS_WS');
  await page.getByRole('tab', { name: 'Steps' }).click();
  const press = (name: string) => page.getByRole('button', { name, exact: true }).click();
  const step = () => page.locator('.vq-wizard__steps .active').innerText();
  const name = page.locator('[name="WAREHOUSE_NAME"]');
  // Nothing is filled in yet, so Next must stay on the step 'Place' and mark the name as invalid.
  await press('Next');
  expect([await step(), await name.getAttribute('aria-invalid')]).toEqual(['Place', 'true']);

  await name.fill('North yard');
  await page.locator('[name="STATE"]').selectOption({ index: 1 });
  await page.locator('[name="POSTCODE"]').fill('411001');
  await press('Next');
  expect(await step()).toBe('Space');
  await press('Previous');
  expect(await name.inputValue()).toBe('North yard');
});

/**
 * The values are strings, as the form sends them too. The test of the bound starts from these
 * terms and raises WARRANTY_MONTHS from 2 to 90.
 */
const terms = { CARRIER: 'BUYER', GIVES_WARRANTY: 'Y', PAYMENT_DAYS: '33', WARRANTY_MONTHS: '2' };

it.each(users)('%s finds the saved terms again, with the tab that they need', async (user) => {
  const { page, server, question, open } = await openForms(user);
  await openClient(server, user).send('SAVE_TERMS / FORM_EXAMPLES', {
    JSON_DATA: JSON.stringify(terms),
  });
  await open('Steps');
  await pressIn(tabs, 'Payment')(page);
  expect(await page.locator('[name="PAYMENT_DAYS"]').inputValue()).toBe('33');
  await pressIn(tabs, 'Warranty')(page);
  const months = page.locator('[name="WARRANTY_MONTHS"]');
  await months.waitFor();
  expect(await months.inputValue()).toBe('2');
  // Nothing was typed, so going to another tab must bring up no question: filling a form from
  // saved terms doesn't count as a change by the user.
  await open('Rows');
  expect(await question.count()).toBe(0);
});

it.each(['tap', 'click'] as const)(
  'a %s right after typing too high a number tells the user of the bound, and the next one sends it',
  async (gesture) => {
    const { page, server, open } = await openForms('seller1');
    await openClient(server, 'seller1').send('SAVE_TERMS / FORM_EXAMPLES', {
      JSON_DATA: JSON.stringify(terms),
    });
    await open('Steps');
    await pressIn(tabs, 'Warranty')(page);
    const months = page.locator('[name="WARRANTY_MONTHS"]');
    // 90 lies above the bound of 60. `fill` leaves the focus in the field, so the gesture on the
    // button is also what leaves the field; it must bring the message and set the value to 60.
    await months.fill('90');
    const save = () => pressInTurn(page.getByRole('button', { name: 'Save the terms' }), gesture);
    await save();
    await page.getByText('Months of warranty: at most 60').waitFor();
    expect(await months.inputValue()).toBe('60');
    // Starts to listen before the gesture and is awaited after it, as a request that goes out at
    // once could otherwise be missed.
    const sending = server.next({ INPUT_ACTION: 'SAVE_TERMS' });
    await save();
    expect(JSON.parse((await sending).fields.JSON_DATA ?? '')).toMatchObject({
      WARRANTY_MONTHS: '60',
    });
    await page.getByText('Your terms are saved.').waitFor();
  },
);

it.each(users)('%s cannot undo terms that were saved in another window', async (user) => {
  const { page, server, open } = await openForms(user);
  const elsewhere = openClient(server, user);
  const saveElsewhere = (PAYMENT_DAYS: string) =>
    elsewhere.send('SAVE_TERMS / FORM_EXAMPLES', {
      JSON_DATA: JSON.stringify({ CARRIER: 'BUYER', PAYMENT_DAYS }),
    });
  await saveElsewhere('60');
  await open('Steps');
  await pressIn(tabs, 'Payment')(page);
  // Saves in the page, then asks the server through the other client which days it holds, so the
  // result is what was stored and not what the field shows.
  const save = async (days: string, answer: string) => {
    await page.locator('[name="PAYMENT_DAYS"]').fill(days);
    await page.getByRole('button', { name: 'Save the terms' }).click();
    await page.getByText(answer).waitFor();
    await page.getByRole('button', { name: 'OK', exact: true }).click();
    return (await elsewhere.send('LOAD_TERMS / FORM_EXAMPLES')).VALUES.PAYMENT_DAYS;
  };
  expect(await save('30', 'Your terms are saved.')).toBe('30');
  // A second save from the same window must pass as well: its own save of 30 doesn't count as a
  // change made elsewhere.
  expect(await save('31', 'Your terms are saved.')).toBe('31');
  await saveElsewhere('45');
  // 45 was saved elsewhere after the form had last saved 31, so 32 is refused and the server still
  // holds 45.
  expect(await save('32', 'The set of terms has changed since you opened it here')).toBe('45');
});
