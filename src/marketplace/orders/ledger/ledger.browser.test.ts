/*
 * Runs the handlers of the seller's ledger and of the challan list against real templates, with
 * the server's answers made up. A list asks for its organisation's rows, the handler unwraps the
 * answer in place, and the rows are drawn from cells. For a payment the challans are asked for
 * once more, and the payment page is called only if the challan is still open and the seller still
 * on the same screen. Afterwards both lists are refreshed.
 */
import { afterEach, beforeEach, expect, it, vi } from 'vitest';
import { commands, page } from 'vitest/browser';
import '#core/dialogs/dialog';
import { defaultSystemPreferences, defaultWorkspace } from '#core/needs';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import '#kit/templateHelpers/helpers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { templates } from '#workspace/templates/engine';
import { widgets } from '#workspace/widgets/widgets';
import { userDetails } from '../../common/session/userDetails';
import './ledgerHandlers';

const path = '/fulfilment/paymentPage.jsp';
const challans = 'EBG_CHALLAN_APP';

const raise = (widgetId: string, event: string, ...given: unknown[]) =>
  VWEH.getHandler(widgetId, event)?.(...(given as never[]));

beforeEach(() => {
  // With this base the payment page lies on the test's own origin, where its path can be answered.
  vi.stubGlobal('getDomainUrl', () => `${location.origin}/fulfilment/`);
  vq.systempreferences = { ...defaultSystemPreferences, isHybrid: () => true };
});

afterEach(() => {
  vi.unstubAllGlobals();
  vi.restoreAllMocks();
  // These two are plain assignments, which the calls above don't undo, so they would reach the
  // next test.
  vq.systempreferences = undefined;
  vq.workspace = undefined;
});

/** Draws rows of cells as the list does. The last row adds the handlers. */
function draw(name: string, rows: unknown[][]): HTMLElement {
  document.body.innerHTML = '<div id="div_0"></div><main></main>';
  const elem = document.querySelector('main') as HTMLElement;
  elem.innerHTML = rows
    .map(([first, ...others], rowIndex) => {
      // The row's index goes with the first cell. It lets the template tell the first row, which
      // alone gets the head.
      const record = [{ VALUE: first, rowIndex }, ...others.map((VALUE) => ({ VALUE }))];
      return templates[`zav/fulfilment/${name}`]?.({ record });
    })
    .join('');
  raise(challans, VWEC.AFTER_TEMPLATE_LOAD, { elem, isLastRecord: true });
  return elem;
}

const textsOf = (elem: Element, selector: string) =>
  [...elem.querySelectorAll(selector)].map(({ textContent }) => textContent.trim());

it.each([
  ['EBG_ORDERS_APP', 'GET_LEDGER_DETAILS_OF_SELLER', 'ledger_details'],
  [challans, 'GET_CHALLAN_BY_ORGANIZATION_ID', 'challan_details'],
])("%s asks for its organisation's rows", (widgetId, EPBGOrgAPI, rowsName) => {
  vi.spyOn(userDetails, 'getPrimaryOrgId').mockReturnValue('ORG-1');
  const request = raise(widgetId, VWEC.EXTRA_PARAMS_HDLR, { start: 0 });
  expect(request).toEqual({ start: 0, EPBGOrgAPI, organization_id: 'ORG-1' });
  const data = { [rowsName]: [{ contract_number: 'CN-1' }] };
  const value = { ALL_RECORDS: [{ responseCode: 'SUCCESS', data }] };
  raise(widgetId, VWEC.AFTER_DATA_LOAD, widgetId, {}, '', { response: { value } });
  // The handler changes the answer itself: the wrapper with the response code gives way to the
  // rows.
  expect(value.ALL_RECORDS).toEqual(data[rowsName]);
});

it('a refusal shows in a dialog, over an empty list', async () => {
  const value = { ALL_RECORDS: [{ responseCode: 'FAIL', message: '<b>Locked' }] };
  raise(challans, VWEC.AFTER_DATA_LOAD, challans, {}, '', { response: { value } });
  expect(value.ALL_RECORDS).toEqual([{ noData: true }]);
  await expect.element(page.getByText('Locked')).toBeVisible();
});

it('the ledger has one head, and says when it is empty', () => {
  const rows = [
    ['<i>CN-1', '36000.00', '212.4', undefined, '0', 'Open'],
    ['CN-2', '', '1', undefined, '0', 'Paid'],
  ];
  const ledger = draw('EBGSellerOrdersTemplate', rows);
  expect(textsOf(ledger, '.ebg-orders-header:first-child')).toEqual(['Contract No.']);
  // Amounts get two decimals and groups of thousands, and an empty one becomes '--'. The fourth
  // and fifth cells of a row don't show. The fourth is the mark for an empty list, which is true
  // in the check below.
  expect(textsOf(ledger, '.ebg-orders-cell:not([hidden])')).toEqual([
    ...['<i>CN-1', '36,000.00', '212.40', 'Open'],
    ...['CN-2', '--', '1.00', 'Paid'],
  ]);
  expect(
    textsOf(draw('EBGSellerOrdersTemplate', [['', '', '', true]]), '.no-data-alert'),
  ).toHaveLength(1);
});

