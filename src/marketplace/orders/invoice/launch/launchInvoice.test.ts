/*
 * Checks what the two launch functions leave behind for the widgets of the invoice's screen. Mocks
 * stand in for the page's launcher and hash manager, and the stored target is read back through
 * the widgets' request handlers or directly. That target outlives a call, so the order of the
 * launches within a test matters.
 */
import { expect, it, vi } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { orderDetails } from '../../record/orderDetails';
import { getInvoiceTarget } from './invoiceTarget';
import { launchInvoiceCreation, launchInvoiceRegeneration } from './launchInvoice';

const launch = vi.fn();
const setHash = vi.fn();
Object.assign(vq, { launch, HashManager: { setHash } });

/** Returns the fields that the widgets of the invoice's screen add to their requests. */
const fieldsAsked = () =>
  [
    'ORDER_SUMMARY',
    'INVOICE_FORM',
    'INVOICE_TEMPLATE',
    'BUYER_DETAILS',
    'PRODUCT_DETAILS',
    'ACC_DETAILS',
  ].map((name) => VWEH.getHandler(`${name}_APP`, VWEC.EXTRA_PARAMS_HDLR)?.({}));

it('each launch leaves nothing of the last one in any widget', () => {
  launchInvoiceRegeneration('1', 'C1', 'S1', 'Y');
  const asked = { orderNo: '1', consigneeId: 'C1', shippingId: 'S1', editInvoice: 'Y' };
  // The other three widgets are left out here, since they add a flag of their own.
  expect(fieldsAsked().slice(0, 3)).toEqual([asked, asked, asked]);
  expect(setHash).toHaveBeenCalledWith({ WORKSPACE_ID: 'ZAV_ORDER_SUMMARY' });

  // Without a shipment the target is the order number alone, so the three other fields of the
  // first launch must be gone.
  launchInvoiceCreation('2');
  const orderNo = '2';
  expect(fieldsAsked()).toEqual([
    { orderNo },
    { orderNo },
    { orderNo },
    { orderNo, getBuyerOnly: true },
    { orderNo, getProductOnly: true },
    { orderNo, getSellerOnly: true },
  ]);
  // With a shipment, `widgetId` would be undefined.
  expect(launch).toHaveBeenCalledWith({
    workspaceId: 'ZAV_ORDER_SUMMARY',
    layoutId: 'ZAV_ORDER_SUM_SWS',
    widgetId: 'ORDER_SUMMARY_APP',
  });
});

it('a shipment is forgotten when the seller goes on to another order', () => {
  orderDetails.assignOrderDetails({ number: '1' });
  launchInvoiceCreation('1', 'C1', 'P1');
  expect(getInvoiceTarget()).toEqual({ orderNo: '1', consigneeId: 'C1', shippingId: 'P1' });
  orderDetails.assignOrderDetails({ number: '2' });
  expect(getInvoiceTarget()).toBeUndefined();
});
