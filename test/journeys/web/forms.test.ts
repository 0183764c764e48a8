/*
 * Drives the forms of the web page as a user would: listing a product, paying out, asking for a
 * price, changing a profile, sending an enquiry and submitting a guarantee. openWebPage returns
 * the page along with helpers that fill, press and acknowledge messages, and `sent` or the request
 * log then shows what reached the server. Several tests lose an answer or end the session halfway,
 * to check that typed text survives and that a payout is not booked twice. Such faults have to be
 * set up before the press that is to meet them.
 */
import { expect, it } from 'vitest';
import { startSession } from '../../startSession';
import { fillPriceRequest } from '../formActions';
import { photo } from '../photo';
import { stayOnPage } from '../stayOnPage';
import { openWebPage } from './stage';

it('a seller lists a product, with a parcel from a lookup and a photo', async () => {
  const { page, input, list, press, choose, acknowledge, sent, errors } =
    await openWebPage('Forms');
  await input('Title').fill('Garden chair');
  await choose('New');
  await input('Price').fill('1234.5');
  await choose('Delivery');
  await list('State').selectOption('Kerala');
  const cities = () => list('City').locator('option').allInnerTexts();
  // The cities depend on the state and come a moment later, so the choice waits until the wanted
  // one is in the list.
  await expect.poll(cities).toContain('Kozhikode');
  await list('City').selectOption('Kozhikode');
  await page.locator('[data-item-id="SAMPLE_PARCEL"]').getByRole('button').click();
  const parcels = page.getByRole('dialog', { name: 'Parcel with a sample' });
  await parcels.getByText('N-003', { exact: true }).click();
  await parcels.waitFor({ state: 'detached' });
  expect(await input('Parcel with a sample').inputValue()).toBe('N-003');
  await page.locator('[data-item-id="PHOTO"] input[type=file]').setInputFiles(photo);
  await press('List the product');
  await acknowledge('Your product is listed.');
  // The state goes out as its code KL, not as the name Kerala that the user picks.
  expect(sent('LIST_PRODUCT')).toMatchObject({
    ...{ TITLE: 'Garden chair', PRICE: '1234.5', STATE: 'KL', SAMPLE_PARCEL: 'N-003' },
    PHOTO: expect.anything(),
  });
  expect(errors).toEqual([]);
});

it('a right click on a field opens the menu of the browser, which can paste', async () => {
  const { input } = await openWebPage('Forms');
  // dispatchEvent returns false once a listener has called preventDefault on a cancelable event,
  // so true means that nothing on the page suppressed the menu.
  const isAllowed = await input('Title').evaluate((field) =>
    field.dispatchEvent(new MouseEvent('contextmenu', { bubbles: true, cancelable: true })),
  );
  expect(isAllowed).toBe(true);
});

it('a number typed for a lookup is sent as it stands, and no list offers another one after that', async () => {
  const { page, atRest, input, list, press, choose, acknowledge, sent } =
    await openWebPage('Forms');
  const parcel = input('Parcel with a sample');
  const parcels = page.getByRole('dialog', { name: 'Parcel with a sample' });
  await input('Title').fill('Garden chair');
  await choose('New');
  await input('Price').fill('1234.5');
  await choose('Delivery');
  await list('State').selectOption('Kerala');
  await list('City').selectOption('Kozhikode');
  // N-00 is only the start of numbers such as N-003. The form is sent straight from this field,
  // with no Tab in between.
  await parcel.fill('N-00');
  await press('List the product');
  await acknowledge('Your product is listed.');
  // Counting before the page is at rest could miss a list that opens late.
  await atRest();
  expect(await parcels.count()).toBe(0);
  expect(sent('LIST_PRODUCT').SAMPLE_PARCEL).toBe('N-00');
  // Leaving the field with Tab does open the list for an incomplete number, which shows that the
  // lookup still works after the form was sent.
  await parcel.fill('N-01');
  await parcel.press('Tab');
  await parcels.getByText('N-010', { exact: true }).click();
  expect(await parcel.inputValue()).toBe('N-010');
});

it('a price is sent with the decimals that it shows in the currency chosen last', async () => {
  const { input, list, press, choose, acknowledge, sent } = await openWebPage('Forms');
  await input('Title').fill('Garden chair');
  await choose('New');
  await list('Currency').selectOption('Kuwaiti dinar');
  await input('Price').fill('1234.567');
  await input('Price').press('Tab');
  expect(await input('Price').inputValue()).toBe('1,234.567');
  await list('Currency').selectOption('Indian rupee');
  // The third decimal is cut off, not rounded: 1,234.567 becomes 1,234.56, where rounding would
  // give 1,234.57. The price sent below must be the one shown here.
  expect(await input('Price').inputValue()).toBe('1,234.56');
  await choose('Delivery');
  await list('State').selectOption('Kerala');
  await list('City').selectOption('Kozhikode');
  await press('List the product');
  await acknowledge('Your product is listed.');
  expect(sent('LIST_PRODUCT')).toMatchObject({ CURRENCY: 'INR', PRICE: '1234.56' });
});

