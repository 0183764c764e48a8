import { vq } from '#core/root';
import { getGlobal } from '../session/sessionValues';

/**
 * After a reload the app no longer knows what the user wanted to do with the order. So this opens the order, and the
 * back key then skips this screen.
 */
export function leaveForOrder(): void {
  const WORKSPACE_ID = getGlobal('orderNo') ? 'ORDER_SUMMARY' : 'ORDERS_WS';
  vq.HashManager?.updateHash({ WORKSPACE_ID }, true);
}
