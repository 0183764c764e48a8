/*
 * Checks that what a user has typed into a form outlasts a request from a window above it, a
 * reload, the back key and a hasty "Cancel". Before each test a new desk opens with the supplier's
 * form in front, and the tests then open a window for a picture, a bank transfer or a workspace
 * over it. The table of sendings pairs the steps of each window with the fields that identify its
 * request, so one test can hold back any of these requests and look at the form meanwhile.
 */
import { beforeEach, expect, it, onTestFinished } from 'vitest';
import { photo } from '../photo';
import { type Desk, openDesk } from './deskStage';

let desk: Desk;
/**
 * Starts as an empty object, so page is undefined until the hook assigns it. That is why the
 * locators below are functions: built once at the top, they would fail, and later they would
 * belong to the page of an earlier test.
 */
let { page } = {} as Desk;

beforeEach(async () => {
  desk = await openDesk();
  ({ page } = desk);
  // Registered as soon as the desk exists, so it is closed even if one of the tabs below fails to
  // open.
  onTestFinished(() => desk.close());
  await desk.openTab('Forms');
  await desk.openTab('Supplier');
});

const button = (name: string) => page.getByRole('button', { name, exact: true });
const supplier = () => page.locator('.SUPPLIER_FORM input[type=text]').first();
const payee = () => page.getByRole('textbox', { name: 'Payee', exact: true });
const nameOfWorkspace = () => page.locator('[data-item-id=propertyPanel]').getByRole('textbox');

async function openStore() {
  await button('New workspace').click();
  await desk.atRest();
}

async function openTransfer() {
  await button('Bank transfer').click();
  await payee().waitFor();
}

/** Each opens a window over the form, fills it in, and sends what stands there. */
const sendings = {
  'a picture': {
    request: { imgHandle: 'STORE_USER_IMAGE' },
    async send() {
      await page.locator('#picedit').click();
      await page.locator('[name=newPicedit]').setInputFiles(photo);
      await button('Upload Picture').click();
    },
  },
  'a bank transfer': {
    request: { INPUT_ACTION: 'SAVE_TRANSFER_ACTION' },
    async send() {
      await openTransfer();
      await payee().fill('Asha');
      await page.getByRole('combobox', { name: 'Bank', exact: true }).press('End');
      await page.getByRole('textbox', { name: 'Pay on', exact: true }).click();
      // The calendar's button for today spares the test a fixed date that would grow old.
      await page.locator('.vq-date-picker .x-date-today').click();
      await page.getByRole('textbox', { name: 'Amount in rupees' }).fill('5000');
      await button('Send').click();
    },
  },
  'a workspace': {
    request: { INPUT_ACTION: 'ACTION_APPSTORE_SAVE' },
    async send() {
      await openStore();
      const card = page.locator('.vq-store-card', { hasText: 'Latest invoices' });
      await card.getByRole('button', { name: 'Add' }).click();
      await nameOfWorkspace().fill('My corner');
      await button('Create').click();
    },
  },
};

it.each(Object.entries(sendings))(
  '%s that is being sent locks no form below it',
  async (_, { request, send }) => {
    await supplier().click();
    await page.keyboard.type('Ravi');
    // The hold and the wait are both set up before anything is sent. Once the request has arrived,
    // it stays unanswered until the release, so the form is surely looked at while the sending
    // goes on.
    const release = desk.server.hold(request);
    const sent = desk.server.next(request);
    await send();
    await sent;
    // An inert ancestor would take the field out of reach of mouse and keyboard. The search begins
    // at the field itself, and null means that nothing up to the root is inert.
    expect(await supplier().evaluate((field) => field.closest('[inert]'))).toBeNull();
    release();
    await desk.atRest();
    expect(await supplier().inputValue()).toBe('Ravi');
  },
);

it('the app loads anew with a saved workspace only if the user agrees to lose a filled form', async () => {
  await supplier().click();
  await page.keyboard.type('Ravi');
  await sendings['a workspace'].send();
  await page.getByText('The workspace was saved.').waitFor();
  await button('OK').click();
  await page.getByText('What you entered will be lost.').waitFor();
  await button('Cancel').click();
  await desk.atRest();
  expect(await supplier().inputValue()).toBe('Ravi');
  const reloaded = page.waitForEvent('load');
  // The timer lets this call return before the page goes away. A direct reload could destroy the
  // context in which the call still waits for its result.
  await page.evaluate('void setTimeout(() => location.reload())');
  await reloaded;
  // Refusing the first reload only kept the form. The workspace had been saved before, so it is
  // there after this one.
  await page.getByRole('tab', { name: 'My corner', selected: true }).waitFor();
});

it.each([
  { what: 'a new workspace', open: openStore, field: nameOfWorkspace },
  { what: 'a bank transfer', open: openTransfer, field: payee },
])(
  'the browser asks before a reload or the back key drops $what, but not once it is empty again',
  async ({ open, field }) => {
    const questions: string[] = [];
    // With a listener, Playwright no longer answers dialogs by itself, so the listener has to.
    // Dismissing the question keeps the page and its entries.
    page.on('dialog', (dialog) => {
      questions.push(dialog.type());
      return dialog.dismiss();
    });
    await open();
    await field().click();
    await page.keyboard.type('Asha');
    const steps = [() => page.reload(), () => page.goBack()];
    // The index tells how many questions are due: one after the reload, two after the back key.
    // They are polled because the step itself cannot be awaited.
    for (const [index, step] of steps.entries()) {
      // A refused step never ends.
      step().catch(() => {});
      await expect.poll(() => questions).toHaveLength(index + 1);
      expect(await field().inputValue()).toBe('Asha');
    }
    await field().fill('');
    // This reload is awaited, unlike the refused ones. A further question would be dismissed and
    // keep it from finishing, and the list would hold a third entry.
    await page.reload();
    expect(questions).toEqual(['beforeunload', 'beforeunload']);
  },
);

it('"Cancel" closes a bank transfer at once while it is empty, and later only if the user agrees', async () => {
  const transfer = page.getByRole('dialog', { name: 'Bank transfer' });
  const cancel = () => transfer.getByRole('button', { name: 'Cancel' }).click();
  await openTransfer();
  // A click without typing is no entry, so the first "Cancel" must not ask.
  await payee().click();
  await cancel();
  await transfer.waitFor({ state: 'detached' });

  await openTransfer();
  await payee().click();
  await page.keyboard.type('Asha');
  await cancel();
  // Both the transfer and the question have a button "Cancel", so each is looked up within its own
  // dialog. The locator searches anew at each use and therefore also finds the second question.
  const question = page.getByRole('dialog').filter({ hasText: 'What you entered will be lost.' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  expect(await payee().inputValue()).toBe('Asha');
  await cancel();
  await question.getByRole('button', { name: 'OK' }).click();
  await transfer.waitFor({ state: 'detached' });
});
