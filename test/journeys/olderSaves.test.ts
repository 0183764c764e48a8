/*
 * These tests open the same thing on two devices or windows, save it in one, and then save from
 * the other, which still holds the older state. What should happen depends on the data: most saves
 * are refused as a whole, the rows of a log are merged, and a note keeps both texts. A refusal
 * must leave the entry on the screen, and the save must work after the newer state has been
 * loaded. The order of steps matters throughout: the second device has to load its state before
 * the first one saves, or there is no conflict.
 */
import { expect, it, onTestFinished } from 'vitest';
import { layout, slot, workspace } from '#server/builders/workspaces';
import { fourthWeek } from '#server/features/services/testMarket';
import { type SampleServerOptions, startSampleServer } from '#server/sampleServer';
import { type App, openPhone } from './app';
import { desk, openScreen, type Stage, type UserScreen } from './marketStage';
import { pressInTurn } from './tapPause';

/**
 * The tests get their devices without close, as openDesks has already arranged the closing.
 */
type Device = Omit<App, 'close'>;

/**
 * A part of the message that several kinds of data share when a save is refused.
 */
const refusal = 'has changed since you opened it here';

/** Opens a marketplace's screen on two devices of one user. */
async function openTwice(address: string, stage: Stage = {}) {
  // The first screen brings the server with it, and the second one joins that server. With two
  // servers neither device would ever see what the other has saved.
  const first = await openScreen(address, stage);
  onTestFinished(first.close);
  const second = await first.join(stage.userName ?? 'seller1', address, stage.browser);
  return [first, second] as const;
}

/** Opens the app in two browsers of one user, on wide screens. */
async function openDesks(userName: string, options?: SampleServerOptions) {
  // One server for both browsers, so that a save in one makes the state in the other outdated.
  const server = await startSampleServer(options);
  onTestFinished(server.close);
  const open = async (): Promise<Device> => {
    const app = await openPhone(server, desk);
    onTestFinished(app.close);
    await app.startAtHome({}, '', userName);
    await app.atRest();
    return app;
  };
  // The second browser starts after the first has come to rest. Both have loaded their state
  // before the test changes something.
  return [await open(), await open()] as const;
}

async function acknowledge({ page }: Device, text: string): Promise<void> {
  const message = page.getByRole('dialog').filter({ hasText: text });
  await message.getByRole('button', { name: 'OK', exact: true }).click();
  // Waiting until the message is gone keeps a later step from finding this one instead of a new
  // message.
  await message.waitFor({ state: 'detached' });
}

// The two devices change different fields of the profile. The second save is refused all the same,
// since it would carry the old account number along.
it('a profile keeps the bank account from another device, and the refused entry stays', async () => {
  const [first, second] = await openTwice('#WORKSPACE_ID=UPDATE_USER_PROFILE_WS&tabId=3');
  const submit = async ({ button, field }: UserScreen, itemId: string, text: string) => {
    await field(itemId).fill(text);
    await button('Submit').tap();
  };
  await submit(first, 'ACCOUNT_NUMBER', '111222333');
  await first.acknowledge('Profile Updated Successfully.');
  await submit(second, 'BANK_NAME', 'River Bank');
  await second.acknowledge(refusal);
  // The refused text stays in the field, so the user can see what still has to be entered.
  expect(await second.field('BANK_NAME').inputValue()).toBe('River Bank');

  // Loading the page again fetches the account number from the first device. The same bank name is
  // then accepted, because it is now based on the newest state.
  await second.page.reload();
  await expect.poll(() => second.field('ACCOUNT_NUMBER').inputValue()).toBe('111222333');
  await second.atRest();
  await submit(second, 'BANK_NAME', 'River Bank');
  await second.acknowledge('Profile Updated Successfully.');
  // The saved profile has to show the first device's number after the second device's save.
  await second.page.locator('.zav-screen').getByText('111222333').waitFor();
});

