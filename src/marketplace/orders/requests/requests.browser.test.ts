import { beforeEach, expect, it } from 'vitest';
import { commands } from 'vitest/browser';
import '#core/dialogs/dialog';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { isSuccess } from '../../common/requests/responseCode';
import { isViewSuccess, type OrderResult } from './answers';
import { askAction, askView } from './requests';

const controller = '/orderRequests';

beforeEach(() => workspaceMetadata.setControllerUrl(controller));

it('asks for an operation of a view and gives the first record', async () => {
  const records = [{ responseCode: 'success', message: 'Sent &amp; kept' }, {}];
  const body = (ALL_RECORDS: object[]) => JSON.stringify({ response: { value: { ALL_RECORDS } } });
  await commands.answerRequests(controller, { body: body(records) }, { body: body([]) });
  const results = [
    await askView('ORDERS_VIEW2', { ORDER_ACTION_API: 'REQUEST_EPBG', orderNo: '' }),
    await askView('ORDER_SUM_FULL_VIEW', { orderNo: 'CN-1' }),
  ] as OrderResult[];
  expect(results).toEqual([{ responseCode: 'success', message: 'Sent & kept' }, {}]);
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
    { responseCode: 'Success', message: 'Sent & kept' },
    {},
    undefined,
    undefined,
  ]);
});
