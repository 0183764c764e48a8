/*
 * Checks that setting the same hash twice is announced twice if switchOffering ran in between: the
 * handler has counted one 'hashupdated' after the first tap and two after the second.
 */
import { expect, it, vi } from 'vitest';
import { CommManager } from '#core/bus/commManager';
import { switchOffering } from '#marketplace/orders/list/listFilters';
import { HashManager } from '#phone/shell/router';

it('the menu opens the orders again, in case the chosen list has not come', async () => {
  const open = vi.fn();
  CommManager.registerHandler('hashupdated', 'test', undefined, () => open());
  const tapInMenu = () => HashManager.setHash({ WORKSPACE_ID: 'ORDERS_WS' });
  tapInMenu();
  await vi.waitFor(() => expect(open).toHaveBeenCalledOnce());
  switchOffering('ORDERS_APP', 'SERVICES_APP');
  tapInMenu();
  await vi.waitFor(() => expect(open).toHaveBeenCalledTimes(2));
});
