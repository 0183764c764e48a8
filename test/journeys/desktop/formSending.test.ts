/*
 * Fills in and sends the forms of the desk as a user would, and checks what reaches the server,
 * which messages appear and what remains in the fields. That includes answers that refuse, come
 * late, get lost or do not come at all. Each test begins with a new desk at the workspace of
 * forms, and the helpers find controls by their exact labels when they are called. Where the
 * server has to behave in a special way, the test arranges that before the click that sends,
 * because a later arrangement could miss the request.
 */
import type { Locator } from 'playwright-core';
import { afterEach, beforeEach, expect, it } from 'vitest';
import { hurry } from '../hurry';
import { readDialog } from '../tapPause';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;

beforeEach(async () => {
  desk = await openDesk();
  await desk.openTab('Forms');
});
afterEach(() => desk.close());

/**
 * Several windows can lie on one another with buttons of the same name. The last one in the
 * document is taken, which here belongs to the window opened last.
 */
const button = (name: string) => desk.page.getByRole('button', { name, exact: true }).last();
const field = (name: string) => desk.page.getByRole('textbox', { name, exact: true });
const list = (name: string) => desk.page.getByRole('combobox', { name, exact: true });

async function choose(name: string, option: string): Promise<void> {
  await list(name).click();
  await desk.page.getByRole('option', { name: option, exact: true }).click();
}

/**
 * Part of the message is enough to find its dialog. It waits until the dialog has gone, or the
 * next step might meet the old message instead of a new one.
 */
async function acknowledge(message: string): Promise<void> {
  const dialog = desk.page.getByRole('dialog').filter({ hasText: message }).last();
  await dialog.getByRole('button', { name: 'OK' }).click();
  await dialog.waitFor({ state: 'detached' });
}

/**
 * The file exists only in memory, with a single letter as its content, so no file chooser of the
 * system and no file on the disk is involved.
 */
const addFile = (name: string) =>
  desk.page
    .locator('.btn-fileupload')
    .last()
    .setInputFiles({ name, mimeType: 'application/pdf', buffer: Buffer.from('x') });

/**
 * Answers for this moment and does not wait, so the focus must have moved by then.
 */
const hasFocus = (control: Locator) =>
  control.evaluate((element) => element === document.activeElement);

it('a seller lists a product by keyboard alone, and looks at a preview first', async () => {
  const { page, server, atRest } = desk;
  const { keyboard } = page;
  // Presses Tab until the control has the focus, and looks before each press, so a control that
  // has it already is left alone. The limit of 60 turns a control that cannot be reached by Tab
  // into a failure that names it, instead of an endless loop.
  const goTo = async (control: Locator) => {
    for (let presses = 0; presses < 60; presses++) {
      if (await hasFocus(control)) return;
      await keyboard.press('Tab');
    }
    expect.fail(`The key Tab does not lead to ${control}`);
  };
  // The key End takes the last option of a list: Stationery for the category, Kerala for the state
  // and Kozhikode for the city.
  const takeLast = async (control: Locator) => {
    await goTo(control);
    await keyboard.press('End');
  };
  const send = async () => {
    await goTo(button('List the product'));
    await keyboard.press('Enter');
  };

  await goTo(field('Title'));
  await keyboard.type('Garden chair');
  await takeLast(list('Category'));
  await goTo(page.getByRole('radio', { name: 'New' }));
  // In a group of radio buttons an arrow key moves the choice as well as the focus, here from new
  // to used.
  await keyboard.press('ArrowDown');
  await goTo(field('Flaws'));
  await keyboard.type('A scratch');
  await goTo(field('Price'));
  await keyboard.type('1234.5');
  await goTo(page.getByRole('checkbox', { name: 'These details are true' }));
  await keyboard.press('Space');
  // The check opens the field set with the missing value.
  await send();
  // The state was left out on purpose, so this first attempt must be refused and lead the user to
  // the gap.
  expect(await hasFocus(list('State'))).toBe(true);
  await takeLast(list('State'));
  // Kozhikode is the last city of Kerala, so the city can be chosen only after the choice of the
  // state has taken effect.
  await atRest();
  await takeLast(list('City'));

  await goTo(button('Preview'));
  await keyboard.press('Enter');
  const preview = page.getByRole('dialog', { name: 'Preview' });
  // The preview shows words where the request has codes: Kerala is sent as KL, and Indian rupee as
  // INR. The typed 1234.5 is shown as 1,234.50 and sent as 1234.50.
  for (const text of ['Stationery', 'Used', 'Indian rupee', '1,234.50', 'Kerala', 'Kozhikode']) {
    await preview.getByText(text, { exact: true }).waitFor();
  }
  await keyboard.press('Escape');
  await preview.waitFor({ state: 'detached' });

  await send();
  await page.getByText('Your product is listed.').waitFor();
  // The enter key presses no button of a message.
  await readDialog(page);
  await keyboard.press('Space');
  await page.getByRole('dialog').waitFor({ state: 'detached' });
  const sent = server.requests.find(({ fields }) => fields.INPUT_ACTION === 'LIST_PRODUCT');
  expect(JSON.parse(sent?.fields.JSON_DATA ?? '')).toMatchObject({
    ...{ TITLE: 'Garden chair', CATEGORY: 'ST', CONDITION: 'USED', FLAWS: 'A scratch' },
    ...{ CURRENCY: 'INR', PRICE: '1234.50', STATE: 'KL' },
  });
});

