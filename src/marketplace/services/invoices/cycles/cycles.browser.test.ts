/*
 * Tests the list of billing cycles in a real browser, from the server's answer to the launch of
 * the invoice form. `show` plays the part of the list widget: it passes an answer to the
 * registered handlers, draws the resulting rows with the real template and binds the clicks.
 * Requests go to a controller whose answers each test queues beforehand. The handlers work on the
 * shared `serviceStore`, which is filled afresh before each test.
 */
import { afterEach, beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { commands, page } from 'vitest/browser';
import { Lifetime } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { htmlEncode } from '#core/values/texts';
import '#kit/templateHelpers/helpers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { watchDialogs } from '#test/market/dialogs';
import { templates } from '#workspace/templates/engine';
import { widgets } from '#workspace/widgets/widgets';
import { serviceStore } from '../../serviceStore';
import './cycleHandlers';

const listId = 'ZAV_SERVICE_INVOICE_DETAILS_APP';
const controller = '/billingCycles';

/** The order of the cells in the view's metadata. */
const columns =
  'ServiceName consigneeName billingCycleId statusCaption noData billingCycleName wfStatus'.split(
    ' ',
  );

/**
 * The scope matters, since the handler that binds the list uses `this` as the owner of what it
 * sets up.
 */
const raise = (event: string, scope: object, ...given: unknown[]) =>
  VWEH.getHandler(listId, event)?.apply(scope, given as never[]);

const launch = vi.fn();

beforeEach(() => {
  vq.launch = launch;
  workspaceMetadata.setControllerUrl(controller);
  // The store is one object that the modules share, so it is emptied in place rather than
  // replaced.
  for (const key of Object.keys(serviceStore)) delete serviceStore[key];
  Object.assign(serviceStore, {
    SELECTED_ORDER: { contract: { number: 'CN-1' } },
    SELECTED_ORDER_ITEM_ID: '191',
    SELECTED_CONSIGNEE_ID: 'U1',
    SELECTED_SERVICE_NAME: '<i>Cleaning',
  });
});

afterEach(() => vi.clearAllMocks());

/**
 * The number goes into the date behind a fixed zero, so it must lie between 1 and 9: 2 gives
 * 2026-02-01.
 */
const month = (number: number, wfStatus: string) => ({
  billing_cycle_id: number,
  billing_cycle_number: number,
  billing_cycle_start_date: `2026-0${number}-01T00:00:00+05:30`,
  billing_frequency_unit: 'MONTH',
  statusCaption: `State ${number}`,
  wfStatus,
});

/** Passes an answer to the list, and draws its rows as the list does. */
function show(record: object): HTMLElement {
  // The container has to exist, because the trail is moved out of the list to become its direct
  // child.
  document.body.innerHTML = '<div id="workspaceContainer"><main></main></div>';
  const elem = document.querySelector('main') as HTMLElement;
  const value = { ALL_RECORDS: [record] as Record<string, unknown>[] };
  // The handler puts its rows into this same `value`, so the drawing below must come after it and
  // read `ALL_RECORDS` anew.
  raise(VWEC.AFTER_DATA_LOAD, {}, listId, {}, '', { response: { value } });
  elem.innerHTML = value.ALL_RECORDS.map((row, rowIndex) => {
    const cells = columns.map((id) => ({ VALUE: row[id], rowIndex }));
    return templates['zav/fulfilment/services/View_Service_Invoice_Details_Template']?.({
      record: cells,
    });
  }).join('');
  const app = new Lifetime();
  onTestFinished(() => app.end());
  // Without `isLastRecord` the handler returns at once, and the buttons would do nothing.
  raise(VWEC.AFTER_TEMPLATE_LOAD, app, { elem, isLastRecord: true });
  return elem;
}

/**
 * Each record is a JSON text with its HTML characters encoded, as the list's handler expects it.
 */
const answerWith = (...records: object[]) => ({
  data: records.map((record) => htmlEncode(JSON.stringify(record))),
});

const textsOf = (elem: ParentNode, selector: string) =>
  [...elem.querySelectorAll(selector)].map(({ textContent }) =>
    textContent.trim().replace(/\s+/g, ' '),
  );

it('the state of a billing cycle says what can be done about its invoice', () => {
  // The last state is one that the template doesn't know. It gets a single "--", while a current
  // cycle gets one for each of the two steps.
  const states = ['Current', 'WaitingToGenerateInvoice', 'InvoiceGenerated', 'InvoicePaid', 'x'];
  const list = show(answerWith(...states.map((state, index) => month(index + 1, state))));
  expect(textsOf(list, '.service-invoice-steps')).toEqual([
    '-- --',
    'Generate --',
    '-- View Invoice',
    '-- View Invoice',
    '--',
  ]);
  expect(textsOf(list, '[data-title="Service"]')).toEqual(Array(5).fill('<i>Cleaning'));
  // The first link belongs to the third cycle, since the two before it have no invoice to view.
  expect(list.querySelector<HTMLElement>('a[data-zav-do="document"]')?.dataset.zavArg).toBe(
    '/fulfilment/fds?billing_cycle_id=3',
  );
  expect(textsOf(document, '#workspaceContainer > .InvoiceDetails_bread_crumb')).toHaveLength(1);
  expect(serviceStore.billingCycles).toHaveLength(5);
});

it('a tablet breaks no word on the buttons', async () => {
  const { innerWidth, innerHeight } = window;
  await page.viewport(768, 600);
  onTestFinished(() => page.viewport(innerWidth, innerHeight));
  const list = show(answerWith(month(1, 'WaitingToGenerateInvoice'), month(2, 'InvoiceGenerated')));
  const [generate, view] = list.querySelectorAll<HTMLElement>(
    '.service-invoice-steps > :is(a, button)',
  );
  // Counts the lines of a button's text: the pieces on one line share their top edge, so the
  // number of different tops is the number of lines.
  const linesOf = (button?: HTMLElement) => {
    const range = document.createRange();
    range.selectNodeContents(button as HTMLElement);
    return new Set([...range.getClientRects()].map(({ top }) => top)).size;
  };
  // "View Invoice" may wrap at its space, which makes two lines. A third line, or a second one for
  // "Generate", would mean a broken word.
  expect([linesOf(generate), linesOf(view)]).toEqual([1, 2]);
});

it('a service without a billing cycle says so, and forgets those of another', () => {
  // The first answer leaves one cycle in the store, so the check at the end proves that a refusal
  // removes it.
  show(answerWith(month(1, 'Current')));
  const list = show({ responseCode: 'Fail', message: 'None' });
  expect(textsOf(list, '.no-data-alert')).toEqual(['Billing cycle not found']);
  expect(list.querySelector('.service-invoice-cell-row')).toBeNull();
  expect(serviceStore.billingCycles).toEqual([]);
});

it('only a good answer chooses the billing cycle for the form, once', async () => {
  const dialogs = watchDialogs();
  const body = (record: object, rest = {}) => ({
    body: JSON.stringify({ response: { value: { ALL_RECORDS: [record] } }, ...rest }),
  });
  // The answers are used in this order: a dropped connection, two refusals and a success. The
  // second refusal has a message beside the records too, and "Locked" wins over the "Closed"
  // inside the record.
  await commands.answerRequests(
    controller,
    { drop: true },
    body({ responseCode: 'FAIL', message: '<b>Closed' }),
    body({ responseCode: 'FAIL', message: 'Closed' }, { message: 'Locked' }),
    body({ responseCode: 'success', pro_rata_amount: '13500.00' }),
  );
  const list = show(
    answerWith(month(1, 'WaitingToGenerateInvoice'), month(2, 'WaitingToGenerateInvoice')),
  );
  const [first, second] = list.querySelectorAll('button');
  const refresh = vi.fn();
  // The list widget doesn't exist here, so a substitute counts the reloads. Three attempts fail
  // but two reloads are expected, because a dropped connection asks for none.
  const getWidget = vi.spyOn(widgets, 'getWidget').mockReturnValue({ refresh } as never);
  const messages = ['Something went wrong. Please try again.', '<b>Closed', 'Locked'];
  for (const message of messages) {
    first?.click();
    // This click comes while the first request is running and must be dropped. Otherwise it would
    // use up the answer meant for the next round.
    second?.click();
    await vi.waitFor(() => expect(first?.disabled).toBe(false));
    expect(dialogs.at(-1)?.message).toBe(message);
  }
  expect(serviceStore).not.toHaveProperty('billingCycleId');
  // After a refusal the list shows what a colleague has invoiced meanwhile.
  expect(refresh).toHaveBeenCalledTimes(2);
  getWidget.mockRestore();

  second?.click();
  await vi.waitFor(() => expect(launch).toHaveBeenCalledOnce());
  expect(serviceStore).toMatchObject({
    billingCycleId: '2',
    billingCycleName: expect.stringMatching(/^Month - 2 \(/),
    billingCycleSubTotal: '13500.00',
  });
  const requests = await commands.requestsSeen(controller);
  // Seven clicks lead to four requests: one for each of the three rounds, and the last one that
  // succeeds.
  expect(requests).toHaveLength(4);
  expect(Object.fromEntries(new URLSearchParams(requests[3]?.body))).toMatchObject({
    LOG_API: 'GET_SERVICE_INVOICE_DATA',
    VIEW_ID: 'ZAV_SERVICE_INVOICE_DETAILS_VIEW',
    contract_number: 'CN-1',
    order_item_id: '191',
    consignee_qev_id: 'U1',
    billing_cycle_id: '2',
  });
});

it('an answer that comes after the user has left the list opens no form', async () => {
  const record = { responseCode: 'SUCCESS', pro_rata_amount: '1.00' };
  const body = JSON.stringify({ response: { value: { ALL_RECORDS: [record] } } });
  // The answer is held back until `releaseAnswers`, which leaves time to remove the list while the
  // request is open.
  await commands.answerRequests(controller, { body, held: true });
  const list = show(answerWith(month(1, 'WaitingToGenerateInvoice')));
  const button = list.querySelector('button');
  button?.click();
  list.remove();
  await commands.releaseAnswers(controller);
  // The button is enabled again when the whole attempt is over. Checking `launch` before that
  // would pass even if the form opened a moment later.
  await vi.waitFor(() => expect(button?.disabled).toBe(false));
  expect(launch).not.toHaveBeenCalled();
});
