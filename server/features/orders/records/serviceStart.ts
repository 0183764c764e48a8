import { midnight } from '../../../core/indiaTime';
import { addDays, addMonths } from './days';
import type { Order } from './order';

/** The duration of a contract for services. */
export const CONTRACT_MONTHS = 10;

/** Sets the first day of an order's services, which determines the contract's dates. "" leaves them open. */
export function startServices(order: Order, day: string): void {
  const start = day && midnight(day);
  const end = day && midnight(addDays(addMonths(day, CONTRACT_MONTHS), -1));
  order.serviceStartDate = start;
  Object.assign(order.contract, { start_date: start, end_date: end });
  for (const part of [...order.order_items, ...order.consignees]) {
    Object.assign(part, { service_start_date: start, service_end_date: end });
  }
}