it('a payout takes only the right code, and one whose answer gets lost stands in the list', async () => {
  const { page, server } = desk;
  await desk.openTab('Sending');
  await button('Request a payout').click();
  await field('Account').fill('1234');
  await field('Amount').fill('2500');
  await button('Pay').click();
  await page.getByRole('dialog', { name: 'Check and confirm' }).getByText('2,500.00').waitFor();
  await button('Confirm').click();
  await field('One-time code').fill('111111');
  await button('Confirm').click();
  await acknowledge('The code is wrong.');
  // Once the message has gone, the focus has to return to the button, so that a keyboard user can
  // go on from there.
  expect(await hasFocus(button('Confirm'))).toBe(true);
  await field('One-time code').fill('123456');
  // For one request the payout is booked but its answer does not reach the page. The page can only
  // say that it may have gone through, while the list already shows the booking.
  server.answer({ INPUT_ACTION: 'PAY_OUT' }, { lost: true, times: 1 });
  await button('Confirm').click();
  await acknowledge('this may have gone through');
  await page.getByText('BK-0001', { exact: true }).waitFor();
  await button('Confirm').click();
  // Confirming again must not pay a second time. The answer names BK-0001, the booking of the
  // attempt whose answer was lost.
  await acknowledge('Your payout is booked as BK-0001.');
  expect(await page.getByRole('dialog').count()).toBe(0);
});

it('a pickup outlasts Escape and a server that does not answer', async () => {
  const { page, server } = desk;
  await desk.openTab('Sending');
  await button('Book a pickup').click();
  await field('Contact').fill('Ravi');
  await choose('City', 'Agra');
  await addFile('papers.pdf');
  // Escape must not throw the entries away. It asks, and "Cancel" returns to the window with
  // everything in it.
  await page.keyboard.press('Escape');
  await page.getByText('What you entered will be lost.').waitFor();
  await button('Cancel').click();

  // The empty pattern fits every request, so the server drops them all until this is undone. The
  // attached file is the first to fail, which is why the message names it.
  const reconnect = server.answer({}, { drop: true });
  await button('Book').click();
  await acknowledge('papers.pdf: Exception occured while uploading the file');
  expect([await field('Contact').inputValue(), await list('City').inputValue()]).toEqual([
    'Ravi',
    'Agra',
  ]);
  reconnect();
  // One upload gets no answer at all. The test waits until the server has received it, so that
  // "Cancel" surely ends an upload under way, and the next attempt goes through because this
  // applies only once.
  server.answer({ INPUT_ACTION: 'FILE_ATTACH_ACTION' }, { silent: true, times: 1 });
  const sent = server.next({ INPUT_ACTION: 'FILE_ATTACH_ACTION' });
  await button('Book').click();
  await sent;
  const upload = page.getByRole('dialog', { name: 'Uploading files' });
  await upload.getByRole('button', { name: 'Cancel' }).click();
  await upload.waitFor({ state: 'detached' });
  await button('Book').click();
  await acknowledge('Your pickup is booked as BK-0001.');
});