it('a price list is saved several times in one window, but not over that of another', async () => {
  const [first, second] = await openDesks('web1');
  const open = ({ page }: Device) =>
    page.locator('.subNav').getByRole('link', { name: 'Suppliers', exact: true }).click();
  // Finds the price field of a row, counted from 0.
  const price = ({ page }: Device, index: number) =>
    page.getByRole('textbox', { name: 'Price, ' }).nth(index);
  const save = async (device: Device, index: number, text: string, result: string) => {
    await price(device, index).fill(text);
    await device.page.getByRole('button', { name: 'Save', exact: true }).click();
    await acknowledge(device, result);
  };
  await open(first);
  await open(second);
  // The second window must have its list before the first one saves, otherwise it would load the
  // new prices and have nothing to conflict with.
  await price(second, 0).waitFor();
  // The window's own first save must not make its second one look outdated.
  for (const text of ['3,100', '3,200']) {
    await save(first, 0, text, 'Your price list is saved.');
  }
  // The second window changes another row than the first did and is still refused, so the check
  // covers the list as a whole and not the single price.
  await save(second, 1, '77', refusal);
  expect(await price(second, 1).inputValue()).toBe('77');
});

// Both screens open the form for the same invoice before either of them saves.
it('a corrected invoice is not undone by one that was opened before', async () => {
  const office = { userName: 'office1', browser: desk };
  const [first, second] = await openTwice('#WORKSPACE_ID=ORDERS_WS', office);
  const quantity = ({ field }: UserScreen) => field('SuppliedQty');
  // Opens the form for correcting the invoice and waits until it has its quantity and the app is
  // at rest, so that loading can't overwrite what is filled in next.
  const open = async (screen: UserScreen) => {
    await screen.page.getByRole('tab', { name: 'Shipment wise' }).click();
    await screen.page.getByRole('button', { name: 'Regenerate' }).click();
    await quantity(screen).waitFor();
    await screen.atRest();
  };
  // Stops at the preview, because the outdated screen is already refused at that step.
  const preview = async (screen: UserScreen, text: string) => {
    await quantity(screen).fill(text);
    await screen.field('BILL_ADDR').selectOption('1 Sample Street, Pune');
    await screen.button('Preview invoice').click();
  };
  // Goes the whole way from the quantity to the saved correction.
  const book = async (screen: UserScreen, text: string) => {
    await preview(screen, text);
    await screen.page.getByLabel('I agree').check();
    await screen.button('Create invoice').click();
    await screen.acknowledge('Shipment modified successfully.');
    await screen.atRest();
  };
  for (const screen of [first, second]) {
    await screen.page.getByRole('link', { name: 'CN-2026-0010' }).first().click();
    await open(screen);
  }
  // The first screen corrects the invoice twice and opens the form anew in between, so its second
  // correction is based on its first.
  await book(first, '5');
  await open(first);
  await book(first, '6');
  // The second screen still holds the form from before both corrections. Its 3 is refused but
  // stays in the field.
  await preview(second, '3');
  await second.acknowledge(refusal);
  expect(await quantity(second).inputValue()).toBe('3');

  // Going back gives up the refused entry after a warning. The form then opens with 6, the
  // quantity of the last correction.
  await second.button('Back').click();
  await second.acknowledge('What you entered will be lost.');
  await second.atRest();
  await open(second);
  expect(await quantity(second).inputValue()).toBe('6');
  // From the current state the same quantity of 3 goes through, so the refusal concerned the age
  // of the form and not the number.
  await book(second, '3');
});

