/*
 * Checks that an order waiting for the user's rights is dropped if the workspace changes before
 * they arrive.
 */
import { expect, it, vi } from 'vitest';
import { vq } from '#core/root';
import { markAppDetailsRequested } from '#device/startUp/detailsRequest';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { openOrder } from './openOrder';

it('an order opens once the rights are known, unless the user has gone on to another screen', async () => {
  vq.launch = vi.fn();
  const screen = vi.spyOn(workspaceMetadata, 'getCurrentWorkspaceId').mockReturnValue('ORDERS_WS');
  const tellRights = markAppDetailsRequested();
  const fromOrders = openOrder('CN-1');
  // The call for CN-1 has already noted ORDERS_WS, so this change stops it, while CN-2 notes the
  // dashboard and still launches.
  screen.mockReturnValue('NEW_SELLER_DASHBOARD');
  const fromDashboard = openOrder('CN-2');
  tellRights();
  await Promise.all([fromOrders, fromDashboard]);
  expect(vq.launch).toHaveBeenCalledOnce();
});
