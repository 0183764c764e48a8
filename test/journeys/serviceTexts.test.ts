/*
 * Puts markup into texts that come from the parties and the server, and checks that a service's
 * screens show it as plain characters. Some of it is written into the server's state before the
 * contract is opened, the rest comes in prepared answers that are set just before the screen that
 * asks for them. The helpers read the contract, the log, the invoice and the resources in turn on
 * one page, and a last check asks whether any of the markup has run.
 */
import { afterEach, expect, it } from 'vitest';
import { recordAnswer } from '#server/core/transport/envelopes';
import { diariesOf } from '#server/features/services/state';
import { cars, cleaning, february } from '#server/features/services/testMarket';
import { attack, expectTexts } from './marketStage';
import { openServices, requests, type ServiceStage } from './serviceStage';

let stage: ServiceStage;

afterEach(() => stage.close());

/**
 * Several dialogs can be in the page at once; the last one in the document is meant.
 */
const dialog = () => stage.page.getByRole('dialog').last();

/** Adds markup to all texts that the parties and the server write. */
function writeMarkup() {
  // Changes the server's own objects in place, so it has to run before the contract is opened.
  const { server } = stage;
  const order = server.orders.find(cleaning.contract_number) ?? expect.fail('No such order');
  // Without an item, the title would land on a throwaway object, and the check of the contract's
  // first panel would fail instead of this line.
  Object.assign(order.order_items[0] ?? {}, { title: attack('service') });
  const diaries = diariesOf(server.marketplace);
  for (const week of diaries.findMonth(february)?.month.weeks ?? []) {
    week.status = 'CONSIGNEE_APPROVED';
  }
  // Both values come back on the last screen: the slot as text of the table, the registration as
  // the value of an input.
  const [car] = diaries.find(cars.order_item_id, cars.consignee_qev_id)?.units.all ?? [];
  Object.assign(car ?? {}, { slot: attack('slot'), fields: { registration: attack('field') } });
}

/** The rows have different columns, and only the second has a slot. */
const logRows = [
  { $hours: 8, isActive: 'true', seller_comments: attack('comment') },
  { $distance: 60, seller_comments: 'Two', isActive: 'true' },
].map((values, index) => ({
  service_log_id: `${index}`,
  start_date: '2026-03-01T00:00:00+05:30',
  end_date: '2026-03-01T00:00:00+05:30',
  slot_id: index ? attack('slot') : '',
  seller_entered_data: values,
  consignee_approved_data: values,
}));

/** Returns the values in each row of the log, by the headings of the columns. */
const shownRows = () =>
  stage.page.locator('.logDiaryTable').evaluate((table) => {
    const headings = [...table.querySelectorAll('th')].map(({ textContent }) => textContent);
    // Pairs each cell with the heading at the same position. An input's value goes before the text
    // of its cell, and an empty input counts as '' because ?? passes over null and undefined only.
    // The first row has $hours but no $distance, so it gives Hours '8' and 'Distance (km)' ''.
    return [...table.querySelectorAll('tbody tr')].map((row) =>
      Object.fromEntries(
        [...row.children].map((cell, index) => [
          headings[index],
          cell.querySelector<HTMLInputElement>('input, textarea')?.value ??
            cell.textContent?.trim(),
        ]),
      ),
    );
  });

async function readLog() {
  const { page, server, acknowledge, atRest } = stage;
  // This needs no script: a browser asks for an image's address as soon as it creates the element,
  // and here that would log the user out. So the agreement is judged by the requests that reach
  // the server.
  const signsOut = '<img src="/fulfilment/logout.jsp">';
  const sla_document = `<p>Terms</p>${attack('agreement')}${signsOut}`;
  const rows = { responseCode: 'SUCCESS', data: logRows, sla_document };
  // Both answers must be in place before the taps that ask for them.
  server.answer({ LOG_API: 'GET_LOG_CYCLES' }, { json: recordAnswer(rows) });
  server.answer(requests.sellersSave, {
    json: recordAnswer({ responseCode: 'SUCCESS', message: `Saved.${attack('message')}` }),
  });
  await stage.button('Log Diary').first().tap();
  await page.locator('.logDiaryTable').waitFor();
  await atRest();
  // The table has the columns of both rows together, and a row stays blank where it has no value
  // of its own.
  expect(await shownRows()).toMatchObject([
    { Resource: '', Hours: '8', "Seller's comments": attack('comment'), 'Distance (km)': '' },
    { Resource: attack('slot'), Hours: '', "Seller's comments": 'Two', 'Distance (km)': '60' },
  ]);

  await stage.button('Read the agreement').tap();
  await dialog().getByText('Terms').waitFor();
  await atRest();
  // The page has come to rest before this, so a request for the image would already be in the
  // list.
  expect(server.requests.filter(({ path }) => path.endsWith('logout.jsp'))).toEqual([]);
  await dialog().getByRole('button', { name: 'Close' }).last().tap();
  await page.locator('[name="Billing_Cycle"]').selectOption('19113');
  await atRest();
  await stage.button('Save').tap();
  await acknowledge('Saved.');
  await page.locator('[data-item-id="gotoOrderDetailsWS"]').tap();
  await atRest();
}

async function readInvoice() {
  const { page, server, field, acknowledge, atRest } = stage;
  // The preview's HTML travels as Base64, so its markup can't be seen in the answer and appears
  // only when the page decodes it.
  const invoice_html = btoa(`<p>Total</p>${attack('preview')}`);
  server.answer(
    { LOG_API: 'GENERATE_SERVICE_INVOICE_PREVIEW' },
    { json: recordAnswer({ responseCode: 'SUCCESS', invoice_html }) },
  );
  await stage.button('Invoice Details').first().tap();
  await expectTexts(page.locator('.service-invoice-cell-row').first(), attack('service'));
  await stage.button('Generate').tap();
  await field('Invoice_NO').fill('SV-1');
  await field('BILLING_ADDRESS').selectOption({ index: 1 });
  await stage.button('Preview').tap();
  await dialog().getByText('Total').waitFor();
  // This closes the preview but not the form. The number and the address are still unsaved there,
  // which is why the step back below raises the question.
  await dialog().getByRole('button', { name: 'Cancel' }).tap();
  // The browser reports a refused step back as an error, if the step waits for its end.
  await page.evaluate(() => void setTimeout(() => history.back()));
  await acknowledge('What you entered will be lost.');
  // The screen before this one has such a link, too.
  await atRest();
  await page.locator('[data-item-id="gotoOrderDetailsWS"]').tap();
  await atRest();
}

it('what others have written stays text on all screens of a service', async () => {
  stage = await openServices();
  const { page, openContract, atRest } = stage;
  writeMarkup();
  await openContract(cleaning.contract_number);
  await expectTexts(page.getByRole('tabpanel').first(), attack('service'));
  await readLog();
  await readInvoice();
  await stage.button('Assigned Resources').tap();
  const units = page.locator('.consumable_data_table');
  await expectTexts(units, attack('slot'));
  // The text of a table leaves out what its inputs contain, so the registration is read from the
  // field itself.
  expect(await units.getByRole('textbox').first().inputValue()).toBe(attack('field'));
  await atRest();
  // Markup can run without leaving a trace in the texts compared above, so the page's own variable
  // is read too, after the last screen has been shown.
  expect(await page.evaluate('window.hit')).toBeUndefined();
});
