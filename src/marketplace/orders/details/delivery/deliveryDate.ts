import { datePreferences } from '#core/dates/datePreferences';
import { formatDate, readDate } from '#core/dates/dateText';
import { bundleMarkup } from '#core/texts/bundleText';
import { $ } from '#kit/document/jquery';
import { isSuccess } from '../../../common/requests/responseCode';
import { showDialogBox, showError } from '../../../common/screens/dialogBox';
import { lockWhile } from '../../../common/screens/lockWhile';
import { guardTaps } from '../../../common/screens/tapGuard';
import { offerDays } from '../../controls/dayPicker';
import { orderDetails } from '../../record/orderDetails';
import type { OrderResult } from '../../requests/answers';
import { orderRefresher } from '../refreshOrder';
import { sendDelivery } from './sendDelivery';

const picker = '[data-item-type="datePicker"]';

const readDay = (text = '') => readDate(text, datePreferences.getDateFormat());

/**
 * The days that the user has picked, until a clear answer comes for them. The order is drawn anew without one, and
 * also when another of its shipments has got its day.
 */
const pickedDays = new Map<string, string>();

/** The next visit to an order begins with today. */
export const forgetPickedDays = (): void => pickedDays.clear();

/** Shipments of two orders may have the same number. */
const keyOf = (shipmentNumber: string) => `${orderDetails.getOrderNumber()} ${shipmentNumber}`;

/** A shipment arrives between its dispatch and today. */
export function offerDeliveryDays(screen: HTMLElement): void {
  const format = datePreferences.getDateFormat();
  for (const input of screen.querySelectorAll<HTMLInputElement>(`${picker} input`)) {
    if (input.closest('#SERVICE_START_DATE')) continue;
    const { shipmentId = '' } = input.closest<HTMLElement>('.delvdatehi')?.dataset ?? {};
    const key = keyOf(shipmentId);
    offerDays(input, {
      format,
      earliest: () => readDay(input.dataset.shippedAt),
      onPick: () => pickedDays.set(key, input.value),
    });
    input.value = pickedDays.get(key) ?? formatDate(new Date(), format);
  }
}

/** Replaces the button by the input for a shipment's delivery date. */
export function openDeliveryDate(button: HTMLElement, screen: HTMLElement): void {
  const { shipmentId, shipped_at } = button.dataset;
  for (const entry of screen.querySelectorAll<HTMLElement>('.delvdatehi')) {
    if (entry.dataset.shipmentId !== shipmentId) continue;
    $(entry).show();
    const input = entry.querySelector<HTMLInputElement>(`${picker} input`);
    if (!input) continue;
    input.dataset.shippedAt = shipped_at;
    // The focus would be lost together with the button.
    input.focus();
  }
  $(button).hide();
}

function updateInvoiceSuccessHandler(answer: OrderResult, refresh = orderRefresher()): void {
  const textOf = (key: string) => bundleMarkup('fulfilment', key);
  if (isSuccess(answer)) {
    const text = textOf('LBL_TRAN_SUCCESS') || 'Delivery date updated successfully.';
    showDialogBox('SUCCESS', 'Success', text, refresh);
    return;
  }
  const refusal = 'Error occured while updating delivery date. Please contact support.';
  showError(textOf('LBL_TRAN_FAILURE') || refusal);
  // With a reason, such as a delivery that a colleague has recorded, the same date would be refused again.
  if (answer.message) refresh();
}

/** The date has the user's own format. It replaces the control that has sent it. */
async function updateDeliveryDate(
  shipment_number: string,
  date: string,
  invoice_No: string | undefined,
  control: HTMLElement,
): Promise<void> {
  const key = keyOf(shipment_number);
  pickedDays.set(key, date);
  const refresh = orderRefresher();
  const answer = await sendDelivery({ shipment_number, day: readDay(date), invoice_No });
  if (!answer) return;
  pickedDays.delete(key);
  if (isSuccess(answer)) $(control).closest('td').text(date);
  updateInvoiceSuccessHandler(answer, refresh);
}

/** Sends the date that stands beside the control. */
export const dateOnClick = (control: HTMLElement): Promise<void> =>
  guardTaps([control], async () => {
    const { shipmentId = '', consigneeId = '' } = control.dataset;
    const entry = $<HTMLElement>(control).siblings<HTMLElement>(picker);
    const date = String(entry.find('input').val() ?? '');
    orderDetails.setSelectedShippment(consigneeId, shipmentId);
    const invoiceNo = orderDetails.getSelectedShippment()?.sellerInvoiceNo;
    await lockWhile(entry[0], updateDeliveryDate(shipmentId, date, invoiceNo, control));
  });

Object.assign(globalThis, { dateOnClick, updateDeliveryDate, updateInvoiceSuccessHandler });
