import type { Stage, UserScreen } from './marketStage';
import { openOrders } from './orderStage';

/** The requests with which the parties save and submit a week of the log. */
export const requests = {
  sellersSave: { LOG_API: 'UPDATE_SERVICE_LOGSHEET_SELLER_DATA' },
  sellersSubmission: { CONSUMABLE_API: 'SUBMIT_SELLER_AGGREGATE_CYCLE' },
  consigneesSave: { LOG_API: 'UPDATE_SERVICE_AGGREGATE_CYCLE_CONSIGNEE_APPROVED_DATA' },
  consigneesSubmission: { CONSUMABLE_API: 'SUBMIT_CONSIGNEE_AGGREGATE_CYCLE' },
};

/** Opens the list of contracts for services. */
export async function openServices(options?: Stage) {
  const stage = await openOrders(options);
  const { page, card, atRest } = stage;

  /** Shows the contracts for goods or for services. The list's head has their number. */
  async function showOffering(offering: 'Goods' | 'Services'): Promise<void> {
    await page.locator('[data-item-id="offering_type"]').selectOption({ label: offering });
    await page.getByText(offering === 'Goods' ? '(42)' : '(18)').waitFor();
    await atRest();
  }

  await showOffering('Services');

  return {
    ...stage,
    showOffering,

    /** Opens the details of a contract by its number in the list. */
    async openContract(contract: string): Promise<void> {
      await card(contract).getByRole('link', { name: contract, exact: true }).click();
      await page.getByRole('tabpanel').first().waitFor();
      await atRest();
    },
  };
}

export type ServiceStage = Awaited<ReturnType<typeof openServices>>;

/** Locates the parts of the log diary on a user's screen. */
export function diaryOf({ page, field, atRest }: UserScreen) {
  const rows = page.locator('.logDiaryTable tbody tr');
  const row = (day: string) => rows.filter({ hasText: day });
  return {
    rows,
    row,
    /** Locates an input, a switch or a drop-down by its day and its heading. */
    cell: (day: string, heading: string) => row(day).getByLabel(heading, { exact: true }),
    buttons: page.getByRole('button', { name: /^(Save|Submit|Approve)$/ }),

    /** Shows the week that begins on that day. */
    async chooseWeek(firstDay: string): Promise<void> {
      const week = field('Aggregation_Cycle').getByRole('option').filter({ hasText: firstDay });
      await field('Aggregation_Cycle').selectOption(await week.getAttribute('value'));
      await row(firstDay).waitFor();
      await atRest();
    },
  };
}
