/*
 * Follows a delivery date from the button that reveals its field to the text that finally replaces
 * it. The tests use the real calendar where its limits and keys matter, and otherwise write into
 * the field directly. They also draw the rows anew to prove that a chosen day outlives the markup,
 * and check which order number goes out with a shipment.
 */
import { expect, it, vi } from 'vitest';
import { page, userEvent } from 'vitest/browser';
import { formatDate } from '#core/dates/dateText';
import { setGlobal } from '../../../common/session/sessionValues';
import { answerWith, drawScreen, requestsSent, takeOrder, tap } from '../screenFixture';
import { sendDelivery } from './sendDelivery';

/**
 * The ampersand in the consignee's id stands escaped in the markup below. The invoice number INV-7
 * is found only if both forms lead to the same consignee.
 */
const order = {
  number: '1010',
  consignees: [{ post_id: 'C&1', shipments: [{ number: 'S1', sellerInvoiceNo: 'INV-7' }] }],
};

const row = (shipment: string) => `<table><tr><td id="${shipment}">
  <button class="vq-zav-btn-delivered" data-shipment-id="${shipment}" data-shipped_at="01/02/2026">Update date</button>
  <div class="delvdatehi" data-shipment-id="${shipment}" hidden>
    <div data-item-type="datePicker"><input><span data-item-id="vq-caladdon">Calendar</span></div>
    <button class="vsar" data-consignee-id="C&amp;1" data-shipment-id="${shipment}">Send</button>
  </div></td></tr></table>`;

const today = () => formatDate(new Date(), 'd/m/Y');
const input = (shipment: string) =>
  document.querySelector<HTMLInputElement>(`#${shipment} input`) as HTMLInputElement;

it('only the calendar sets a delivery date, between the dispatch and today', async () => {
  // The fixed day makes the counts below certain: with the dispatch on 1 February, ten days of
  // March and all 28 of February can be chosen.
  vi.setSystemTime('2026-03-10T12:00');
  takeOrder(order);
  const { draw } = drawScreen(row('S1') + row('S2'));
  draw();
  await userEvent.click(page.getByRole('button', { name: 'Update date' }).first());
  // Only the row whose button was pressed shows its field, which also takes the focus from the
  // hidden button.
  expect([input('S1'), input('S2')].map((one) => one.checkVisibility())).toEqual([true, false]);
  expect(document.activeElement).toBe(input('S1'));
  await userEvent.click(input('S1'));
  // Typing must not change the day.
  await userEvent.keyboard('7');
  expect(input('S1').value).toBe('10/03/2026');

  const days = () => [
    ...document.querySelectorAll('.air-datepicker-cell.-day-:not(.-other-month-)'),
  ];
  await vi.waitFor(() => expect(days()).toHaveLength(31));
  // The screen was drawn twice, yet there is one calendar.
  expect(document.querySelectorAll('.vq-date-picker')).toHaveLength(1);
  const open = () => days().filter((day) => !day.matches('.-disabled-')).length;
  expect(open()).toBe(10);
  await userEvent.click(document.querySelector('[data-action="prev"]') as Element);
  expect(open()).toBe(28);
  await userEvent.click(page.getByText('Calendar').first());
  expect(days()).toEqual([]);

  await userEvent.keyboard('{ArrowDown}');
  await vi.waitFor(() => expect(days()).toHaveLength(31));
  // One step left from 10 March, the day that the field holds, is 9 March.
  await userEvent.keyboard('{ArrowLeft}{Enter}');
  expect(input('S1').value).toBe('09/03/2026');
  vi.useRealTimers();
});

