/*
 * Follows forms from the button that opens them to the record they leave behind, with
 * interruptions on the way: the back key, a lost answer, a dropped connection and missing
 * templates. The tests steer the sample server through `server.answer`, and catch a request with
 * `server.next`, which has to be called before the step that sends it. After sending, some tests
 * go on to another workspace to see that the record is really there.
 */
import { expect, it } from 'vitest';
import { yearIn } from '#server/core/indiaTime';
import { fillPriceRequest } from '../formActions';
import { openTouchForms } from './formStage';

it('the back key leads to the filled payout, also from its last step, and one whose answer gets lost is booked once', async () => {
  const { page, server, atRest, widget, input, press, acknowledge } = await openTouchForms();
  await widget('SENDING_FORM_APP').press('Request a payout');
  await input('Account').fill('1234');
  await input('Amount').fill('2500');
  await press('Pay');
  await page.getByText('2,500.00').last().waitFor();
  await page.goBack();
  // The amount typed as 2500 comes back in its formatted form, so the payout has kept its value
  // through the preview.
  await expect.poll(() => input('Amount').inputValue()).toBe('2,500.00');
  await press('Pay');
  await press('Confirm');
  await input('One-time code').waitFor();
  await atRest();
  await page.goBack();
  await input('Amount').waitFor();
  await atRest();
  // Going back from the code to the filled form loses nothing, so the question about lost entries
  // must not appear.
  expect(await page.getByText('What you entered will be lost.').count()).toBe(0);
  await press('Pay');
  await press('Confirm');
  await input('One-time code').fill('123456');
  // Just one answer is lost, so the second press of Confirm gets a real one.
  server.answer({ INPUT_ACTION: 'PAY_OUT' }, { lost: true, times: 1 });
  await press('Confirm');
  await acknowledge('this may have gone through');
  await press('Confirm');
  // The repeated confirmation reports BK-0001, the number that the first booking of a fresh server
  // also gets in the pickup test below.
  await acknowledge('Your payout is booked as BK-0001.');
  await page.getByRole('button', { name: 'Home' }).tap();
  await page.locator('.workspaceIconBlock', { hasText: 'Bookings' }).tap();
  await widget('BOOKINGS_APP').area.getByText('BK-0001').waitFor();
});

it('the date filter of a list goes with its requests, and stays after a refresh', async () => {
  const { page, widget, server, atRest, errors } = await openTouchForms('BOOKINGS_WS');
  const bookings = widget('BOOKINGS_APP');
  const request = { INPUT_ACTION: 'INIT_DATA_ACTION', WIDGET_ID: 'BOOKINGS_APP' };
  const range = bookings.list('Range');
  await range.selectOption('This year');
  await atRest();
  // The wait starts before the press and is awaited after it. Started later, it could miss the
  // request.
  const asking = server.next(request);
  await bookings.press('Apply');
  const { fields } = await asking;
  const year = yearIn(new Date());
  // This year runs from its first day to its last, with the day before the month: for 2030 that is
  // 01/01/2030 to 31/12/2030. The year is taken in Indian time, which can differ from that of the
  // test machine around New Year.
  expect(fields).toMatchObject({
    FILTER_DATE_VALUE_DATE: `01/01/${year}`,
    FILTER_DATE_VALUE_DATE2: `31/12/${year}`,
  });

  await atRest();
  await bookings.press('More, Your bookings');
  const refreshing = server.next(request);
  await page.getByRole('button', { name: 'Refresh' }).last().tap();
  expect((await refreshing).fields).toMatchObject({ FILTER_DATE_VALUE_DATE: `01/01/${year}` });
  // The refresh must leave the choice in the list as well as the dates in the request, or the user
  // would see a range that is not the one applied.
  expect(await range.locator('option:checked').innerText()).toBe('This year');
  expect(errors).toEqual([]);
});