it('a warehouse, a quote, a supplier and a request for a new price are sent', async () => {
  const { page } = desk;
  await desk.openTab('Steps');
  await field('Name').fill('North yard');
  await choose('State', 'Kerala');
  await field('Postcode').fill('682001');
  await page.getByRole('tab', { name: 'Space' }).click();
  await field('Area in square metres').fill('200');
  // The last tab has not been opened before. The check opens it.
  await button('Add the warehouse').click();
  await page.getByRole('checkbox', { name: 'Mon' }).check();
  await field('E-mail').fill('yard@example.com');
  await button('Add the warehouse').click();
  await acknowledge('Your warehouse is added.');

  await desk.openTab('Rows');
  await button('Add a delivery').click();
  await field('Place').last().fill('Agra');
  await page.getByRole('button', { name: 'Remove this delivery' }).first().click();
  await addFile('quote.pdf');
  await button('Preview').click();
  await page.getByRole('dialog', { name: 'Preview' }).getByText('quote.pdf').waitFor();
  await page.keyboard.press('Escape');
  await button('Send the quote').click();
  await acknowledge('Your quote is sent.');
  const sent = desk.server.requests.find(({ fields }) => fields.INPUT_ACTION === 'SEND_QUOTE');
  // The new delivery was added at the end and the first one removed, so Pune and Agra remain in
  // this order. Each field of the rows is sent as one array, and the places must come from the
  // rows that are left.
  expect(JSON.parse(sent?.fields.JSON_DATA ?? '')).toMatchObject({
    QUOTE_DELIVERY: { PLACE: ['Pune', 'Agra'] },
  });

  await desk.openTab('Supplier');
  // The server counts this name as registered already, so the first attempt is refused although
  // the form itself is complete.
  await field('Name').fill('Test');
  await field('E-mail').fill('asha@example.com');
  await page.getByRole('tab', { name: 'Bank' }).click();
  await field('Account holder').fill('Asha');
  await field('Account number').fill('11880001');
  await button('Register the supplier').click();
  await acknowledge('This supplier is registered already.');
  // The field that the server refuses is in another tab.
  expect(await hasFocus(field('Name'))).toBe(true);
  await field('Name').fill('Asha Traders');
  await button('Register the supplier').click();
  await acknowledge('The supplier is registered.');

  await desk.openTab('Sending');
  await button('Ask for a new price').click();
  await field('Product').fill('Garden hose');
  await field('Reason').fill('Rubber costs more');
  await button('Save draft').click();
  await acknowledge('Your draft is saved');
});

it('the next supplier gets no bank account, and the next quote no signed papers, of the last one', async () => {
  const { page, server } = desk;
  const openPart = (name: string) => page.getByRole('tab', { name, exact: true }).click();
  // Counts anew at each call. A count that is still 1 after a second attempt shows that the form
  // stopped it before anything was sent.
  const sentBy = (action: string) =>
    server.requests.filter(({ fields }) => fields.INPUT_ACTION === action).length;
  await desk.openTab('Supplier');
  await field('Name').fill('Asha Traders');
  await field('E-mail').fill('asha@example.com');
  await openPart('Bank');
  await field('Account holder').fill('Asha');
  await field('Account number').fill('11880001');
  await openPart('Papers');
  await addFile('licence.pdf');
  await button('Register the supplier').click();
  await acknowledge('The supplier is registered.');
  // The form is back at its first tab.
  await field('Name').fill('Ravi Traders');
  await field('E-mail').fill('ravi@example.com');
  // Sent on purpose without visiting the bank tab. If the account of the last supplier were still
  // in there unseen, the check would pass and this supplier would be registered with it.
  await button('Register the supplier').click();
  await page.getByText('Account number is required.').waitFor();
  expect(sentBy('REGISTER_SUPPLIER')).toBe(1);
  await field('Account holder').fill('Ravi');
  await field('Account number').fill('11880002');
  await openPart('Papers');
  // The attached file belongs to the last supplier as well, so it must have gone along with the
  // account.
  expect(await page.getByText('licence.pdf').count()).toBe(0);
  await button('Register the supplier').click();
  await acknowledge('The supplier is registered.');

  await desk.openTab('Rows');
  await addFile('quote.pdf');
  await button('Send the quote').click();
  await acknowledge('Your quote is sent.');
  await field('Buyer').fill('Depot Agra');
  await button('Send the quote').click();
  // The same holds for the quote: its file must not go along with the next one, so the form has to
  // ask for a new file.
  await page.getByText('Signed quote is required.').waitFor();
  expect(sentBy('SEND_QUOTE')).toBe(1);
});