it('a delivery date takes the place of its control once the server has it', async () => {
  takeOrder(order);
  drawScreen(row('S1'));
  tap('.vq-zav-btn-delivered');
  // The first answer refuses the date and the second accepts it, in lower case. Each is asked for
  // with a double tap, so two requests in all prove that the second tap sends nothing.
  await answerWith({ responseCode: 'FAIL' }, { responseCode: 'success' });
  const send = () => {
    tap('.vsar');
    tap('.vsar');
  };
  send();
  expect(input('S1').matches('[inert] *')).toBe(true);
  await expect.element(page.getByText('Error occured while updating delivery date.')).toBeVisible();
  await userEvent.click(page.getByRole('button', { name: 'OK' }));
  expect([input('S1').value, input('S1').matches('[inert] *')]).toEqual([today(), false]);
  send();
  await expect.element(page.getByText('Delivery date updated successfully.')).toBeVisible();
  // The text replaces everything in the cell, including the field, so the cell itself is looked
  // up.
  expect(document.querySelector('#S1')?.textContent).toBe(today());
  const requests = await requestsSent();
  expect(requests).toHaveLength(2);
  // The same day goes out twice: as the user writes it, and as midnight with the offset of the
  // time zone.
  expect(requests[1]).toMatchObject({
    INPUT_ACTION: 'UPDATE_INVOICE',
    PAGE_CODE_TYPE: 'ZAV_FULFILMENT',
    orderNo: '1010',
    receivedDate: today(),
    shipment_number: 'S1',
    invoice_No: 'INV-7',
    DELIVERY_DATE: expect.stringMatching(/^\d{4}-\d\d-\d\dT00:00:00[+-]\d\d:\d\d$/),
  });
});

it('the chosen day stays when the order is drawn anew after an unclear answer', async () => {
  takeOrder(order);
  const { draw } = drawScreen(row('S1') + row('S2'));
  tap('.vq-zav-btn-delivered');
  // Writing the value directly bypasses the calendar, so here it is the sending that stores the
  // day. The empty answer is neither a success nor a refusal and leaves it stored.
  input('S1').value = '03/02/2026';
  await answerWith({});
  tap('.vsar');
  await vi.waitFor(async () => expect(await requestsSent()).toHaveLength(1));
  const markup = row('S1') + row('S2');
  (document.querySelector('main') as HTMLElement).innerHTML = markup;
  draw();
  expect([input('S1').value, input('S2').value]).toEqual(['03/02/2026', today()]);
  // The shipment number S1 is the same, but the order number is part of the key, so the field
  // starts with today.
  takeOrder({ ...order, number: '1011' });
  draw();
  expect(input('S1').value).toBe(today());
});

it('the picked day of a shipment stays when another one has got its day', async () => {
  vi.setSystemTime('2026-03-10T12:00');
  takeOrder(order);
  const { draw } = drawScreen(row('S1') + row('S2'));
  await userEvent.click(page.getByRole('button', { name: 'Update date' }).first());
  await userEvent.click(input('S1'));
  const picker = () => document.querySelector('.vq-date-picker');
  await vi.waitFor(() => expect(picker()).not.toBeNull());
  // Nothing is sent here: picking in the calendar is enough to store the day.
  await userEvent.keyboard('{ArrowLeft}{Enter}');
  (document.querySelector('main') as HTMLElement).innerHTML = row('S1') + row('S2');
  draw();
  expect([input('S1').value, input('S2').value]).toEqual(['09/03/2026', '10/03/2026']);
  vi.useRealTimers();
});

it('a dispatch that shows before its order is not taken for one of the earlier order', async () => {
  takeOrder(order);
  // The held order 1010 has no shipment S1002-1-1, so the number of the order being opened has to
  // be sent.
  setGlobal('orderNo', 'CN-2026-0002');
  await answerWith({ responseCode: 'SUCCESS' });
  await sendDelivery({ shipment_number: 'S1002-1-1', day: new Date() });
  expect(await requestsSent()).toMatchObject([{ orderNo: 'CN-2026-0002' }]);
});

it('an order that a script holds without its shipments counts, until another one is opened', async () => {
  setGlobal('orderNo', 'CN-2026-0001');
  // Without shipments there is nothing to compare, so the held number goes before the session's.
  // Once the session's number changes, that one counts.
  orderDetails.assignOrderDetails({ number: 'CN-2026-0003' });
  await answerWith({ responseCode: 'SUCCESS' });
  const send = () => sendDelivery({ shipment_number: 'S1003-1-1', day: new Date() });
  await send();
  setGlobal('orderNo', 'CN-2026-0002');
  await send();
  const numbers = (await requestsSent()).map(({ orderNo }) => orderNo);
  expect(numbers).toEqual(['CN-2026-0003', 'CN-2026-0002']);
});
