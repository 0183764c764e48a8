import type { Page } from 'playwright-core';
import { afterEach, expect, it } from 'vitest';
import { widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { type App, openApp } from './app';
import { drag } from './stage';

let app: App;
let page: Page;
afterEach(() => app.close());

const start = widget('W1', 'EMPTY');
const content = widget('DYV_CONTENT_WGT', 'EMPTY', { view: { VIEW_ID: 'DYV_VIEW' } });

const workspaces = [
  workspace('ORDERS_WS', [layout('L1', [start])]),
  workspace('DYV', [layout('L2', [content])], { WORKSPACE_DISPLAY_NM: 'Designer' }),
];

/** Stands for the form of the designer, with the two buttons that the test presses. */
const form = `VLCR.registerCmp({ COMP_TYPE: 'FORM_WRAPPER' }, class {});
vq.form = Object.assign(vq.form ?? {}, { FormManager: class {
  constructor({ formId }) {
    this.listenerScope = new (VFLR.getListener(formId))({ fm: this });
    this.listenerScope.registerHandlers();
  }
  registerHandler(event, field, handler) {
    if (!['DYV_TWO_COLUMN_BTN', 'DYV_SAVE_BTN'].includes(field)) return;
    const button = Object.assign(document.createElement('button'), { textContent: field });
    button.addEventListener('click', handler);
    document.querySelector('#workspaceContainer').prepend(button);
  }
} });`;

const columns = () =>
  page
    .locator('.dyv-widgetcontainer')
    .evaluateAll((all) =>
      all.map((column) =>
        [...column.querySelectorAll('[data-item-id="portlet-title"]')].map(
          (one) => one.textContent,
        ),
      ),
    );

it('a user builds a workspace out of apps, and finds it again as it was saved', async () => {
  app = await openApp(
    {
      workspaces,
      widgets: [start, content],
      modules: { jqtbs_FORM_COMPONENTS: form },
    },
    { viewport: { width: 1200, height: 800 } },
  );
  ({ page } = app);
  await app.startAtHome({}, '#WORKSPACE_ID=ORDERS_WS');
  await page.locator('[data-widgetid="W1"] [data-item-id="portlet"]').waitFor();
  await page.evaluate(() => {
    location.hash = '#WORKSPACE_ID=DYV';
  });
  const press = (name: string) => page.getByRole('button', { name }).click();
  await press('DYV_TWO_COLUMN_BTN');
  await page.locator('.dyv-addwidget').nth(1).click();
  for (const name of ['Stores', 'Notes', 'People']) {
    await page.click(`.dyv-app:has-text("${name}") [data-app-select]`);
  }
  await page.click('.dyv-save');
  await page.click('[data-item-id="dialogBtnOk"]');
  const order = [['Notes', 'Stores'], ['People']];
  await expect.poll(columns).toEqual(order);
  const head = (name: string) => page.locator('.dragableWidget', { hasText: name });
  await drag(page, head('Notes'), head('People'));
  await expect.poll(columns).toEqual([['Stores'], ['Notes', 'People']]);

  await page.fill('input[data-item-id="vq-ws-title"]', 'My desk');
  await press('DYV_SAVE_BTN');
  const reload = page.waitForEvent('load');
  await page.click('[data-item-id="dialogBtnOk"]');
  await reload;
  await page.click('[data-item-id="dyv-update-ws"]');
  await expect.poll(columns).toEqual([['Stores'], ['Notes', 'People']]);
  expect(await page.inputValue('input[data-item-id="vq-ws-title"]')).toBe('My desk');
});
