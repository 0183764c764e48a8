import { serviceStore } from '../serviceStore';

/**
 * The address of a seller's screen names no service, so each step of the browser's history keeps the one that was chosen
 * there.
 */
export function keepServiceInStep(): void {
  const { SELECTED_ORDER_ITEM_ID, SELECTED_CONSIGNEE_ID } = serviceStore;
  const service = { SELECTED_ORDER_ITEM_ID, SELECTED_CONSIGNEE_ID };
  history.replaceState({ ...history.state, service }, '');
}

/** Runs when the screen opens. The back key may have led to it, past another service. */
export function settleService(): void {
  Object.assign(serviceStore, history.state?.service);
  keepServiceInStep();
}
