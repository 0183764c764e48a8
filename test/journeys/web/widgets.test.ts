/*
 * Takes widgets through tabs, a popup and two workspaces of the web pages, and checks that the
 * round leaves nothing behind. WS1 holds a tab container with W1 and W2 and, to its right, W3; WS2
 * holds W4. The script served for WS1 registers a component that writes the widget's id into a
 * paragraph, and the test finds widgets by that text.
 */
import { afterEach, beforeEach, expect, it } from 'vitest';
import { container, widget } from '#server/builders/widgets';
import { layout, slot, workspace } from '#server/builders/workspaces';
import { type App, openApp } from '../app';
import { expectNoLeftovers } from '../leftovers';
import { desk } from '../marketStage';

let app: App;

const plain = (id: string) =>
  widget(id, 'EMPTY', { view: { VIEW_ID: `${id}_VIEW`, VIEW_DISPLAY_NM: `View ${id}` } });
/**
 * The cast gives the result of map a fixed length of four, which the list of ids has to match.
 */
const [first, second, beside, other] = ['W1', 'W2', 'W3', 'W4'].map(plain) as [
  ReturnType<typeof plain>,
  ReturnType<typeof plain>,
  ReturnType<typeof plain>,
  ReturnType<typeof plain>,
];
const tabs = container('TABS', 'TAB', [first, second]);

/** Business code may add views of its own. */
const ownView = `VLCR.registerCmp(
  { COMP_TYPE: 'APP', VIEW_TYPE: 'EMPTY' },
  class extends vq.core.Component {
    initialize() {
      this.elem.append(Object.assign(document.createElement('p'), { textContent: this.WIDGET_ID }));
    }
  },
);`;

beforeEach(async () => {
  const columns = { LAYOUT_LAYOUT: 'TWO-COLUMN', LAYOUT_PROPORTION: '70,30' };
  const slots = [slot(tabs), slot(beside, { BLOCK_POSITION: 'RIGHT' })];
  app = await openApp(
    {
      widgets: [first, second, beside, other, tabs],
      workspaces: [
        workspace('WS1', [layout('L1', slots, columns)]),
        workspace('WS2', [layout('L2', [other])]),
      ],
      modules: { WSPACE_WS1: `vq.setLogEnable(false);${ownView}` },
    },
    desk,
  );
});
afterEach(() => app.close());

it('widgets come by the way of the server, and leave nothing behind', async () => {
  const { page } = app;
  const shown = (id: string) => page.locator('p').getByText(id, { exact: true });
  const goTo = (id: string) =>
    page.evaluate((hash) => {
      location.hash = hash;
    }, `WORKSPACE_ID=${id}`);
  await app.startAtHome({}, '#WORKSPACE_ID=WS1', 'web1');
  await page.locator('.L1_smallColumnConfig').getByText('W3').waitFor();
  await shown('W1').waitFor();
  // The round ends as it began, in WS1 with W1 shown, so it can be run again from there.
  await expectNoLeftovers(app, async () => {
    await page.getByRole('tab', { name: 'View W2' }).click();
    await shown('W2').waitFor();
    // isVisible answers at once, so the wait for W2 has to come first.
    expect(await shown('W1').isVisible()).toBe(false);
    await page.evaluate(() =>
      vq.appLauncher?.launchApp({ appLaunchMode: 'popup', widgetId: 'W4' }),
    );
    await page.getByRole('dialog').getByText('W4', { exact: true }).waitFor();
    // The popup has to go before WS2 opens, because a wait on a locator fails when it matches W4
    // twice.
    await page.getByRole('button', { name: 'Close' }).click();
    await goTo('WS2');
    await shown('W4').waitFor();
    await goTo('WS1');
    await shown('W1').waitFor();
  });
  expect(app.errors).toEqual([]);
});
