/*
 * Opens the windows that report sent and failed transactions, reads their rows from the page and
 * closes them as a user would. Since windows and the cancel handler are shared by the whole page,
 * both are reset after each test.
 */
import { afterEach, expect, test, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { vq } from '#core/root';
import { Window } from '../../toolkit/windows/window';
import { pageWindows } from '../../toolkit/windows/windowGroup';
import { showConfMesWin, showMultiTxnsConfMsg, showMutiTxnErrMsgConfWin } from './outcomeWindows';

afterEach(() => {
  // Loops over a copy, so that windows leaving the list while they are destroyed can't make the
  // loop skip one.
  for (const window of [...pageWindows.windows]) window.destroy();
  vq.cancelHandler = undefined;
});

const texts = (selector: string) =>
  [...document.querySelectorAll(selector)].map(({ textContent }) => textContent);
/**
 * More than one element can bear this name, for instance when two windows are open, so the last
 * one is clicked.
 */
const close = () => userEvent.click(page.getByRole('button', { name: 'Close' }).last());

test('a confirmation closes together with the window that it is about', async () => {
  new Window({ id: 'transfer' }).show();
  showConfMesWin({ message: '<b>Sent</b>', transaction_ref: 'T1', date_time: 'soon' }, 'transfer');
  // The four values are status, reference, date and type. Status and type weren't given and stay
  // empty, and a date that can't be read as one appears as it came.
  expect(texts('.value-field-confirm')).toEqual(['', 'T1', 'soon', '']);
  await expect.poll(() => texts('.first-row-singleline b')).toEqual(['Sent']);
  await close();
  expect(pageWindows.windows).toEqual([]);
});

test('several confirmations stand in one window', () => {
  showMultiTxnsConfMsg([{ transaction_ref: 'T1' }, { transaction_ref: 'T2' }]);
  expect(texts('.value-field-confirm').filter(Boolean)).toEqual(['T1', 'T2']);
});

const failures = {
  failed_msg: 'Two have failed.',
  failed_ref: ['T1', '<i>T2</i>'],
  end_msg: 'Try again.',
  PRODUCT_NAME: 'PAY',
  INPUT_VER_NO: 3,
};

// With reasons, each reference is followed by the reason at the same position. Tags in either are
// shown as plain characters.
test.each([
  [undefined, ['T1', '<i>T2</i>']],
  [
    ['Late', '<b>Lost</b>'],
    ['T1', 'Late', '<i>T2</i>', '<b>Lost</b>'],
  ],
])('failed transactions with the reasons %j read %j', (failed_message, values) => {
  showMutiTxnErrMsgConfWin({ ...failures, failed_message });
  expect(texts('.first-row-singleline')).toEqual(['Two have failed.', 'Try again.']);
  expect(texts('.value-field-confirm')).toEqual(values);
});

test('a single failure may come without lists, and without a closing text', () => {
  // The single texts count as lists of one, and the character reference in the message is decoded.
  const failure = { failed_msg: 'Rent &amp; fees', failed_ref: 'T1', failed_message: 'Late' };
  showMutiTxnErrMsgConfWin({ ...failure, end_msg: null });
  expect(texts('.first-row-singleline')).toEqual(['Rent & fees', '']);
  expect(texts('.value-field-confirm')).toEqual(['T1', 'Late']);
});

test.each(['the button', 'the key'])('%s cancels failed transactions once', async (way) => {
  vq.cancelHandler = vi.fn();
  showMutiTxnErrMsgConfWin(failures);
  if (way === 'the key') await userEvent.keyboard('{Escape}');
  else await close();
  // Once is the point here: closing by the button must not cancel a second time. The product name
  // arrives under two keys.
  expect(vq.cancelHandler).toHaveBeenCalledExactlyOnceWith({
    INPUT_VER_NO: 3,
    INPUT_REFERENCE_NO: undefined,
    params: expect.objectContaining({ INPUT_PRODUCT: 'PAY', PRODUCT_NAME: 'PAY', INPUT_VER_NO: 3 }),
  });
  expect(pageWindows.windows).toEqual([]);
});
