import { beforeEach, expect, it, vi } from 'vitest';
import { commands } from 'vitest/browser';
import '#core/dialogs/dialog';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { isSuccess } from '../../common/requests/responseCode';
import { isViewSuccess, type OrderResult } from './answers';
import { askAction, askView } from './requests';

const controller = '/orderRequests';
const handled = vi.fn<(result: OrderResult) => void>();
let control: HTMLButtonElement;

beforeEach(() => {
  workspaceMetadata.setControllerUrl(controller);
  handled.mockClear();
  control = document.createElement('button');
});

const answered = async () => {
  expect(control.disabled).toBe(true);
  await vi.waitFor(() => expect(control.disabled).toBe(false));
};

it('asks for an operation of a view and hands over the first record', async () => {
  const records = [{ responseCode: 'success', message: 'Sent' }, {}];
  const body = (ALL_RECORDS: object[]) => JSON.stringify({ response: { value: { ALL_RECORDS } } });
  await commands.answerRequests(controller, { body: body(records) }, { body: body([]) });
  const fields = { ORDER_ACTION_API: 'REQUEST_EPBG', orderNo: '' };
  askView('ORDERS_VIEW2', fields, handled, control);
  await answered();
  askView('ORDER_SUM_FULL_VIEW', { orderNo: 'CN-1' }, handled, control);
  await answered();
  const results = handled.mock.calls.map(([result]) => result);
  expect(results).toEqual([records[0], {}]);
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

it('frees the control also when the action gets no answer', async () => {
  const error = { JSON_MAP: { response: { FATAL_ERROR: 'Closed' } } };
  await commands.answerRequests(
    controller,
    { body: '{"responseCode":"Success"}' },
    { body: JSON.stringify(error) },
    { drop: true },
  );
  for (let count = 0; count < 3; count += 1) {
    askAction('ACCEPT_ORDER', { orderNo: 'CN-1', rejectedReason: '' }, handled, control);
    await answered();
  }
  expect(handled.mock.calls).toEqual([[{ responseCode: 'Success' }]]);
});
