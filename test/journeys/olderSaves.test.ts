import { expect, it, onTestFinished } from 'vitest';
import { fourthWeek } from '#server/features/services/testMarket';
import { openScreen, type Stage, type UserScreen } from './marketStage';
import { diaryOf } from './serviceStage';

/** Opens the same screen of one user on two devices. */
async function openTwice(address: string, stage: Stage = {}) {
  const first = await openScreen(address, stage);
  onTestFinished(first.close);
  const second = await first.join(stage.userName ?? 'seller1', address, stage.browser);
  return [first, second] as const;
}

it('log', async () => {
  const [first, second] = await openTwice('#WORKSPACE_ID=ORDERS_WS');
  const open = async ({ page, button, atRest }: UserScreen) => {
    await page.locator('[data-item-id="offering_type"]').selectOption({ label: 'Services' });
    await page.getByRole('link', { name: 'CN-2026-0019', exact: true }).tap();
    await button('Log Diary').first().tap();
    await page.locator(`[data-pk-id="${fourthWeek}001|id|$hours"]`).waitFor();
    await atRest();
  };
  for (const one of [first, second]) await open(one);
  const cell = ({ page }: UserScreen, column: string) => page.locator(`[data-pk-id="${fourthWeek}001|id|${column}"]`);
  await cell(first, 'seller_comments').fill('Began late');
  await first.button('Save').tap();
  await first.acknowledge('Service Log updated successfully');
  await first.atRest();
  await cell(first, 'seller_comments').fill('Began later');
  await first.button('Save').tap();
  await first.acknowledge('Service Log updated successfully');
  await cell(second, '$hours').fill('6');
  await second.button('Save').tap();
  await second.page.waitForTimeout(1000);
  await second.page.screenshot({ path: '/tmp/v/log.png' });
  await second.acknowledge('has changed meanwhile');
  await second.atRest();
  await second.page.screenshot({ path: '/tmp/v/log2.png' });
  expect(await cell(second, 'seller_comments').inputValue()).toBe('Began later');
  expect(await cell(second, '$hours').inputValue()).toBe('6');
  await second.button('Save').tap();
  await second.acknowledge('Service Log updated successfully');
});