it('a payout goes through its three windows, and is booked once though its answer gets lost', async () => {
  const { page, server, input, press, choose, acknowledge } = await openWebPage('Forms');
  await choose('Sending');
  await press('Request a payout');
  await input('Account').fill('1234');
  // The window belongs to the page that the user leaves.
  await page.evaluate(() => void setTimeout(() => history.back()));
  await acknowledge('What you entered will be lost.');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  await page.goForward();
  await choose('Sending');
  await press('Request a payout');
  await input('Account').fill('1234');
  await input('Amount').fill('2500');
  await press('Pay');
  // The newest window is the last dialog, and repeats the amount before it is confirmed: 2500
  // typed, 2,500.00 shown.
  await page.getByRole('dialog').last().getByText('2,500.00').waitFor();
  await press('Confirm');
  await input('One-time code').fill('123456');
  // The server books the payout but its answer does not arrive, so the page cannot tell whether it
  // worked. The second Confirm must yield the same BK-0001 and no second booking.
  server.answer({ INPUT_ACTION: 'PAY_OUT' }, { lost: true, times: 1 });
  await press('Confirm');
  await acknowledge('this may have gone through');
  await page.getByRole('cell', { name: 'BK-0001', exact: true }).waitFor();
  await press('Confirm');
  await acknowledge('Your payout is booked as BK-0001.');
  expect(await page.getByRole('dialog').count()).toBe(0);
  await choose('Show the booking');
  await page.getByRole('dialog', { name: 'Booking' }).getByText('2500.00 INR to 1234').waitFor();
});

it('the back key leaves the preview of a request as Cancel does: it asks, and the server deletes the request', async () => {
  const { page, server, press, choose, acknowledge } = await openWebPage('Forms');
  await choose('Sending');
  await press('Ask for a new price');
  await fillPriceRequest(page.locator('body'));
  await press('Submit');
  const preview = page.getByRole('dialog', { name: 'Price change' });
  await preview.getByText('650.00').waitFor();
  // The wait for the deletion starts before the back key, because the request might otherwise pass
  // unseen.
  const deletion = server.next({ INPUT_ACTION: 'DELETE' });
  // The timeout lets evaluate return before the page goes back and the question appears.
  await page.evaluate(() => void setTimeout(() => history.back()));
  await acknowledge('What you entered will be lost.');
  await deletion;
  await preview.waitFor({ state: 'detached' });
});

it('two fast presses on a button open its window once, by mouse or key', async () => {
  const { page, atRest, choose } = await openWebPage('Forms');
  await choose('Sending');
  const button = page.getByRole('button', { name: 'Book a pickup' });
  const windows = page.getByRole('dialog');
  const click = () => button.dblclick();
  const pressKeys = async () => {
    await button.focus();
    await page.keyboard.press('Enter');
    await page.keyboard.press('Enter');
  };
  // From the second time on, the form is there at once.
  for (const pressTwice of [click, click, pressKeys]) {
    await pressTwice();
    await windows.first().waitFor();
    await atRest();
    expect(await windows.count()).toBe(1);
    await windows.getByRole('button', { name: 'Close', exact: true }).click();
    await windows.waitFor({ state: 'detached' });
    // The page takes no press while the list below loads anew.
    await atRest();
  }
});

it('a seller changes an address in the wizard for the profile', async () => {
  const { page, input, press, acknowledge, errors } = await openWebPage('Marketplace forms');
  await input('Mobile number').waitFor();
  await press('Next');
  await press('Next');
  await press('Edit');
  await input('Town').fill('Kochi');
  await press('Save');
  await page.getByText(/Kochi/).waitFor();
  await press('Next');
  await press('Submit');
  await acknowledge('Profile Updated Successfully.');
  expect(errors).toEqual([]);
});

it.each(['Edit', 'Delete'])(
  'a seller is asked before the profile is left with an address changed by "%s"',
  async (change) => {
    const { page, tabs, input, press, acknowledge } = await openWebPage('Marketplace forms');
    await input('Mobile number').waitFor();
    await press('Next');
    await press('Next');
    // Both changes make the text Surat disappear: Edit replaces the town, and Delete removes the
    // address. That is the sign that the change took effect before the user leaves.
    const address = page.getByText(/Surat/);
    await address.waitFor();
    await press(change);
    if (change === 'Edit') {
      await input('Town').fill('Kochi');
      await press('Save');
    }
    await address.waitFor({ state: 'detached' });
    await tabs.getByRole('link', { name: 'Orders' }).click();
    await acknowledge('What you entered will be lost.');
  },
);

