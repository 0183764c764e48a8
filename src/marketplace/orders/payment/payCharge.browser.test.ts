import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import '#core/dialogs/dialog';
import { vq } from '#core/root';
import { page as appPage } from '#core/server/page';
import { container } from '#device/container/container';
import { payCharge } from './payCharge';

const path = '/fulfilment/paymentPage.jsp';
/**
 * Quotes, Hindi letters, an ampersand and a currency sign show whether the form's encoding keeps
 * the text intact on its way to the server.
 */
const charge = {
  contractNumber: 'CN-1 "चीनी" & ₹',
  amount: '59.00',
  billingAddress: { city: 'Pune' },
};

const setHybrid = (isHybrid: boolean) => {
  vq.systempreferences = { isHybrid: () => isHybrid } as typeof vq.systempreferences;
};

/** Lets the page for paying return this result. */
const answerWith = (response: string) =>
  commands.answerRequests(path, {
    contentType: 'text/html',
    body: `<!doctype html><script>obj = ${JSON.stringify({ response })}</script>`,
  });

beforeEach(async () => {
  // The slash at the end matters: the page's name is resolved against this address, and without
  // the slash it would replace "fulfilment".
  vi.stubGlobal('getDomainUrl', () => `${location.origin}/fulfilment/`);
  const contentType = 'text/html; charset=utf-8';
  await commands.answerRequests('/SendForm.html', { contentType, body: '<!doctype html>' });
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  vq.systempreferences = undefined;
});

it('on the phone the charge is paid in a window, whose result comes back', async () => {
  setHybrid(true);
  await answerWith('[{"paymentStatus":"SUCCESS"}]');
  // The promise settles through the result callback, so a miss would leave it pending until the
  // test times out.
  const result = await new Promise((resolve) => payCharge(charge, resolve, vi.fn()));
  expect(result).toEqual({ paymentStatus: 'SUCCESS' });
  const [request] = await commands.requestsSeen(path);
  // The billing address is absent, although the charge has one, because the phone doesn't send it.
  expect(Object.fromEntries(new URLSearchParams(request?.body))).toEqual({
    contract_number: charge.contractNumber,
    amount: '59.00',
  });
});

// The list "[]" has no first entry, and "null" yields one that is no object, so neither counts as
// a result.
it.each(['Paid', '[]', 'null'])('says so when the page leaves %s as its result', async (text) => {
  setHybrid(true);
  await answerWith(text);
  const [showResult, miss] = [vi.fn(), vi.fn()];
  payCharge(charge, showResult, miss);
  await expect.element(page.getByText('Something went wrong.')).toBeVisible();
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect(showResult).not.toHaveBeenCalled();
  expect(miss).toHaveBeenCalledOnce();
});

it('a phone that runs no script in the window lets the user try again', async () => {
  setHybrid(true);
  const close = vi.fn();
  const { openBrowser } = container;
  container.openBrowser = () => ({
    // Reports the page as loaded as soon as someone listens, while the script below never answers.
    on: (event, run) => event === 'loadstop' && run({ url: '' }),
    executeScript() {},
    insertCSS() {},
    show() {},
    close,
  });
  // The clock is replaced before the payment starts, so that the waiting for a result runs on it.
  // The real one returns before the click, which needs it.
  vi.useFakeTimers();
  payCharge(charge, vi.fn(), vi.fn());
  await vi.advanceTimersByTimeAsync(5000);
  vi.useRealTimers();
  // This was a plain assignment, which restoring the mocks doesn't undo.
  container.openBrowser = openBrowser;
  expect(close).toHaveBeenCalledOnce();
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
});

it('in a browser the page takes the place of the app, and gets the address too', () => {
  setHybrid(false);
  // A real submission would navigate away from the test page. The mock records the form as the
  // context of its call.
  const submit = vi.spyOn(HTMLFormElement.prototype, 'submit').mockReturnValue();
  payCharge(charge, vi.fn(), vi.fn());
  const [form] = submit.mock.contexts as HTMLFormElement[];
  expect(form).toMatchObject({ method: 'post', action: `${location.origin}${path}` });
  expect(Object.fromEntries(new FormData(form))).toEqual({
    contract_number: charge.contractNumber,
    amount: '59.00',
    billingAddress: '{"city":"Pune"}',
  });
  expect(appPage.isGoingOn).toBe(true);
  // The submission sets this flag on the shared page object, so it is reset for later tests.
  appPage.isGoingOn = false;
});
