/*
 * Lets a seller set the day on which the services of an order begin. The handler cuts the day from
 * the request, asks refusalToStart for an objection and calls startServices only if there is none,
 * all inside one change of the order. A refused request therefore leaves the start date as it was.
 */
import type { Action } from '../../../core/feature';
import { dayIn } from '../../../core/indiaTime';
import type { Context } from '../../../core/marketplace';
import { inUserFormat } from '../../../core/startUp/formats';
import { chosenDay } from '../invoices/invoice';
import { dayText } from '../invoices/paper';
import type { Order } from '../records/order';
import { isBeingFulfilled, nameOf } from '../records/orderState';
import { done, refused } from '../records/outcome';
import { startServices } from '../records/serviceStart';
import { ordersOf } from '../state';
import { inViewBySeller } from './bySeller';

function refusalToStart(order: Order, day: string, context: Context): string | undefined {
  const { offering_type, serviceStartDate, stageCaption } = order;
  if (offering_type !== 'services') return `${nameOf(order)} is for goods.`;
  if (!isBeingFulfilled(order)) return `The services cannot begin yet: ${stageCaption}.`;
  if (serviceStartDate) {
    // dayText turns a stored time such as 2024-05-03T… into 03/05/2024, the form that is handed to
    // inUserFormat.
    const shownDay = inUserFormat(dayText(serviceStartDate), context.settings);
    return `The services have a start date already: ${shownDay}.`;
  }
  // Compares days as text, which works because YYYY-MM-DD sorts by date. If today is 2024-05-03,
  // that day is refused and 2024-05-04 passes. An invalid date arrives as "", sorts before every
  // day and is refused here too.
  return day > dayIn(context.now()) ? undefined : 'Please choose a day after today.';
}

/** The request names its operation by the field with the date. */
export const serviceStart: Record<string, Action> = {
  '?UPDATE_SERVICE_START_DATE / VDF_CODE': inViewBySeller(
    'contract_number',
    (orderNo, { UPDATE_SERVICE_START_DATE }, context) =>
      ordersOf(context).change(orderNo, (order) => {
        const day = chosenDay(UPDATE_SERVICE_START_DATE);
        const refusal = refusalToStart(order, day, context);
        if (refusal) return refused(refusal);
        startServices(order, day);
        return done(`The services begin on ${inUserFormat(dayText(day), context.settings)}.`);
      }),
  ),
};
