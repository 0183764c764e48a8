/*
 * Runs the arrival of a screen in a browser, from the pairs of its address or the seller's choice
 * to the loads of its widgets. `open` sets the workspace and its pairs, and `load` fires a
 * widget's load handler and returns the records it is given locally. An arrival starts only with
 * the first `load`, `arrivedService` or `arrivedFields` after `open`. The consignee's tests
 * prepare the order as an answer of the controller, while the seller's fill `serviceStore`
 * themselves.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { commands, page, userEvent } from 'vitest/browser';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { watchDialogs } from '#test/market/dialogs';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { widgets } from '#workspace/widgets/widgets';
import { serviceStore } from '../serviceStore';
import { arrivedFields, arrivedService, loadOnArrival } from './arrival';

const controller = '/arrival';
const service = { orderNo: 'CN%2D7', itemId: '71', consigneeId: 'U1' };
/**
 * The item's id is a number here but a text in the address, so finding the service also relies on
 * 71 and '71' counting as alike.
 */
const order = {
  number: '7',
  contract: { number: 'CN-7' },
  order_items: [{ id: 71, title: 'Office cleaning', log_level: 'aggregate' }],
  consignees: [{ qev_user_id: 'U1', shipping_address: { name: 'Store One' }, shipments: [] }],
};

const updateHash = vi.fn();
const refresh = vi.fn();

function open(workspaceId: string, pairs: Record<string, string> = {}): void {
  document.body.innerHTML = '<div id="breadCrumb"></div>';
  vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId').mockReturnValue(workspaceId);
  // Each address has pairs of its own, by which the screen knows it.
  const opening = { ...pairs };
  // Within one opening the same object comes back at each call, so the widgets share one arrival.
  // The hash data names the service even when the pairs are empty.
  const hashManager = { getOpeningPairs: () => opening, getHashData: () => service, updateHash };
  replace(vq, 'HashManager', standIn(hashManager));
}

const answerOf = (record: object) => ({
  body: JSON.stringify({ response: { value: { ALL_RECORDS: [record] } } }),
});

const answerWith = (record: object, held = false) =>
  commands.answerRequests(controller, { ...answerOf(record), held });

/** Returns the answer that the widget gets in place of the server's, if there is one. */
function load(widgetId: string): object | undefined {
  // The handler must answer before it returns, also while the service is still being fetched.
  // Undefined means that it gave no local records.
  const answer = vi.fn();
  VWEH.getHandler(widgetId, VWEC.BEFORE_DATA_LOAD)?.(widgetId, {}, '', answer);
  expect(answer).toHaveBeenCalledOnce();
  return answer.mock.calls[0]?.[0]?.response.value.ALL_RECORDS;
}

beforeEach(() => {
  vi.clearAllMocks();
  replace(globalThis, 'WUXDOWNLOADMGR', { requestScripts: (_, callback) => callback?.() });
  for (const key of Object.keys(serviceStore)) delete serviceStore[key];
  // A seller's arrival copies the choices kept in the history entry back into the store, so a
  // state left by an earlier test would bring its service along.
  history.replaceState(null, '');
  workspaceMetadata.setControllerUrl(controller);
  vi.spyOn(widgets, 'getWidget').mockReturnValue({ refresh } as never);
  // LOG has a source and shows the item's id as its record. UNITS has none, so it gets no local
  // answer once the service is known.
  loadOnArrival('LOG', ({ item }) => ({ records: [item?.id] }));
  loadOnArrival('UNITS');
});

it("a consignee's widgets wait for the service that the address names", async () => {
  await answerWith(order);
  open('CONSIGNEE_LOG_DIARY_WS', service);
  expect([load('LOG'), load('UNITS')]).toEqual([[], []]);
  expect(await arrivedService()).toMatchObject({ item: { id: 71 } });
  // Both widgets share this one mock, so two calls mean one refresh for each.
  await vi.waitFor(() => expect(refresh).toHaveBeenCalledTimes(2));
  expect([load('LOG'), load('UNITS')]).toEqual([[71], undefined]);
  expect(vq.zav.order_log_level).toBe('aggregate');
  const requests = await commands.requestsSeen(controller);
  // Two widgets and `arrivedService` asked for the service, yet a single request went out.
  expect(requests.map(({ body }) => new URLSearchParams(body).get('orderNo'))).toEqual(['CN-7']);
});

