import type { Page } from 'playwright-core';
import { type WidgetParts, widget, xColumn, yColumn } from '#server/builders/widgets';
import { widgetFrame } from './stage';
import { tapPause } from './tapPause';

export const cities = [
  { CITY: 'Pune', AMT: 5 },
  { CITY: 'Agra', AMT: 7 },
  { CITY: '<b>Goa</b>', AMT: 3 },
];

/** Builds a chart of amounts by city, without product codes. */
export const cityChart = (id: string, { view, ...parts }: WidgetParts = {}) =>
  widget(id, 'CHART', {
    view: {
      VIEW_ID: `V${id}`,
      PRODUCT_CODE: undefined,
      SUB_PRODUCT_CODE: undefined,
      FUNCTION_CODE: undefined,
      FLD_CHART_TYPE: 'BAR',
      FLD_SWITCHING_CHARTS: 'PIE,HBAR',
      FLD_TOOLS_LIST: 'refresh,collapse,maximize,gear,pdf',
      FLD_COLUMN_LIST: [xColumn('CITY'), yColumn('AMT')],
      ...view,
    },
    records: cities,
    ...parts,
  });

/** Reads and operates a chart widget on a phone, where its tools are in a menu. */
export function chartOn(page: Page, id: string) {
  const frame = widgetFrame(page, id).or(page.locator(`.vq-modal [data-frame-of="${id}"]`));
  const item = (name: string) => frame.locator(`[data-item-id="portlet_${name}"]`);
  const drawing = frame.locator('.vq-chart');

  /** Taps a tool, and then the entries of its menu. */
  async function use(...names: string[]): Promise<void> {
    for (const name of ['moreTool', ...names]) await item(name).tap();
  }

  return {
    frame,
    drawing,
    item,
    use,
    /** Locates the columns or slices. The white paths are the backgrounds of labels. */
    marks: drawing.locator('path[fill^="#"]:not([fill="#ffffff"])'),
    texts: () => drawing.locator('text').allTextContents(),
    /** Taps just above a label. After a tap, a column has another colour and another position in the document. */
    async tapColumn(label: string): Promise<void> {
      const box = await drawing.locator('text').getByText(label).boundingBox();
      const { x = 0, y = 0, width = 0 } = box ?? {};
      await page.touchscreen.tap(x + width / 2, y - 30);
    },
    /** Returns the names of the chart menu's entries. */
    async offers(): Promise<(string | undefined)[]> {
      await use('chartTool');
      const entries = frame.locator('span:has(> [data-item-id="portlet_chartTool"]) + ul a');
      // The menu's module loads when the menu first opens.
      await entries.first().waitFor();
      const names = await entries.evaluateAll((links) =>
        links.map(({ dataset }) => dataset.itemId),
      );
      await item('moreTool').tap();
      await page.waitForTimeout(tapPause);
      return names;
    },
  };
}
