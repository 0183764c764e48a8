import type { HelperOptions } from 'handlebars';
import { htmlEncode } from '#core/values/texts';
import { engine } from '#workspace/templates/engine';
import { ownText } from '../values/ownText';
import { fromNowDate } from './dates';

/**
 * For each activity of a seller: its title, the texts before and after the order's number, and the word for its
 * deadline.
 */
const events = new Map([
  [
    'shipment_pending',
    ['Shipment Pending', 'Shipment for the order', 'is pending to be completed', 'Due on:'],
  ],
  [
    'order_acceptance',
    ['Order Acceptance Pending', 'Order', 'is pending for acceptance.', 'Expires on:'],
  ],
]);

/** Returns an entry of the list of activities. The row's cells hold the order's number and the deadline. */
export function showEventMessage(type: unknown, _rowIndex: unknown, { data }: HelperOptions) {
  const event = events.get(String(type).toLowerCase());
  if (!event) return '';
  const [title, before, after, end] = event.map((text) => htmlEncode(ownText(text)));
  const { record = [] } = data.root;
  const order = htmlEncode(record[2]?.VALUE);
  const link = `<span class="order-details-link" data-zav-do="order-details" role="link" tabindex="0" data-order-no="${order}">#${order}</span>`;
  return new engine.SafeString(
    `<h2>${title}</h2>` +
      `<p>${before} ${link} ${after}</p>` +
      `<p><b>${end} ${fromNowDate(record[4]?.VALUE)}</b></p>`,
  );
}