it("a draft of a price request stands in the drafts' queue", async () => {
  const { page, widget, input, press, acknowledge, errors } = await openTouchForms();
  await widget('SENDING_FORM_APP').press('Ask for a new price');
  await input('Product').fill('Garden hose');
  await input('Reason').fill('Rubber costs more');
  await press('Save draft');
  await acknowledge(/PR-\d+/);
  await page.getByRole('button', { name: 'Home' }).tap();
  await page.locator('.workspaceIconBlock', { hasText: 'Price requests' }).tap();
  // The draft is looked for in the queue, which shows that it was stored and not merely
  // acknowledged.
  await page.getByText('Product: Garden hose').waitFor();
  expect(errors).toEqual([]);
});

it('a price request that is saved says so, even if the server has no more templates of this build', async () => {
  const { page, widget, press, acknowledge, errors } = await openTouchForms();
  await widget('SENDING_FORM_APP').press('Ask for a new price');
  await fillPriceRequest(page.locator('.form-container'));
  // The templates fail only from here on, after the form has been drawn and filled, so the failure
  // concerns what saving still wants to load.
  await page.route('**/*_UITEMPLATES*/**', (route) => route.fulfill({ status: 404 }));
  await press('Save draft');
  await acknowledge(/PR-\d+/);
  expect(errors).toEqual([]);
});

it('the back key leaves the preview of a request as Cancel does: it asks, and the server deletes the request', async () => {
  const { page, server, widget, press, acknowledge, errors } = await openTouchForms();
  await widget('SENDING_FORM_APP').press('Ask for a new price');
  const request = page.locator('.form-container');
  await fillPriceRequest(request);
  await press('Submit');
  await page.getByText('650.00').waitFor();
  // Catches the deletion that follows the answer Yes. Awaiting it proves that the server is told,
  // and not just that the form closes.
  const deletion = server.next({ INPUT_ACTION: 'DELETE' });
  await page.evaluate(() => void setTimeout(() => history.back()));
  await page.getByText('What you entered will be lost.').waitFor();
  await press('Yes');
  await deletion;
  await acknowledge('Request has been Deleted.');
  expect(await request.count()).toBe(0);
  expect(errors).toEqual([]);
});

it('a pickup outlasts the back key and a server that does not answer', async () => {
  const { page, server, widget, input, list, press, addFile, acknowledge } = await openTouchForms();
  await widget('SENDING_FORM_APP').press('Book a pickup');
  await input('Contact').fill('Ravi');
  // The browser reports a refused step back as an error, if the step waits for its end.
  await page.evaluate(() => void setTimeout(() => history.back()));
  await page.getByText('What you entered will be lost.').waitFor();
  // Cancel answers the question and keeps the form open, with the contact still in it.
  await press('Cancel');
  await list('City').selectOption('Agra');
  await addFile('Papers', 'papers.pdf');
  // The empty condition matches any request, so the server drops them all until `reconnect` is
  // called.
  const reconnect = server.answer({}, { drop: true });
  await press('Book');
  await page.getByText('Exception occured while uploading the file').waitFor();
  // Both a typed and a chosen value have to survive the failed upload, because the second press of
  // Book sends the same form again.
  expect([
    await input('Contact').inputValue(),
    await list('City').locator('option:checked').innerText(),
  ]).toEqual(['Ravi', 'Agra']);
  reconnect();
  await press('Book');
  await acknowledge('Your pickup is booked as BK-0001.');
});

it('every form that a button opens has fields, and the back key closes it', async () => {
  const { page, widget, errors } = await openTouchForms();
  const shown = page.locator('.form-container');
  for (const name of ['Book a pickup', 'Request a payout', 'Ask for a new price', 'Preferences']) {
    await widget('SENDING_FORM_APP').press(name);
    // Waits for a visible field before going back, or the back key might come before the form has
    // opened.
    await shown.locator('input:visible').first().waitFor();
    await page.goBack();
    // The form must be gone before the next round, since the locator would otherwise find the
    // fields of the previous form.
    await shown.waitFor({ state: 'detached' });
  }
  expect(errors).toEqual([]);
});
