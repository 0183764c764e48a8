import { afterEach, expect, it } from 'vitest';
import { eventually, type ListStage, openList } from './listStage';

let stage: ListStage;
afterEach(() => stage.close());

it('a field takes its value from a list, which shows what the user has typed', async () => {
  stage = await openList({ viewType: 'PAGING' });
  const { page, rows, requests } = stage;
  await eventually(() => rows.count()).toBe(10);
  await page.evaluate(() => {
    vq.showLookupWin({
      widgetId: 'L1',
      lookUpComp: true,
      getFieldValue: () => '  Pune ',
      dsKeyColumnId: 'CITY',
      itemId: 'CITY',
      formId: 'ADDRESS',
      dblClickHandler: (...row: unknown[]) => Object.assign(globalThis, { chosen: row }),
    });
  });
  const window = page.locator('[data-modal-id="CITY-ADDRESS"]');
  const row = window.locator('[data-grid-records]').nth(1);
  await row.waitFor();
  expect(requests().at(-1)).toMatchObject({
    FILTER1_FIELD: 'CITY',
    FILTER1_CONSTRAINT: 'contains',
    FILTER1_VALUE_TXT: 'Pune',
  });
  await row.getByText('Pune').dblclick();
  await eventually(() => window.count()).toBe(0);
  expect(await page.evaluate('chosen')).toEqual([1, expect.objectContaining({ CITY: 'Pune' })]);
});
