import { openScreen, type Stage } from './marketStage';

/** Opens the list of orders. */
export async function openOrders(options?: Stage) {
  const stage = await openScreen('#WORKSPACE_ID=ORDERS_WS', options);
  const { page, atRest } = stage;
  await page.locator('.order-summary-lnk').nth(9).waitFor();
  await atRest();
  const card = (contract: string) => page.locator('.ws-list-row').filter({ hasText: contract });

  return {
    ...stage,
    card,

    /** Returns the state of each step in the order's bar, from "0" to "3". */
    async progress(contract: string): Promise<string> {
      const steps = card(contract).locator('.myorder-status li');
      return steps.evaluateAll((all) => all.map((step) => step.dataset.done).join(' '));
    },
  };
}

export type OrderStage = Awaited<ReturnType<typeof openOrders>>;
