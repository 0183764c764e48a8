import { keepInEntry } from '#kit/document/history/historyEntries';
import { serviceStore } from '../serviceStore';

/** The choices that a seller's screen is about: the service, and the billing cycle of its invoice. */
const choices = [
  'SELECTED_ORDER_ITEM_ID',
  'SELECTED_CONSIGNEE_ID',
  'billedService',
  'billingCycles',
  'billingCycleId',
  'billingCycleName',
  'billingCycleSubTotal',
] as const;

/** The address of the screen names none of these, so each step of the browser's history keeps its own. */
export function keepServiceInStep(): void {
  const service = Object.fromEntries(choices.map((name) => [name, serviceStore[name]]));
  keepInEntry({ service });
}

/** Runs when the screen opens. The back key may have led to it, past another service. */
export function settleService(): void {
  Object.assign(serviceStore, history.state?.service);
  keepServiceInStep();
}
