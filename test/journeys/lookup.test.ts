/*
 * Opens a form over a paged list and picks a record for its city field through the lookup window,
 * once by double click and once by key.
 */
import { afterEach, expect, it } from 'vitest';
import { form, item } from '#server/builders/forms';
import { type ListStage, openList } from './listStage';

let stage: ListStage;
afterEach(() => stage.close());

it('a field takes its value from a list, which shows what the user has typed', async () => {
  const city = item('CITY', 'LOOKUP', { widgetId: 'L1', dsKeyColumnId: 'CITY' });
  stage = await openList({ viewType: 'PAGING', options: { forms: [form('ADDRESS', [city])] } });
  const { page, rows, requests } = stage;
  await expect.poll(() => rows.count()).toBe(10);
  await page.evaluate(() => vq.launch?.({ formId: 'ADDRESS' }));
  const input = page.locator('[data-item-id="ADDRESS"] input[name="CITY"]');
  await input.fill('  Pun ');
  await page.click('[data-item-id="vq-lookup-search"]');
  const window = page.locator('[data-modal-id="CITY-ADDRESS"]');
  const row = window.locator('[data-grid-records]').nth(1);
  await row.waitFor();
  // The typed '  Pun ' goes to the server without its blanks, as a filter on the column.
  expect(requests().at(-1)).toMatchObject({
    FILTER1_FIELD: 'CITY',
    FILTER1_CONSTRAINT: 'contains',
    FILTER1_VALUE_TXT: 'Pun',
  });
  await row.getByText('Pune').dblclick();
  await expect.poll(() => window.count()).toBe(0);
  expect(await input.inputValue()).toBe('Pune');

  await input.fill('');
  await page.click('[data-item-id="vq-lookup-search"]');
  // The locator finds the rows of the newly opened window. Which record Enter takes isn't fixed,
  // so the check below only asks for some value.
  await row.press('Enter');
  await expect.poll(() => window.count()).toBe(0);
  expect(await input.inputValue()).not.toBe('');
});