// Here two users of one order write new invoices, while the test before corrects an existing one.
it('goods that a colleague has invoiced meanwhile are not invoiced once more', async () => {
  const contract = 'CN-2026-0004';
  const first = await openScreen('#WORKSPACE_ID=ORDERS_WS');
  onTestFinished(first.close);
  const { orders } = first.server;
  // The order is paid and accepted directly on the server, so the test can begin with the invoice.
  orders.pay(contract, '59.00');
  orders.accept(contract);
  const second = await first.join('office1', '#WORKSPACE_ID=ORDERS_WS', desk);
  const openForm = async ({ page, field, atRest }: UserScreen) => {
    await page.getByRole('tab', { name: 'Consignee wise' }).click();
    // Other tabs can have the same button in the page, hence the restriction to the visible one.
    await page.locator('.process-order-btn:visible').click();
    await field('INVOICE_NO').waitFor();
    await atRest();
  };
  const preview = async ({ type, field, button }: UserScreen, INVOICE_NO: string) => {
    const day = '10/03/2026';
    // The one day serves for the invoice and the dispatch, and each invoice is for 2 pieces.
    await type({ INVOICE_NO, INVOICE_DATE: day, DISPATCH_DATE: day, SuppliedQty: '2' });
    await field('BILL_ADDR').selectOption('1 Sample Street, Pune');
    await field('DISPATCH_MODE').selectOption('By hand');
    await button('Preview invoice').click();
  };
  // The result is a parameter, because the same steps end in a new invoice or in a refusal.
  const book = async ({ page, button, acknowledge }: UserScreen, result: string) => {
    await page.getByLabel('I agree').check();
    await button('Create invoice').click();
    await acknowledge(result);
  };
  for (const screen of [first, second]) {
    await screen.page.getByText(contract).first().click();
    await openForm(screen);
  }
  // The second user gets to the preview while the order is still unchanged. The refusal can
  // therefore only come when the invoice is created.
  await preview(second, 'B-1');
  await second.button('Create invoice').waitFor();
  await preview(first, 'A-1');
  await book(first, 'Invoice created.');
  // The invoice A-1 was created after this preview, so B-1 must not be booked on top of it.
  await book(second, 'The invoices of this order have changed');
  // Leaving the preview leads back to the form, where the refused invoice number is still filled
  // in.
  await second.button('Cancel').click();
  expect(await second.field('INVOICE_NO').inputValue()).toBe('B-1');

  await second.button('Back').click();
  await second.acknowledge('What you entered will be lost.');
  await second.atRest();
  // The form is opened again from the order with A-1 in it. B-1 is then accepted.
  await openForm(second);
  await preview(second, 'B-1');
  await book(second, 'Invoice created.');
});

/** Opens the log of one week on two devices of the seller. */
async function openLogs() {
  // Both devices belong to the seller, which is the user that openTwice takes if none is given.
  const [first, second] = await openTwice('#WORKSPACE_ID=ORDERS_WS');
  /** A cell of the week's first day. */
  const cell = ({ page }: UserScreen, column: string) =>
    page.locator(`[data-pk-id="${fourthWeek}001|id|${column}"]`);
  // The caller gives the expected message. It is closed and the app comes to rest, so the rows
  // have their new state before a test reads them.
  const save = async (screen: UserScreen, result: string) => {
    await pressInTurn(screen.button('Save'), 'tap');
    await screen.acknowledge(result);
    await screen.atRest();
  };
  // Both devices open the same week before a test changes it, so each starts from the same rows.
  for (const screen of [first, second]) {
    const { page, button, atRest } = screen;
    await page.locator('[data-item-id="offering_type"]').selectOption({ label: 'Services' });
    await page.getByRole('link', { name: 'CN-2026-0019', exact: true }).tap();
    await button('Log Diary').first().tap();
    await cell(screen, '$hours').waitFor();
    await atRest();
  }
  // The helpers are handed out along with the screens, since they depend on the opened week.
  return { first, second, cell, save, success: 'Service Log updated successfully' };
}

