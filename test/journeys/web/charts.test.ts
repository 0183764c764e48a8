/*
 * Checks in a real browser when the chart library is fetched, what each layout draws and how the
 * drawings react to a narrower window. The test reads the page through locators and the browser's
 * own list of loaded resources, and takes the data requests from the log of the test server. The
 * counts depend on the order of the steps.
 */
import { expect, it } from 'vitest';
import { openWebPage } from './stage';

it('charts and their library come with the first that is opened, and follow the width of the page', async () => {
  const { page, server, errors, openTab } = await openWebPage('Orders');
  const libraries = () =>
    page.evaluate(
      () =>
        performance.getEntriesByType('resource').filter(({ name }) => name.includes('FUSION_CHART'))
          .length,
    );
  expect(await libraries()).toBe(0);
  await openTab('Sales charts');
  const charts = page.locator('.web-widget .vq-chart svg');
  await charts.getByText('Pune', { exact: true }).waitFor();
  await expect.poll(() => charts.count()).toBe(2);
  for (const [layout, text] of [
    ['Sales by month', 'Services'],
    ['Payments', 'Goal'],
  ] as const) {
    await page.locator('.vq-web-layouts').getByText(layout, { exact: true }).click();
    await charts.getByText(text, { exact: true }).first().waitFor();
    // Two again means that the drawings of the layout before are gone.
    await expect.poll(() => charts.count()).toBe(2);
  }
  expect(await libraries()).toBe(1);
  const widths = async () =>
    Promise.all((await charts.all()).map(async (one) => (await one.boundingBox())?.width ?? 0));
  const [before = 0] = await widths();
  // Content of 1200 px shrinks to 768, so the widest chart must lose exactly 432 px.
  await page.setViewportSize({ width: 768, height: 1024 });
  // In a wider window the content is at most 1200 px wide.
  await expect.poll(async () => Math.max(...(await widths()))).toBe(before - (1200 - 768));
  const asked = server.requests.flatMap(({ fields }) =>
    fields.INPUT_ACTION === 'INIT_DATA_ACTION' && fields.WORKSPACE_ID === 'REPORTS_WS'
      ? fields.WIDGET_ID
      : [],
  );
  // One chart has more points than an answer brings, and asks once more.
  expect([asked.length, new Set(asked).size]).toEqual([7, 6]);
  expect(errors).toEqual([]);
});
