/*
 * Follows the invoicing screen in a real document, from its launch through the summary to the form
 * and back. A launch sets what is to be invoiced, openWorkspace builds the widgets' elements and
 * announces the layout, and the registered handlers are then called as the widgets would call
 * them. The tests look at which widgets are visible, which were started with what parameters, and
 * where the screen leads if there is nothing to invoice. The held order, the session storage and
 * the browser's history are shared state, so a test sets those that it depends on.
 */
import { beforeEach, expect, it, onTestFinished, vi } from 'vitest';
import { MessageBus } from '#core/bus/messageBus';
import { Lifetime } from '#core/components/lifetime';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { VRB } from '#core/texts/resourceBundle';
import '#kit/templateHelpers/helpers';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { replace } from '#test/replace';
import { standIn } from '#test/standIn';
import { templates } from '#workspace/templates/engine';
import { widgets } from '#workspace/widgets/widgets';
import '../../../common/templateHelpers/helpers';
import { orderDetails } from '../../record/orderDetails';
import { dataStore } from '../../record/screenStore';
import { showHideApp } from '../launch/invoiceScreen';
import { launchInvoiceCreation } from '../launch/launchInvoice';
import './orderSummary';

const right = [
  'INVOICE_CREATION_1',
  'ORDER_SUMMARY_APP',
  'INVOICE_TEMPLATE_APP',
  'INVOICE_FORM_APP',
];

const shipping_address = {
  name: '<b>Store</b>',
  address: '3 Mill Road',
  city: 'Nagpur',
  state: 'MH',
  zip: '440001',
};

/**
 * Makes a new record for each call, because preparing an order writes into it: the consignee gets
 * a parentShipment that isn't here at first.
 */
const order = () => ({
  number: '1010',
  order_items: [{ id: 21 }],
  consignees: [
    {
      post_id: 'C1',
      orderNumber: '1010',
      shipping_address,
      shipments: [
        {
          number: 'P1',
          parentShipmentNumber: '-1',
          shipment_items: [
            { order_item_id: 21, expected_delivery_date: '2026-03-20T00:00:00+05:30' },
          ],
        },
        { number: 'S1', parentShipmentNumber: 'P1', sellerInvoiceNo: 'INV-7', dispatchedQty: 4 },
        {
          number: 'S2',
          parentShipmentNumber: 'P1',
          sellerInvoiceNumber: 'A-1',
          sellerInvoiceNo: '?',
        },
      ],
    },
  ],
});

const started: string[] = [];
const updateHash = vi.fn();

beforeEach(() => {
  started.length = 0;
  updateHash.mockClear();
  vq.launch = vi.fn();
  replace(vq, 'HashManager', standIn({ updateHash }));
  // Takes the place of the class that starts a widget. It notes the id with the parameters that
  // the widget would ask for at that moment, so a target that is set too late shows up in the
  // text.
  vq.lib.app = class {
    constructor({ WIDGET_ID }: { WIDGET_ID: string }) {
      const params = VWEH.getHandler(WIDGET_ID, VWEC.EXTRA_PARAMS_HDLR)?.({});
      started.push(`${WIDGET_ID} ${JSON.stringify(params)}`);
    }
  } as never;
});

/** Makes the elements of the workspace's widgets, as a binding does before it starts the widgets. */
function openWorkspace(): void {
  // The id is also the text of the element, so a test can tell whether a column has been emptied.
  const hostOf = (id: string) => `<div data-widgetid="${id}">${id}</div>`;
  const block = (side: string, cells: number, ids: string[]) =>
    `<div data-layout-id="ZAV_ORDER_SUM_SWS" data-block-id="${side}"
      class="col-xs-12 col-sm-${cells} col-md-${cells} col-lg-${cells}">${ids.map(hostOf).join('')}</div>`;
  document.body.innerHTML = block('left', 4, ['BUYER_DETAILS_APP']) + block('right', 8, right);
  MessageBus.publish('LAYOUT_CHANGE', { WORKSPACE_ID: 'ZAV_ORDER_SUMMARY' });
}