it('the row of a log takes over what another device has saved, below what was changed here', async () => {
  const { first, second, cell, save, success } = await openLogs();
  // Two saves from one device must both succeed, as the first brings its own row up to date.
  for (const text of ['Began late', 'Began at ten']) {
    await cell(first, 'seller_comments').fill(text);
    await save(first, success);
  }
  // The devices have changed different cells of the same row. The save is refused, but the row
  // takes over the other's comment and keeps the 6 hours entered here.
  await cell(second, '$hours').fill('6');
  await save(second, 'The log of 22/02/2026 has changed meanwhile');
  expect(await cell(second, 'seller_comments').inputValue()).toBe('Began at ten');
  expect(await cell(second, '$hours').inputValue()).toBe('6');
  // After the merge the same save succeeds without further input, and the comment of the first
  // device isn't lost.
  await save(second, success);
  expect(await cell(second, 'seller_comments').inputValue()).toBe('Began at ten');

  // Now the roles change: the first device doesn't know of the 6 hours and enters 5 in the same
  // cell.
  await cell(first, '$hours').fill('5');
  // A user leaves the cell when they press the field for the month.
  await cell(first, '$hours').blur();
  const chooseMonth = async ({ field, atRest }: UserScreen, month: string) => {
    // The option is found by its text, and its value is what the field is set to.
    const option = field('Billing_Cycle').getByRole('option').filter({ hasText: month });
    await field('Billing_Cycle').selectOption(await option.getAttribute('value'));
    await atRest();
  };
  await chooseMonth(first, 'Month - 3');
  // The change in the other month has no conflict. One save then covers both months: the new row
  // succeeds, and a second message reports the outdated one.
  await first.page.locator('[data-pk-id$="|seller_comments"]').first().fill('March');
  await save(first, success);
  await first.acknowledge('The log of 22/02/2026 has changed meanwhile');
  // Back in the month before, the 5 hours that were not saved must still be there.
  await chooseMonth(first, 'Month - 2');
  expect(await cell(first, '$hours').inputValue()).toBe('5');
});

it('a week of a log is submitted only as the user has seen it', async () => {
  const { first, second, cell, save, success } = await openLogs();
  await cell(first, '$hours').fill('3');
  await save(first, success);
  // The second device changes the next day, so its own row has no conflict. The day that the first
  // device changed is merely shown outdated on its screen.
  await second.page.locator(`[data-pk-id="${fourthWeek}002|id|$hours"]`).fill('6');
  const submit = async (result: string) => {
    await pressInTurn(second.button('Submit'), 'tap');
    // Submitting asks for a confirmation first, so each attempt takes two presses.
    await pressInTurn(second.button('Yes'), 'tap');
    await second.acknowledge(result);
    await second.atRest();
  };
  // The first attempt stops because a row of the week differs from what this user saw. The row
  // then shows the 3 hours of the other device.
  await submit('so the week is not submitted yet');
  expect(await cell(second, '$hours').inputValue()).toBe('3');
  // The user has now seen the current week, so the second attempt goes through. A submitted week
  // can no longer be edited, which the disabled cell shows.
  await submit(success);
  expect(await cell(second, '$hours').isEnabled()).toBe(false);
});

it('a workspace keeps the widget that another device has added', async () => {
  // The server gets a workspace of the user's own with one widget in it, so that there is
  // something both windows can change.
  const own = { SYSTEM_WORKSPACE_IND: 'N', WORKSPACE_DISPLAY_NM: 'Mine', BUNDLE_KEY: '' };
  const receipts = slot({ id: 'RECEIPTS_APP' });
  const [first, second] = await openDesks('desk1', {
    workspaces: [workspace('MINE_WS', [layout('MINE', [receipts])], own)],
  });
  const open = async ({ page, atRest }: Device) => {
    await page.locator('[data-item-id="update-workspace"]').click();
    await atRest();
  };
  // Picking the card only adds the widget to the selection; the button after it completes the
  // change.
  const add = async ({ page }: Device, widget: string) => {
    const card = page.locator('.vq-store-card', { hasText: widget });
    await card.getByRole('button', { name: 'Add' }).click();
    await page.locator('[data-item-id="storeBtnAction"]').click();
  };
  // The headings in the panel of chosen widgets, in the order in which they are shown.
  const chosen = ({ page }: Device) =>
    page.locator('[data-item-id="selectedWidgetPanel"] h4').allInnerTexts();
  await open(first);
  await open(second);
  await add(first, 'Latest invoices');
  await first.page.getByText('The workspace was saved.').waitFor();
  // The second window still has the selection without "Latest invoices". Saving it would remove
  // that widget, so it is refused and the window keeps its own choice.
  await add(second, 'Categories');
  await acknowledge(second, refusal);
  expect(await chosen(second)).toEqual(['Receipts by buyer', 'Categories']);

  // Once the choice is given up and the workspace opened again, the widget from the first window
  // is there and "Categories" is not.
  await second.page.getByRole('button', { name: 'Cancel', exact: true }).click();
  await acknowledge(second, 'What you entered will be lost.');
  await open(second);
  expect(await chosen(second)).toEqual(['Receipts by buyer', 'Latest invoices']);
});