/** Lets both lists hear of a refresh, and the server answer the list of challans with this status of one order. */
async function openLists(status: string, order: unknown = 'CN-2') {
  const refresh = vi.fn();
  const view = { store: { params: { EPBGOrgAPI: 'CHALLANS' } } };
  vi.spyOn(widgets, 'getWidget').mockImplementation((id) =>
    id.startsWith('EBG_')
      ? ({ refresh, widgetObject: { widgetObject: view } } as never)
      : undefined,
  );
  // The first challan is open in every case. A check that took the first row, and not the one of
  // the order, would therefore pay when it must not.
  const challan_details = [
    { order: 'CN-1', state: 'Open' },
    { order, state: status },
  ];
  const ALL_RECORDS = [{ responseCode: 'SUCCESS', data: { challan_details } }];
  const controller = '/WidgetControllerServlet';
  vq.workspace = { metadata: { ...defaultWorkspace, getController: () => controller } };
  await commands.answerRequests(controller, {
    body: JSON.stringify({ response: { value: { ALL_RECORDS } } }),
  });
  return refresh;
}

it('a challan that has been paid in the meantime is not paid again', async () => {
  const refresh = await openLists('Paid');
  const list = draw('EBGChallanTemplate', [['CN-2', '2400', '14.16', undefined, 'CH-2', 'Open']]);
  list.querySelector('button')?.click();
  // Waiting for both refreshes comes first, since a look at the requests right after the click
  // would find none in any case.
  await vi.waitFor(() => expect(refresh).toHaveBeenCalledTimes(2));
  expect(await commands.requestsSeen(path)).toEqual([]);
});

it('no payment begins on another screen', async () => {
  await openLists('Open');
  const screen = vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId').mockReturnValue('OT_EBG_WS');
  const list = draw('EBGChallanTemplate', [['CN-2', '2400', '14.16', undefined, 'CH-2', 'Open']]);
  const pay = list.querySelector('button');
  pay?.click();
  // The screen changes right after the click, before the answer about the challan can arrive. The
  // button is usable again once the check is over, and then no payment may have been sent.
  screen.mockReturnValue('NEW_SELLER_DASHBOARD');
  await vi.waitFor(() => expect(pay?.disabled).toBe(false));
  expect(await commands.requestsSeen(path)).toEqual([]);
});

// The server gives the order as the number 2002 and the cell has it as text, so the two must be
// compared by value and not by type.
it('an open challan is paid once, and its result shows above the lists', async () => {
  const refresh = await openLists('Open', 2002);
  // The message mixes a bare percent sign with an encoded dot. decodeURIComponent on the whole
  // text would throw at '% p', yet the dialog has to show '100% paid.'.
  const response = '[{"paymentMessage":"100% paid%2E","alertClass":"success"}]';
  await commands.answerRequests(path, {
    contentType: 'text/html',
    body: `<!doctype html><script>obj = ${JSON.stringify({ response })}</script>`,
  });
  // A payment must leave this value as it was, which the last line checks.
  vq.zav.orderPaymentStatus = 'earlier';
  const list = draw('EBGChallanTemplate', [
    ['CN-1', '36000.00', '212.40', undefined, 'CH-1', 'Paid'],
    ['2002', '2,400.00', '14.16', undefined, 'CH-2', 'Open'],
  ]);
  // The paid challan in the first row has no button, so the only one belongs to the open challan.
  const [pay, ...others] = list.querySelectorAll<HTMLButtonElement>('button');
  expect(others).toEqual([]);
  // Both taps come before any answer, so the second must be stopped at once. One request is
  // expected, with the 14.16 of the third cell as its amount and not the 2,400.00.
  for (let tap = 0; tap < 2; tap++) pay?.click();

  await expect.element(page.getByText('100% paid.')).toBeVisible();
  expect(refresh).toHaveBeenCalledTimes(2);
  await vi.waitFor(() => expect(pay?.disabled).toBe(false));
  const requests = await commands.requestsSeen(path);
  expect(requests.map(({ body }) => Object.fromEntries(new URLSearchParams(body)))).toEqual([
    { contract_number: '2002', amount: '14.16' },
  ]);
  expect(vq.zav.orderPaymentStatus).toBe('earlier');
});
