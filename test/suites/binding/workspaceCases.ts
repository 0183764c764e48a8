/*
 * Checks how a workspace opens, is announced, recovers from failed requests and is left again. All
 * tests use the same two workspaces: "WS1" shows two widgets side by side, and "WS2" has two tabs
 * with one widget each. Each test opens them on a new stage, and moves between them through the
 * driver.
 */
import { expect, it } from 'vitest';
import type { Widget } from '#server/builders/widgets';
import { layout, slot, workspace } from '#server/builders/workspaces';
import { expectNoLeftovers } from '../../journeys/leftovers';
import type { BindingDriver } from './driver';
import { openStage, plainWidget } from './stage';

function metadataFor(driver: BindingDriver) {
  const widgets = ['W1', 'W2', 'W3', 'W4'].map((id) => plainWidget(driver, id)) as [
    Widget,
    Widget,
    Widget,
    Widget,
  ];
  const [first, second, third, fourth] = widgets;
  const columns = layout('L1', [first, slot(second, { BLOCK_POSITION: 'RIGHT' })], {
    LAYOUT_LAYOUT: 'TWO-COLUMN',
  });
  const tabs = [layout('L2', [third]), layout('L3', [fourth])];
  return {
    widgets,
    workspaces: [workspace('WS1', [columns]), workspace('WS2', tabs, { WORKSPACE_LAYOUT: 'TAB' })],
    modules: { WSPACE_WS1: 'vq.setLogEnable(false);' },
  };
}

export function workspaceCases(driver: BindingDriver): void {
  // The metadata are built once, while the tests are declared. A test that changed them would
  // affect those after it.
  const metadata = metadataFor(driver);

  it('a workspace opens from the address', async () => {
    const { startAt, frame, atRest, errors } = await openStage(driver, metadata);
    await startAt('WS2');
    await frame('W3').waitFor();
    await atRest();
    // Nothing of the other workspace may be in the document, not even hidden.
    expect(await frame('W1').count()).toBe(0);
    expect(errors).toEqual([]);
  });

  it('a screen reader hears which screen has opened, also on the way back', async () => {
    const { page, startAt, goTo, frame } = await openStage(driver, metadata);
    await startAt('WS1');
    await frame('W1').waitFor();
    // A screen reader announces the title of the page and the element with the focus, so both must
    // name the workspace. The stage gets no texts, and the expected labels are therefore bare
    // keys.
    const heard = () =>
      page.evaluate(() => [document.title, document.activeElement?.textContent?.trim()]);
    await goTo('WS2');
    await expect.poll(heard).toEqual(['LBL_WS2 - Zav', 'LBL_WS2']);
    await page.goBack();
    await expect.poll(heard).toEqual(['LBL_WS1 - Zav', 'LBL_WS1']);
  });

  it('a press counts, also if the app begins to wait for the server before the user lets go', async () => {
    const { page, server, startAt, frame, atRest } = await openStage(driver, metadata);
    await startAt('WS1');
    await atRest();
    await frame('W1').evaluate((element) => {
      const button = document.createElement('button');
      button.textContent = 'Count';
      // One click makes "Counted" of "Count", a lost one leaves "Count", and two would give
      // "Counteded".
      button.addEventListener('click', () => button.append('ed'));
      element.prepend(button);
    });
    const button = frame('W1').getByRole('button', { name: 'Count' });
    await button.hover();
    // The answer is held back before the press, so the app is still waiting when the button is
    // released. If a sign of waiting covered the button by then, the browser would send it no
    // click.
    const release = server.hold({ INPUT_ACTION: 'SLOW' });
    await page.mouse.down();
    await page.evaluate(() => vq.ajax({ params: { INPUT_ACTION: 'SLOW' } }));
    await page.mouse.up();
    expect(await button.textContent()).toBe('Counted');
    release();
  });

  it.each([{ status: 500 }, { json: {} }])(
    'widgets whose metadata are answered with %j load when the connection is back',
    async (reply) => {
      const stage = await openStage(driver, metadata);
      const { server, page, startAt, frame, dialogs, atRest } = stage;
      // The reply has no limit, so all requests for metadata fail until `reconnect` is called.
      const reconnect = server.answer({ INPUT_ACTION: 'INIT_HEADER_ACTION' }, reply);
      await startAt('WS1');
      await page.getByText('This could not be loaded.').first().waitFor();
      await atRest();
      // Two widgets have failed, but the user is told once.
      expect(await dialogs.count()).toBe(1);
      // The server must answer properly before the page hears that it is online, or the new
      // attempt would fail too.
      reconnect();
      await page.evaluate(() =>
        ['offline', 'online'].map((name) => dispatchEvent(new Event(name))),
      );
      await frame('W1').waitFor();
      await frame('W2').waitFor();
      await atRest();
      expect(await page.getByText('This could not be loaded.').count()).toBe(0);
    },
  );

  it('leaving a workspace leaves nothing behind', async () => {
    const stage = await openStage(driver, metadata);
    const { startAt, goTo, frame, atRest } = stage;
    await startAt('WS1');
    await frame('W1').waitFor();
    await expectNoLeftovers(stage, async () => {
      await goTo('WS2');
      await frame('W3').waitFor();
      await atRest();
      // A binding may keep the old widget in the document, as long as it is hidden.
      expect(await frame('W1').isVisible()).toBe(false);
      await goTo('WS1');
      await frame('W1').waitFor();
    });
    expect(stage.errors).toEqual([]);
  });
}
