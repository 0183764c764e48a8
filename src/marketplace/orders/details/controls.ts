/*
 * Connects the controls of an order's screen to the steps behind them. A table pairs selectors
 * with flows, and bindControls listens on the screen for a click on each selector, then hands the
 * clicked control and the screen to its flow. Wrappers around a flow hold back repeated taps or
 * ask before the user leaves.
 */
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { listen, pageOwner } from '#kit/document/listen';
import { leave } from '#kit/leaving/leave';
import { whenLoaded } from '#kit/windows/failedModule';
import { guardTaps } from '../../common/screens/tapGuard';
import { backToOrders } from './backToOrders';
import { dateOnClick, openDeliveryDate } from './delivery/deliveryDate';
import { openDispatch } from './delivery/dispatchForms';
import { downloadInvoice } from './delivery/downloadInvoice';
import { createInvoice, regenerateInvoice } from './invoiceButtons';
import { openConsumables, openLogs, openServiceInvoices } from './serviceScreens';
import { sendStartDay } from './serviceStart';

/**
 * Gets the clicked control and the whole screen. The click handler ignores the result, so a flow
 * has to deal with its own failures.
 */
type Flow = (control: HTMLElement, screen: HTMLElement) => unknown;

/**
 * The async function gives guardTaps a promise even if the flow returns a plain value or throws at
 * once.
 */
const guarded =
  (flow: Flow): Flow =>
  (control, screen) =>
    guardTaps([control], async () => flow(control, screen));

/** These links send nothing, so the user is asked before they lose a date that they have entered beside them. */
const leaving =
  (step: () => void): Flow =>
  () =>
    leave(step, undefined, true);

const showShipment: Flow = (control) =>
  whenLoaded('The window of a shipment', import('./shipment/showShipment'), (code) =>
    code.showShipment(control),
  );

/**
 * Two flows stand here without a guard: openDeliveryDate finishes at once, and dateOnClick guards
 * its control itself.
 */
const flows: [controls: string, flow: Flow][] = [
  ['.vq-zav-btn-delivered', openDeliveryDate],
  // The button for a service's first day has this class too.
  ['.vsar[data-shipment-id]', dateOnClick],
  ['.vq-zav-btn-details', guarded(showShipment)],
  ['.view-details-btn', guarded(openDispatch)],
  [
    '.download-invoice-btn',
    guarded(({ dataset }) => downloadInvoice(dataset.shipmentNumber ?? '')),
  ],
  ['.process-order-btn', guarded(createInvoice)],
  ['.edit-invoice-btn', guarded(regenerateInvoice)],
  ['[data-item-id="UpdateServiceStartSate"]', guarded(sendStartDay)],
  ['[data-item-id="serviceInvoiceDetails"]', guarded(openServiceInvoices)],
  ['[data-item-id="logDiary"]', guarded(openLogs)],
  ['[data-item-id="consumableData"]', guarded(openConsumables)],
  ['[data-item-id="home"]', leaving(() => vq.launch?.({ workspaceId: 'NEW_SELLER_DASHBOARD' }))],
  ['[data-item-id="gotoOrders"]', leaving(backToOrders)],
];

/** Adds the handlers for the controls of an order's screen. A tap doesn't bubble beyond its control. */
export function bindControls(screen: HTMLElement): void {
  // Without removing the earlier listeners, a second call for the same screen would run each flow
  // twice per tap.
  const controls = $(screen).off('.orderDetails');
  for (const [selector, flow] of flows) {
    listen(pageOwner, controls, 'click.orderDetails', selector, (event) => {
      // Some controls are links with the address "#", which the browser would otherwise follow.
      event.preventDefault();
      event.stopPropagation();
      flow(event.currentTarget, screen);
    });
  }
}
