import { onTestFinished } from 'vitest';
import type { SampleServerOptions } from '#server/sampleServer';
import { openApp } from './app';
import { formIn } from './formPlace';

const viewport = { width: 1200, height: 800 };

/** Signs on at a desk as the seller with the web pages, and opens a workspace by its tab. */
export async function openWebPage(tab: string, options: SampleServerOptions = {}) {
  const app = await openApp(options, { viewport, screen: viewport, deviceScaleFactor: 1 });
  onTestFinished(app.close);
  const { page, server } = app;
  await app.startAtHome({}, '', 'web1');
  const tabs = page.locator('.subNav');
  const openTab = async (name: string) => {
    await tabs.getByRole('link', { name, exact: true }).click();
    await tabs.locator('.active').getByText(name, { exact: true }).waitFor();
  };
  await openTab(tab);
  return {
    ...app,
    ...formIn(page, 'body', 'click'),
    tabs,
    openTab,
    /** Finds a widget by its title. */
    widget: (title: string) =>
      page.locator('.web-widget').filter({ has: page.getByRole('heading', { name: title }) }),
    async acknowledge(message: string | RegExp) {
      const dialog = page.getByRole('dialog').filter({ hasText: message }).last();
      await dialog.getByRole('button', { name: 'OK', exact: true }).click();
      await dialog.waitFor({ state: 'detached' });
    },
    /** Returns the values with which a form was last sent to an action. */
    sent(action: string): Record<string, unknown> {
      const found = server.requests.findLast(({ fields }) => fields.INPUT_ACTION === action);
      return JSON.parse(String(found?.fields.JSON_DATA ?? '{}'));
    },
  };
}