it('after a lost answer the user can have the service loaded again', async () => {
  watchDialogs();
  await commands.answerRequests(controller, { drop: true }, answerOf(order));
  open('CONSIGNEE_LOG_DIARY_WS', service);
  const arrival = arrivedService();
  // The click ends the notice, which removes it and lets the fetch start over with the same pairs.
  // The second request then gets the order.
  await userEvent.click(page.getByRole('button', { name: 'Try again' }));
  expect(await arrival).toMatchObject({ item: { id: 71 } });
  expect(document.querySelector('.zav-no-service')).toBeNull();
});

// Without pairs no order is requested at all. With item 72 the order is fetched and consignee U1
// is found, but the item isn't, so the service is incomplete.
it.each([
  ['no service', {}, 0],
  ['a service of which the order knows nothing', { ...service, itemId: '72' }, 1],
])('with %s in the address the screen says so', async (_, pairs, requests) => {
  await answerWith(order);
  open('CONSIGNEE_LOG_DIARY_WS', pairs);
  load('UNITS');
  expect(await arrivedService()).toBeUndefined();
  expect(document.body.textContent).toBe('No service is chosen.');
  expect(serviceStore.SELECTED_ORDER).toBeUndefined();
  expect(await commands.requestsSeen(controller)).toHaveLength(requests);
  expect(refresh).not.toHaveBeenCalled();
});

// If the late answer counted, the full order would be stored, and the empty one would bring up the
// text about a missing service.
it.each([order, {}])(
  'an answer that comes after the user has left changes nothing',
  async (record) => {
    await answerWith(record, true);
    open('CONSIGNEE_LOG_DIARY_WS', service);
    const arrival = arrivedService();
    // This has to come before the answer is released: the new pairs object is how the waiting
    // fetch notices that the user has left.
    open('ORDERS_WS');
    await commands.releaseAnswers(controller);
    expect(await arrival).toBeUndefined();
    expect(document.body.textContent).toBe('');
    expect(serviceStore.SELECTED_ORDER).toBeUndefined();
  },
);

it("a seller's screen names the service that was chosen last, also after the browser's way back", async () => {
  const choice = { SELECTED_ORDER_ITEM_ID: '71', SELECTED_CONSIGNEE_ID: 'U1' };
  Object.assign(serviceStore, { SELECTED_ORDER: order, ...choice, SELECTED_SERVICE_NAME: 'Car' });
  open('ZAV_SERVICE_INVOICE_DETAILS_WS');
  expect(load('UNITS')).toBeUndefined();
  expect(serviceStore).toMatchObject({
    SELECTED_SERVICE_NAME: 'Office cleaning',
    SELECTED_CONSIGNEE_NAME: 'Store One',
  });
});

// The second `open` stands for the back key, since the history entry is still the one in which the
// first arrival kept service 71 and cycle 1.
it('the back key leads a seller to the service of that step, not to the one chosen since', () => {
  const twoServices = { ...order, order_items: [...order.order_items, { id: 72, title: 'Car' }] };
  const choose = (SELECTED_ORDER_ITEM_ID: string) =>
    Object.assign(serviceStore, { SELECTED_ORDER_ITEM_ID, SELECTED_CONSIGNEE_ID: 'U1' });
  serviceStore.SELECTED_ORDER = twoServices;
  choose('71');
  serviceStore.billingCycleId = '1';
  open('LOG_DIARY_WS');
  expect(load('LOG')).toEqual([71]);
  choose('72');
  serviceStore.billingCycleId = '2';
  open('LOG_DIARY_WS');
  // Asked before any widget loads, because this call too must start the arrival that restores the
  // choice.
  expect(arrivedFields().order_item_id).toBe('71');
  expect(serviceStore.billingCycleId).toBe('1');
  expect(load('LOG')).toEqual([71]);
});

// In the second case the order has neither an item 72 nor a chosen consignee, so the choice is as
// good as none.
it.each([
  ['without a choice', {}],
  ['who has since opened another order', { SELECTED_ORDER: order, SELECTED_ORDER_ITEM_ID: '72' }],
])("a seller %s goes back to the order's details, once", async (_, choice) => {
  Object.assign(serviceStore, choice);
  open('LOG_DIARY_WS');
  expect([load('LOG'), load('UNITS')]).toEqual([[], []]);
  expect(await arrivedService()).toBeUndefined();
  expect(updateHash).toHaveBeenCalledOnce();
});
