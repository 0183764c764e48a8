import type { Stage } from './marketStage';
import { openOrders } from './orderStage';

/** Opens the list of contracts for services. */
export async function openServices(options?: Stage) {
  const stage = await openOrders(options);
  const { page, card, atRest } = stage;
  await page.locator('[data-item-id="offering_type"]').selectOption({ label: 'Services' });
  await page.getByText('(18)').waitFor();
  await atRest();

  return {
    ...stage,

    /** Opens the details of a contract, whose number the list shows. */
    async openContract(contract: string): Promise<void> {
      await card(contract).getByRole('link', { name: contract }).click();
      await page.getByRole('tabpanel').first().waitFor();
      await atRest();
    },
  };
}

export type ServiceStage = Awaited<ReturnType<typeof openServices>>;