it('a request for a new price that is saved says so, even if the server has no more templates of this build', async () => {
  const { page, openTab, atRest } = desk;
  await openTab('Sending');
  await button('Ask for a new price').click();
  await field('Product').fill('Garden hose');
  // Loads that are still under way have to end first, because after the next line the page can
  // fetch no further template.
  await atRest();
  await page.route('**/*_UITEMPLATES*/**', (route) => route.fulfill({ status: 404 }));
  await button('Save draft').click();
  await acknowledge('Your draft is saved');
  // Counting all dialogs proves that the form's window has closed and that no message about a
  // failed load has come up in its place.
  expect(await page.getByRole('dialog').count()).toBe(0);
});

it('a window without a close tool can be left after half a minute without an answer', async () => {
  const { page, server } = desk;
  await desk.openTab('Sending');
  await button('Ask for a new price').click();
  await field('Product').fill('Garden hose');
  await hurry(page);
  // The draft stays without an answer until the release near the end, so everything in between
  // happens while the request is still open.
  const release = server.hold({ INPUT_ACTION: 'SAVE_DRAFT' });
  await button('Save draft').click();
  await button('Cancel').click();
  await acknowledge('No answer has arrived');
  expect(await field('Product').count()).toBe(0);
  // Another window is opened, filled in and left, which shows that the unanswered request does not
  // block the rest of the desk.
  await button('Book a pickup').click();
  await field('Contact').fill('Ravi');
  await button('Cancel').click();
  await button('OK').click();
  // The answer comes when its window has long been closed. Its message must still appear, or the
  // user would believe that the draft was lost.
  release();
  await acknowledge('Your draft is saved');
});

it('a checker who changes their mind leaves the remark, and the request stays as it is', async () => {
  const { page, server, openTab } = desk;
  await openTab('Price requests');
  await openTab('Pending');
  await page.getByRole('row', { name: 'PR-1006' }).getByRole('button').last().click();
  await page.getByRole('menuitem', { name: 'Review' }).click();
  // Each verdict opens a window of its own for the remark, under a different label. Going through
  // both shows that leaving the first does not spoil the second.
  for (const [verdict, remark] of [
    ['Reject', 'Reason'],
    ['Approve', 'Comment'],
  ] as const) {
    await button(verdict).click();
    // Found by its field for the remark, since the window of the request below has to be told
    // apart from it.
    const window = page.getByRole('dialog').filter({ has: field(remark) });
    await field(remark).fill('Too early');
    await window.getByRole('button', { name: 'Cancel' }).click();
    // Here the message is a question, and its OK agrees to drop the remark.
    await acknowledge('What you entered will be lost.');
    await window.waitFor({ state: 'detached' });
  }
  // The request itself must still be open and ready for a verdict after both remarks were dropped.
  await button('Approve').waitFor();
  const actions = server.requests.map(({ fields }) => fields.INPUT_ACTION);
  expect(actions.filter((action) => action === 'REJECT' || action === 'APPROVE')).toEqual([]);
});

it('preferences and notes are there again after a new start', async () => {
  const { page, atRest } = desk;
  const format = (name: string) => page.getByRole('radio', { name, exact: true });
  const openPreferences = () => page.getByRole('button', { name: 'Preferences' }).first().click();
  const openNotes = async () => {
    await desk.openTab('Supplier');
    await button('Notes').click();
    await field('Your note').waitFor();
    // The field can show before a stored note has arrived, so it waits for rest before a test
    // types or reads.
    await atRest();
  };
  await openPreferences();
  await format('2026-03-31').check();
  await button('Save').click();
  await acknowledge('Your preferences are saved.');
  await openNotes();
  // The text has the focus.
  await page.keyboard.press('Control+A');
  // Everything is selected beforehand, so this text replaces whatever the note contained.
  await page.keyboard.type('Call Agra');
  // Escape closes the note and its text is then saved. The answer is held back while the user
  // types into the form below, which must be possible during the saving.
  const release = desk.server.hold({ INPUT_ACTION: 'SAVE_NOTE' });
  await page.keyboard.press('Escape');
  await field('Name').fill('Asha');
  release();
  // The note has to be saved before the reload, which could otherwise cut its request off.
  await atRest();

  await page.reload();
  await desk.openTab('Forms');
  await openPreferences();
  await format('2026-03-31').waitFor();
  await atRest();
  // This reads the state at once, hence the wait for rest before it, by which time the stored
  // preferences are in the form.
  expect(await format('2026-03-31').isChecked()).toBe(true);
  await button('Close').click();
  await openNotes();
  expect(await field('Your note').inputValue()).toBe('Call Agra');
  // The menu of notes must also show a time of day, in a form such as 14:05.
  await page
    .locator('.notes-menu')
    .getByText(/\d\d:\d\d/)
    .waitFor();
});
