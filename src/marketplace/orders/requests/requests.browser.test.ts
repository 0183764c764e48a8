import { beforeEach, expect, it, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import '#core/dialogs/dialog';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { isSuccess } from '../../common/requests/responseCode';
import { isViewSuccess, type OrderResult } from './answers';
import { askAction, askView, changeInView, changeOrder } from './requests';

const controller = '/orderRequests';

beforeEach(() => {
  document.body.replaceChildren();
  workspaceMetadata.setControllerUrl(controller);
});

it('asks for an operation of a view and gives the first record', async () => {
  const records = [{ responseCode: 'success', message: 'Sent &amp; kept' }, {}];
  const body = (ALL_RECORDS: object[]) => JSON.stringify({ response: { value: { ALL_RECORDS } } });
  await commands.answerRequests(controller, { body: body(records) }, { body: body([]) });
  const results = [
    await askView('ORDERS_VIEW2', { ORDER_ACTION_API: 'REQUEST_EPBG' }, { orderNo: '' }),
    await askView('ORDER_SUM_FULL_VIEW', {}, { orderNo: 'CN-1' }),
  ] as OrderResult[];
  expect(results).toEqual([{ responseCode: 'success', message: 'Sent &amp; kept' }, {}]);
  expect(results.map(isViewSuccess)).toEqual([false, false]);
  expect(results.map(isSuccess)).toEqual([true, false]);
  const [first, second] = await commands.requestsSeen(controller);
  expect(Object.fromEntries(new URLSearchParams(first?.body))).toMatchObject({
    INPUT_ACTION: 'INIT_DATA_ACTION',
    PAGE_CODE_TYPE: 'VDF_CODE',
    VIEW_ID: 'ORDERS_VIEW2',
    WIDGET_ID: 'ORDERS_APP',
    LOGINMODE: 'USER',
    ORDER_ACTION_API: 'REQUEST_EPBG',
    orderNo: '',
  });
  expect(second?.body).toContain('forceCallbacks=true');
});

it('a request also ends when the action gets no answer', async () => {
  const error = { JSON_MAP: { response: { FATAL_ERROR: 'Closed' } } };
  await commands.answerRequests(
    controller,
    { body: '{"responseCode":"Success","message":"Sent &amp; kept"}' },
    { body: 'null' },
    { body: JSON.stringify(error) },
    { drop: true },
  );
  const results = [];
  for (let count = 0; count < 4; count += 1) {
    results.push(await askAction('ACCEPT_ORDER', { orderNo: 'CN-1', rejectedReason: '' }));
  }
  expect(results).toEqual([
    { responseCode: 'Success', message: 'Sent &amp; kept' },
    {},
    undefined,
    undefined,
  ]);
});

const noRecords = { response: { value: { ALL_RECORDS: [] } } };

it.each([
  ['lost', { drop: true }, 'may have gone through', 2],
  ['late for a gateway', { status: 504 }, 'may have gone through', 2],
  ['cut off', { body: '{"responseCode":"SUC' }, 'may have gone through', 2],
  ['null', { body: 'null' }, 'may have gone through', 2],
  ['without a result', { body: JSON.stringify(noRecords) }, 'may have gone through', 2],
  ['a refusal by its status', { status: 403 }, 'Please try again', 0],
])('after an answer that is %s, a change is told of and shown', async (_, reply, text, reloads) => {
  const reload = vi.fn();
  await commands.answerRequests(controller, reply);
  for (const send of [
    () => changeOrder('ACCEPT_ORDER', { orderNo: 'CN-1' }, reload),
    () => changeInView('ORDERS_VIEW2', { ORDER_ACTION_API: 'REQUEST_EPBG' }, {}, reload),
  ]) {
    expect(await send()).toBeUndefined();
    await expect.element(page.getByText(text)).toBeVisible();
    await userEvent.click(page.getByRole('button', { name: 'OK' }));
  }
  expect(reload).toHaveBeenCalledTimes(reloads);
});

it.each([
  { responseCode: 'FAIL', message: 'Too late' },
  { message: 'Too late' },
  { responseCode: 'Success' },
])('%j says what became of a change', async (result) => {
  await commands.answerRequests(controller, { body: JSON.stringify(result) });
  const reload = vi.fn();
  expect(await changeOrder('ACCEPT_ORDER', { orderNo: 'CN-1' }, reload)).toEqual(result);
  expect(reload).not.toHaveBeenCalled();
});