const shown = () =>
  [...document.querySelectorAll<HTMLElement>('[data-widgetid]')]
    .filter((host) => host.checkVisibility())
    .map(({ dataset }) => dataset.widgetid);

const rightBlock = () => document.querySelector('[data-block-id="right"]')?.className;

const answer = (widgetId: string, record: object) =>
  VWEH.getHandler(widgetId, VWEC.AFTER_DATA_LOAD)?.(widgetId, {}, 'online', {
    response: { value: { ALL_RECORDS: [record] } },
  });

function drawSummary(record: object): HTMLElement {
  const elem = document.querySelector('[data-widgetid="ORDER_SUMMARY_APP"]') as HTMLElement;
  elem.innerHTML = templates['zav/fulfilment/order_summary']?.({ ALL_RECORDS: [record] }) ?? '';
  // The handler expects its owner as this. A Lifetime plays that part, and ends with the test.
  const app = new Lifetime();
  onTestFinished(() => app.end());
  VWEH.getHandler('ORDER_SUMMARY_APP', VWEC.WIDGET_RENDERED)?.call(app, { elem });
  return elem;
}

it('an order launched alone begins with its summary, where a shipment leads to the form', () => {
  const refresh = vi.fn();
  vi.spyOn(widgets, 'getWidget').mockImplementation(
    (id) => (id === 'INVOICE_TEMPLATE_APP' ? { refresh } : undefined) as never,
  );
  orderDetails.assignOrderDetails({ number: '1' });
  dataStore.SELECTED_ORDER = { number: '1' };
  launchInvoiceCreation('CN-1010');
  openWorkspace();
  expect(shown()).toEqual(['BUYER_DETAILS_APP', ...right.slice(0, 2)]);

  const record = order();
  answer('ORDER_SUMMARY_APP', record);
  expect([orderDetails.getOrderNumber(), dataStore.SELECTED_ORDER]).toEqual(['1010', record]);
  const rows = [...drawSummary(record).querySelectorAll('tbody tr')].map(({ textContent }) =>
    textContent.replace(/\s+/g, ' ').trim(),
  );
  // The consignee comes first, then the two invoiced shipments; P1 gets no invoice row. The name
  // appears with its tags as text, so it has been escaped. S1 has no items, and the date in its
  // row can come only from P1's item. For S2 sellerInvoiceNumber wins over the '?'.
  expect(rows).toEqual([
    expect.stringMatching(/^<b>Store<\/b> \(3 Mill Road, Nagpur, MH, 440001\)/),
    expect.stringMatching(/^1 INV-7 \(3 Mill Road.* 4 .*2026/),
    expect.stringMatching(/^2 A-1 /),
  ]);

  document.querySelector<HTMLElement>('.processid')?.click();
  const ids = { orderNo: '1010', consigneeId: 'C1', shippingId: 'P1' };
  // The mocked getWidget knows the template's widget alone. That one is refreshed for the chosen
  // shipment, while the form is started, with the ids of the parent shipment P1.
  expect(started).toEqual([`INVOICE_FORM_APP ${JSON.stringify(ids)}`]);
  expect(refresh).toHaveBeenCalledOnce();
  expect(shown()).toEqual(right.slice(2));
  expect(rightBlock()).toBe('col-xs-12 col-sm-12 col-md-12 col-lg-12');
  showHideApp(false);
  expect(shown()).toEqual(['BUYER_DETAILS_APP', ...right.slice(0, 2)]);
  expect(rightBlock()).toBe('col-xs-12 col-sm-8 col-md-8 col-lg-8');
});

it('a shipment is invoiced at once, and what the screen loads leaves the held order alone', () => {
  const held = order();
  orderDetails.assignOrderDetails(held);
  dataStore.SELECTED_ORDER = held;
  launchInvoiceCreation('1010', 'C1', 'P1');
  openWorkspace();
  expect(shown()).toEqual(right.slice(2));
  expect(started).toEqual([]);
  // Both widgets load the order again. Their records are prepared for drawing, but toBe compares
  // identity, so even an equal copy in place of the held order would fail.
  for (const widgetId of ['ORDER_SUMMARY_APP', 'INVOICE_TEMPLATE_APP']) {
    const record = order();
    answer(widgetId, record);
    expect(record.consignees[0]).toMatchObject({ parentShipment: { number: 'P1' } });
    expect(dataStore.SELECTED_ORDER).toBe(held);
  }
});

it('the back key leads to the shipment of that step, not to the one invoiced since', () => {
  orderDetails.assignOrderDetails(order());
  const shipment = () => VWEH.getHandler('INVOICE_FORM_APP', VWEC.EXTRA_PARAMS_HDLR)?.({});
  launchInvoiceCreation('1010', 'C1', 'P1');
  openWorkspace();
  // The step's own history state is kept and put back later, which stands for the back key. P1 can
  // return only if the target is read from that state, since P2 was launched last.
  const step = history.state;
  launchInvoiceCreation('1010', 'C2', 'P2');
  openWorkspace();
  expect(shipment()).toMatchObject({ shippingId: 'P2' });
  history.replaceState(step, '');
  openWorkspace();
  expect(shipment()).toMatchObject({ consigneeId: 'C1', shippingId: 'P1' });
});

it('the back key never leads to the invoice of another order in place of that step', () => {
  sessionStorage.setItem('zav_orderNo', 'CN-1011');
  orderDetails.assignOrderDetails(order());
  launchInvoiceCreation('1010', 'C1', 'P1');
  openWorkspace();
  const step = history.state;
  orderDetails.assignOrderDetails({ number: '1011' });
  launchInvoiceCreation('1011', 'C2', 'P2');
  openWorkspace();
  expect(updateHash).not.toHaveBeenCalled();
  // The step belongs to order 1010, but 1011 is held by now. The screen must not show the form for
  // either, and goes to the order summary instead.
  history.replaceState(step, '');
  openWorkspace();
  expect(updateHash).toHaveBeenCalledWith({ WORKSPACE_ID: 'ORDER_SUMMARY' }, true);
});

it('the column that the form hides loads once it is shown', () => {
  vi.spyOn(workspaceMetadata, 'getAppByLayoutId').mockImplementation(
    (_workspaceId, _layoutId, WIDGET_ID) => standIn({ WIDGET_ID }),
  );
  launchInvoiceCreation('1010', 'C1', 'P1');
  openWorkspace();
  // The hidden column loses its elements, so nothing in it loads in vain. Showing it makes them
  // anew from the metadata and starts them; the second call below must not start them again.
  expect(document.querySelector('[data-block-id="left"]')?.textContent).toBe('');
  expect(started).toEqual([]);
  showHideApp(false);
  showHideApp(false);
  expect(started).toEqual(['BUYER_DETAILS_APP {"orderNo":"1010","getBuyerOnly":true}']);
});

// The launch was for 1010 but order 2 is held, so the target doesn't fit. Where the screen goes
// then depends on the order number in the session: without one to the list, with one to the order.
it('without anything to invoice the screen gives way to the order, or to the list', () => {
  launchInvoiceCreation('1010', 'C1', 'P1');
  orderDetails.assignOrderDetails({ number: '2' });
  sessionStorage.clear();
  openWorkspace();
  sessionStorage.setItem('zav_orderNo', 'CN-2');
  openWorkspace();
  expect(updateHash.mock.calls).toEqual([
    [{ WORKSPACE_ID: 'ORDERS_WS' }, true],
    [{ WORKSPACE_ID: 'ORDER_SUMMARY' }, true],
  ]);
});

it('the terms open in a dialog', () => {
  VRB.addBundle('fulfilment', { TERMS_TEXT: 'Pay in time.' });
  // A function expression is needed here, because an arrow function can't be called with new.
  const Dialog = vi.fn(function (this: { show(): void }) {
    this.show = () => {};
  });
  vq.Dialog = Dialog as never;
  launchInvoiceCreation('1010');
  openWorkspace();
  drawSummary(order()).querySelector<HTMLElement>('[data-item-id="termsLink"]')?.click();
  expect(Dialog).toHaveBeenCalledWith(
    expect.objectContaining({ modalId: 'myModallist', message: 'Pay in time.' }),
  );
});