it('what the user has typed outlasts a lost answer, and an ended session leaves its last step open', async () => {
  const { page, server, input, press, choose, acknowledge } = await openWebPage('Suppliers');
  const enquiry = input('What do you need?');
  await press('Send');
  await page.getByText('Say what you need.').waitFor();
  await enquiry.fill('20 chairs');
  // No number of times is given, so answers are dropped until reconnect is called.
  const reconnect = server.answer({}, { drop: true });
  await press('Send');
  await acknowledge('this may have gone through');
  expect(await enquiry.inputValue()).toBe('20 chairs');
  reconnect();
  await choose('It is urgent');
  await press('Send');
  await acknowledge('Sample Traders has your enquiry.');
  // The field is emptied only after the answer confirms the enquiry; after the lost answer above
  // it still held the text.
  expect(await enquiry.inputValue()).toBe('');
  await enquiry.fill('5 desks');
  server.endSessions();
  await press('Send');
  await acknowledge('your last step may have gone through');
  await page.waitForURL('**/SESSION_EXPIRE.jsp');
});

it('whoever stays after the end of the session can sign on in another window and go on with a form', async () => {
  const { page, server, press, acknowledge } = await openWebPage('Forms');
  const title = page.getByRole('textbox', { name: 'Title' });
  const [state, city] = [page.locator('[name="STATE"]'), page.locator('[name="CITY"]')];
  await press('Delivery');
  await title.fill('Desk lamp');
  server.endSessions();
  // The cities of the chosen state have to come from the server, so this choice is what meets the
  // ended session.
  await state.selectOption('MH');
  await stayOnPage(page, () => acknowledge('Your session has ended. Please sign on again.'));
  expect(await title.inputValue()).toBe('Desk lamp');

  // The new session starts in the same browser context, whose cookies the open page shares, so the
  // form goes on without a reload.
  await startSession(page.context(), server, 'web1');
  await state.selectOption('UP');
  // An option in a closed list does not count as visible, so the wait is for its presence.
  await city.getByRole('option', { name: 'Agra' }).waitFor({ state: 'attached' });
});

it('an enquiry that met the end of the session can be sent again after another sign-on', async () => {
  const { page, server, press, acknowledge } = await openWebPage('Suppliers');
  await page.getByLabel('What do you need?').fill('20 chairs');
  server.endSessions();
  await press('Send');
  await stayOnPage(page, () => acknowledge('your last step may have gone through'));

  await startSession(page.context(), server, 'web1');
  // Nothing is typed again: the enquiry must still be in its field.
  await press('Send');
  await acknowledge('Sample Traders has your enquiry.');
});

it('the form of a bank guarantee keeps its contract, sends the files that it shows, and stays', async () => {
  const { page, server, openTab, choose, press, acknowledge } =
    await openWebPage('Marketplace forms');
  await choose('Bank guarantee');
  const form = page.locator('[data-form-id="EPBG_DETAILS_FORM"]');
  await form.getByLabel('IFSC').waitFor();
  // Another widget of the page may show the guarantee of another contract.
  await page.evaluate("zav.epbg.contractNo = 'CN-2026-0002'");
  // The loop gives each text box the same value, so the IFSC, which needs another one, is filled
  // after it.
  for (const field of await form.getByRole('textbox').all()) await field.fill('k@example.org');
  await form.getByLabel('IFSC').fill('pqrs0123456');
  const upload = async () => {
    await form.locator('[type="file"]').setInputFiles(photo);
    await press('Upload');
    await form.getByText('Uploaded').waitFor();
  };
  await upload();
  // With its file removed the form counts as incomplete, even though that file had been uploaded
  // before.
  await press(`Remove ${photo.name}`);
  await press('Submit');
  await acknowledge('Please upload required files');
  await upload();
  await press('Submit');
  await acknowledge('Details submitted.');
  await press('Submit');
  await acknowledge('The details of this bank guarantee are submitted already.');
  const sent = server.requests.filter(({ fields }) => fields.INPUT_ACTION === 'VERIFY_EPBG');
  // Submit is pressed three times but only two requests leave, so one of the presses is settled
  // within the page.
  expect(sent).toHaveLength(2);
  await openTab('Orders');
  expect(await page.getByRole('dialog').count()).toBe(0);
});
