import { vq } from '#core/root';
import { getGlobal } from '../session/sessionValues';

/**
 * After a reload nobody knows what the user was about to do with the order. The way back then leaves this
 * screen out.
 */
export function leaveForOrder(): void {
  const WORKSPACE_ID = getGlobal('orderNo') ? 'ORDER_SUMMARY' : 'ORDERS_WS';
  vq.HashManager?.updateHash({ WORKSPACE_ID }, true);
}
