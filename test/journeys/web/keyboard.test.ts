/*
 * Walks through tabs, pages, a filter and the logout dialog with the keyboard alone. moveTo
 * presses Tab until the wanted element has the focus, Enter or typed text then acts on it, and a
 * parcel number that appears or vanishes shows the effect. Each step starts from where the focus
 * was left, so the order of the steps is part of the test.
 */
import { expect, it, onTestFinished } from 'vitest';
import { layout, workspace } from '#server/builders/workspaces';
import { parcelPages } from '../../webViews/parcelPages';
import { openApp } from '../app';
import { desk } from '../marketStage';
import { readDialog } from '../tapPause';

it('tabs, filters, pages and dialogs work by keys alone', async () => {
  const list = parcelPages('C');
  const app = await openApp(
    {
      widgets: [list],
      workspaces: [
        workspace('WS1', [], { WORKSPACE_DISPLAY_NM: 'Offers' }),
        workspace('WS2', [layout('L1', [list])], { WORKSPACE_DISPLAY_NM: 'Parcels' }),
      ],
    },
    desk,
  );
  onTestFinished(() => app.close());
  const { page } = app;
  await app.startAtHome({}, '', 'web1');

  /** Presses the tab key until the focus is on the element. */
  const moveTo = async (selector: string, text = '') => {
    // The whole text has to match, so "2" does not stop at a link "12". An input has no text
    // content, which is why the default is empty.
    const isThere = () =>
      page.evaluate(
        ([wanted, name]) =>
          document.activeElement?.matches(wanted) && document.activeElement.textContent === name,
        [selector, text] as const,
      );
    await expect
      .poll(async () => {
        await page.keyboard.press('Tab');
        return isThere();
      })
      .toBe(true);
  };
  const cell = (NO: string) => page.getByText(NO, { exact: true });

  await page.locator('.subNav .active').getByText('Offers').waitFor();
  await moveTo('a', 'Parcels');
  await page.keyboard.press('Enter');
  await cell('N-01').waitFor();
  await moveTo('a', '2');
  await page.keyboard.press('Enter');
  await cell('N-11').waitFor();
  await moveTo('#CITY_FILTER');
  await page.keyboard.type('Agra');
  await page.keyboard.press('Enter');
  await cell('N-02').waitFor();
  expect(await cell('N-01').count()).toBe(0);

  await moveTo('button', 'Log out');
  await page.keyboard.press('Enter');
  await page.getByRole('dialog').waitFor();
  await moveTo('button', 'No');
  await readDialog(page);
  await page.keyboard.press('Enter');
  await expect.poll(() => page.getByRole('dialog').count()).toBe(0);
  // Closing the dialog returns the focus to the button that opened it.
  expect(await page.evaluate(() => document.activeElement?.textContent)).toBe('Log out');
});
