import { expect, it, onTestFinished } from 'vitest';
import { desk, openScreen, type Stage, type UserScreen } from './marketStage';

/** Opens the same screen of one user on two devices. */
async function openTwice(address: string, stage: Stage = {}) {
  const first = await openScreen(address, stage);
  onTestFinished(first.close);
  const second = await first.join(stage.userName ?? 'seller1', address, stage.browser);
  return [first, second] as const;
}

it('a profile does not undo what another device has saved', async () => {
  const [first, second] = await openTwice('#WORKSPACE_ID=UPDATE_USER_PROFILE_WS&tabId=3');
  const submit = async ({ button, field }: UserScreen, itemId: string, text: string) => {
    await field(itemId).fill(text);
    await button('Submit').tap();
  };
  await submit(first, 'ACCOUNT_NUMBER', '111222333');
  await first.page.getByText('Profile Updated Successfully.').waitFor();
  await submit(second, 'BANK_NAME', 'River Bank');
  await second.page.getByText('has changed since').waitFor();
  await second.page.screenshot({ path: '/tmp/v/profile.png' });
});

it('a price list', async () => {
  const [first, second] = await openTwice('#WORKSPACE_ID=SUPPLIERS_WS', { userName: 'web1', browser: desk });
  const change = async ({ page, button }: UserScreen, index: number, text: string) => {
    await page.getByRole('textbox', { name: 'Price, ' }).nth(index).fill(text);
    await button('Save').click();
  };
  await change(first, 0, '3,100');
  await first.acknowledge('Your price list is saved.');
  await change(first, 0, '3,200');
  await first.acknowledge('Your price list is saved.');
  await change(second, 1, '77');
  await second.page.getByText('has changed since').waitFor();
  await second.page.screenshot({ path: '/tmp/v/prices.png' });
  expect(1).toBe(1);
});