// Unlike the other data, a note isn't refused: the text added in the second window is joined to
// what the first one added.
it('a note that is open on two devices keeps what was written on both', async () => {
  const [first, second] = await openDesks('desk1');
  const note = ({ page }: Device) => page.getByRole('textbox', { name: 'Your note' });
  const open = async ({ page, atRest }: Device) => {
    await page.getByRole('button', { name: 'Notes', exact: true }).click();
    await atRest();
  };
  const add = async (device: Device, text: string) => {
    // The cursor is moved to the end of the text, so that typing adds to the note and doesn't
    // split it.
    await note(device).press('ControlOrMeta+End');
    await device.page.keyboard.type(text);
    await device.page.keyboard.press('Escape');
    await device.atRest();
  };
  // Both windows open the note before anything is written, so both start from "Call Nagpur".
  for (const device of [first, second]) {
    for (const name of ['Forms', 'Supplier']) {
      await device.page.getByRole('tab', { name, exact: true }).click();
      await device.atRest();
    }
    await open(device);
  }
  // The second window hasn't seen "Call Pune" when it adds its own line. The result has both lines
  // in the order in which they were written.
  await add(first, '\nCall Pune');
  await add(second, '\nCall Agra');
  const both = 'Call Nagpur\nCall Pune\nCall Agra';
  for (const device of [first, second]) {
    await open(device);
    expect(await note(device).inputValue()).toBe(both);
  }
  // Later changes of the same window are based on its earlier ones.
  await add(second, '!');
  // Opening the note between the two additions shows whether the window continues from its own
  // last text. Exactly two marks must be there at the end: none lost and none doubled.
  await open(second);
  await add(second, '!');
  await open(second);
  expect(await note(second).inputValue()).toBe(`${both}!!`);
});

it('the schedule of a report is not replaced from a window that shows an earlier one', async () => {
  const [first, second] = await openDesks('desk1');
  const open = async (device: Device) => {
    const { page, atRest } = device;
    await page.getByText('Weekly orders', { exact: true }).first().click();
    // The buttons are there before the form, and do nothing until then.
    await atRest();
    // The button saves the report before it shows the schedule, so that message has to be closed
    // first.
    await page.getByRole('button', { name: 'Schedule', exact: true }).click();
    await acknowledge(device, 'The report was saved.');
    await atRest();
  };
  // The day is looked for in the dialog alone.
  const day = ({ page }: Device, name: string) =>
    page.getByRole('dialog').getByRole('radio', { name, exact: true });
  const save = async (device: Device, name: string, result: string) => {
    await day(device, name).check();
    await device.page.getByRole('button', { name: 'Save schedule' }).click();
    await acknowledge(device, result);
    await device.atRest();
  };
  // Both windows load their reports before a schedule is saved. This is what makes the second
  // window outdated later, although it opens the report after the save.
  for (const { page, atRest } of [first, second]) {
    await page.getByRole('tab', { name: 'Reports', exact: true }).click();
    await atRest();
  }
  await open(first);
  await save(first, 'Fri', 'The schedule was saved.');
  await open(second);
  // The second window would replace Friday without having shown it, so it is refused, and Tuesday
  // stays chosen.
  await save(second, 'Tue', refusal);
  expect(await day(second, 'Tue').isChecked()).toBe(true);

  // Cancelling asks whether the entry may be lost, hence the second press on "Yes".
  const press = (name: string) => second.page.getByRole('button', { name, exact: true }).click();
  await press('Cancel');
  await press('Yes');
  await second.atRest();
  // Opened again, the schedule shows Friday from the first window. Tuesday may now replace it,
  // since this user has seen what is being replaced.
  await open(second);
  expect(await day(second, 'Fri').isChecked()).toBe(true);
  await save(second, 'Tue', 'The schedule was saved.');
});
