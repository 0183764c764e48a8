import { onTestFinished } from 'vitest';
import type { SampleServerOptions } from '#server/sampleServer';
import { openApp } from '../app';
import { formsOn } from '../formActions';
import { desk } from '../marketStage';

/** Signs on as the seller with the web pages, on a wide screen, and opens a workspace by its tab. */
export async function openWebPage(tab: string, options: SampleServerOptions = {}) {
  const app = await openApp(options, desk);
  onTestFinished(app.close);
  const { page } = app;
  await app.startAtHome({}, '', 'web1');
  const tabs = page.locator('.subNav');
  const openTab = async (name: string) => {
    await tabs.getByRole('link', { name, exact: true }).click();
    await tabs.locator('.active').getByText(name, { exact: true }).waitFor();
  };
  await openTab(tab);
  return {
    ...app,
    ...formsOn(app, 'click'),
    tabs,
    openTab,
    /** Finds a widget by its title. */
    widget: (title: string) =>
      page.locator('.web-widget').filter({ has: page.getByRole('heading', { name: title }) }),
  };
}
