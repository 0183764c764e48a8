/*
 * These tests follow a buyer who reports an offer and is taken to the incident that results. Each
 * test gets a new stage that starts on the list of offers, and openOffer leads from there to the
 * report form. What was reported is read from the requests that the server received, so a lost or
 * doubled report shows up there. The tests also cover an answer that arrives after the buyer has
 * moved on, and an offer that doesn't exist.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { openScreen } from './marketStage';

let stage: Awaited<ReturnType<typeof openScreen>>;

beforeEach(async () => {
  stage = await openScreen('#WORKSPACE_ID=OFFERS_WS', { userName: 'buyer1' });
});

afterEach(() => stage.close());

const sellers = ['Select', 'Sample Traders', 'Quick Supplies'];

/**
 * The form is usable once its reason field exists and the app is at rest, since the sellers are
 * filled in by then.
 */
async function openOffer(): Promise<void> {
  await stage.page.getByRole('link', { name: 'Office chair' }).tap();
  await stage.field('REASON').waitFor();
  await stage.atRest();
}

/**
 * The texts include the first entry, "Select", which is not a seller.
 */
const offered = () => stage.field('SELLER_NAME').locator('option').allInnerTexts();

/**
 * Gives the commentData of the reports sent so far, in the order of sending. The empty default
 * satisfies the types; a request without data would make the parsing fail.
 */
const reports = () =>
  stage
    .sent({ INPUT_ACTION: 'PRODUCT_INCIDENT' })
    .map(({ JSON_DATA = '' }) => JSON.parse(JSON_DATA).commentData);

it('a buyer reports that a seller asks too much, and comes to the new incident', async () => {
  const { page, atRest, field, type, tapTwice, acknowledge, cut, errors } = stage;
  await openOffer();
  // The reason decides which fields are shown: the first one asks for the seller alone, the second
  // also for the price found elsewhere and its source.
  await field('REASON').selectOption('1988');
  expect(await field('SELLER_NAME').isVisible()).toBe(true);
  expect(await field('PRICE_SOURCE').isVisible()).toBe(false);
  await field('REASON').selectOption('2038');
  for (const id of ['SELLER_NAME', 'PRICE_SOURCE', 'LINK_SOURCE']) {
    expect(await field(id).isVisible()).toBe(true);
  }
  await field('SELLER_NAME').selectOption('Quick Supplies');
  // The offered price follows from the chosen seller and may appear a moment later, so it is
  // polled.
  const price = page.locator('[data-item-id="OFFERED_PRICE"][data-item-type]');
  await expect.poll(() => price.innerText()).toMatch(/INR 2750$/);

  await type({ PRICE_SOURCE: '900', ISSUE_DESCRIPTION: 'Cheaper elsewhere' });
  expect(errors).toEqual([]);
  const submit = page.getByRole('button', { name: 'Submit' });
  // The first attempt is made without a connection. Its message has to be closed before the
  // network returns, and the entry must outlast both.
  const reconnect = await cut();
  await submit.tap();
  const lost = page.getByRole('dialog');
  await lost.getByRole('button').last().tap();
  await atRest();
  await reconnect();
  expect(await field('ISSUE_DESCRIPTION').inputValue()).toBe('Cheaper elsewhere');

  // Two quick taps must lead to one report. The comparison also checks the length of the list, so
  // an extra report from the failed attempt would be noticed.
  await tapTwice(submit);
  expect(reports()).toMatchObject([
    {
      PRODUCT_ID: 'P1',
      seller_comp_id: 'ORG-2',
      INCIDENT_DETAILS: { priceIssue: true, imageIssue: false },
    },
  ]);
  await acknowledge('Incident 1001 created.');
  await page.getByText('1001 - Price too high').first().waitFor();
  expect(page.url()).toMatch(/WORKSPACE_ID=INCIDENT_WS&.*incId=1001/);
});

it('a buyer who has gone on to another offer by the time of the answer stays there', async () => {
  const { page, server, atRest, field, type, acknowledge } = stage;
  const report = { INPUT_ACTION: 'PRODUCT_INCIDENT' };
  await openOffer();
  await field('REASON').selectOption('2038');
  await field('SELLER_NAME').selectOption('Quick Supplies');
  await type({ PRICE_SOURCE: '900', ISSUE_DESCRIPTION: 'Cheaper elsewhere' });
  // The answer is held until release is called, which leaves time to open another offer.
  const release = server.hold(report);
  await page.getByRole('button', { name: 'Submit' }).tap();
  // The buyer leaves only after the report has arrived, otherwise the change of screen could
  // prevent the sending.
  await expect.poll(() => reports().length).toBe(1);
  await page.evaluate("location.hash = '#WORKSPACE_ID=OFFERS_WS'");
  await page.getByRole('link', { name: 'LED lamp' }).tap();
  await field('ISSUE_DESCRIPTION').waitFor();
  // The address and the new description are noted before the answer comes. If the late answer
  // still led to the incident, the address would differ and the text would be gone.
  const address = page.url();
  await type({ ISSUE_DESCRIPTION: 'Wrong picture' });
  release();
  await acknowledge('Incident 1001 created.');
  await atRest();
  expect(page.url()).toBe(address);
  expect(await field('ISSUE_DESCRIPTION').inputValue()).toBe('Wrong picture');
});

it('each opening offers both sellers, and an unknown offer cannot be reported', async () => {
  const { page, atRest, field, errors } = stage;
  // Opening the form again must not append the sellers to those of the last time, so the list is
  // compared whole on three rounds.
  for (let opening = 0; opening < 3; opening++) {
    await openOffer();
    expect(await offered()).toEqual(sellers);
    await page.goBack();
    await atRest();
  }
  await openOffer();
  // No offer has the number P99. The sellers of the offer opened just before must be gone, and the
  // reason is hidden so that nothing can be reported.
  await page.evaluate("location.hash = '#WORKSPACE_ID=INCIDENT_PRODUCT_WS&preProductId=P99'");
  await page.getByText('No product is chosen.').waitFor();
  await atRest();
  expect(await offered()).toEqual(['Select']);
  expect(await field('REASON').isVisible()).toBe(false);
  // Afterwards a known offer must bring the hidden fields back.
  await page.getByRole('link', { name: 'All offers' }).tap();
  await openOffer();
  expect(await field('REASON').isVisible()).toBe(true);
  expect(errors).toEqual([]);
});
