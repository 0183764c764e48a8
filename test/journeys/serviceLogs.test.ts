/*
 * Checks that changes to a log stay with their contract when the seller moves on to another one.
 * The save of the first contract is held back until the log of the second is open, and only then
 * is it answered. A comment typed during the save stays unsaved, and the logout at the end has to
 * warn of it.
 */
import { expect, it, onTestFinished } from 'vitest';
import { cleaning } from '#server/features/services/testMarket';
import { diaryOf, openServices, requests } from './serviceStage';

it("a late save names its contract over another one's log, and a logout tells of changes left there", async () => {
  const stage = await openServices();
  onTestFinished(stage.close);
  const { page, server, card, button, acknowledge } = stage;
  const { rows, cell } = diaryOf(stage);
  const openLog = async (contract: string) => {
    await card(contract).getByRole('link', { name: contract, exact: true }).click();
    await button('Log Diary').first().tap();
    await rows.first().waitFor();
  };
  await openLog(cleaning.contract_number);
  await cell('23/02/2026', 'Hours').fill('6');
  // Nobody is asked, since the hours are there when the seller returns.
  await page.getByRole('link', { name: 'Order details' }).tap();
  await button('Log Diary').first().tap();
  await rows.first().waitFor();
  expect(await cell('23/02/2026', 'Hours').inputValue()).toBe('6');
  const saved = server.next(requests.sellersSave);
  const release = server.hold(requests.sellersSave);
  await button('Save').tap();
  await saved;
  // Typed after the save has left, so it is not part of it. This is the change that the question
  // at the logout is about.
  await cell('24/02/2026', "Seller's comments").fill('Began late');
  await page.getByRole('link', { name: 'Order details' }).tap();
  await page.getByRole('tabpanel').first().waitFor();
  await page.getByRole('link', { name: 'Orders', exact: true }).last().tap();
  await openLog('CN-2026-0025');
  release();
  // The message has to begin with the contract's number, since the log on the screen now belongs
  // to CN-2026-0025.
  await acknowledge(`${cleaning.contract_number} - Service Log updated successfully`);

  await page.locator('.zav-head__menu').tap();
  await page.locator('[data-zav-do=logout]:visible').tap();
  const question = page.getByRole('dialog').filter({ hasText: 'Do you want to log out?' });
  expect(await question.innerText()).toContain('What you entered will be lost.');
});
