/*
 * Opens a workspace with many kinds of widgets on the touch screens and uses them as a user or
 * business code would. The journeys share openWidgets, which returns only when each listed widget
 * has drawn its content, so they can call widgets or tap tools at once. They watch the document
 * and the recorded requests to tell a new drawing from a new load.
 */
import { afterEach, expect, it } from 'vitest';
import type { Listener } from '#core/events/observable';
import { type App, openApp } from '../app';
import { tapPause } from '../tapPause';

let app: App;
afterEach(() => app.close());

/** For each widget, a selector that shows that it has drawn its records. */
const contents = {
  TEMPLATE_EXAMPLE_APP: '.vq-card',
  TAB_EXAMPLE_APP: 'p',
  IFRAME_EXAMPLE_APP: 'iframe[src]',
  TREE_EXAMPLE_APP: '.vq-treeview_leaf',
  ORG_EXAMPLE_APP: '.node',
  MAP_EXAMPLE_APP: '.vq-map-pin',
  APP_EXAMPLE_APP: '.x-app-icon',
};

/** Opens the widgets, and waits for each of them, since they load in any order. */
async function openWidgets(userName = 'touch1') {
  app = await openApp({}, { hasTouch: true });
  await app.startAtHome({}, '#WORKSPACE_ID=WIDGETS_WS', userName);
  for (const [id, content] of Object.entries(contents)) {
    await app.page.locator(`#${id} ${content}`).first().waitFor({ state: 'attached' });
  }
  return app.page;
}

it('the widgets of the phone show on touch screens, too', async () => {
  const page = await openWidgets();
  await app.atRest();
  expect(await page.locator('.loading-sign').count()).toBe(0);
  expect(app.errors).toEqual([]);
});

it('business code goes through pages in a frame, and marks places on a map', async () => {
  const page = await openWidgets();
  // The handle keeps the array in the page, where the observer goes on filling it; each jsonValue
  // call copies its state at that moment.
  const shown = await page.evaluateHandle(() => {
    const addresses: (string | null)[] = [];
    const holder = document.querySelector('#iFrame_Container') as Element;
    // Watches the children of the holder only, so an entry is added when a frame is put in or
    // taken out, not when an address changes within the same frame.
    new MutationObserver(() =>
      addresses.push(holder.querySelector('iframe')?.getAttribute('src') ?? null),
    ).observe(holder, { childList: true });
    return addresses;
  });
  const [a, b, c] = ['a', 'b', 'c'].map((name) => `/market/Terms of delivery?${name}`);
  // Calls an operation of a widget by its name. Since the call runs in the page, the values must
  // survive being serialised.
  const operate = (widgetId: string, operation: string, ...given: unknown[]) =>
    page.evaluate(
      ([id, name, values]) => {
        const widget = vq.widgets.getWidget(id) as unknown as Record<string, Listener>;
        widget[name]?.(...(values as never[]));
      },
      [widgetId, operation, given] as const,
    );
  await operate('IFRAME_EXAMPLE_APP', 'callMulti', [a, b], 1000);
  await expect.poll(() => shown.jsonValue()).toContain(a);
  await operate('IFRAME_EXAMPLE_APP', 'callMulti', [c], 1000);
  // Taken after the second call, so that entries from the first round, a and b, are not counted.
  const { length } = await shown.jsonValue();
  const later = async () => (await shown.jsonValue()).slice(length, length + 2);
  await expect.poll(later).toHaveLength(2);
  // Both entries after that point must be c. Had the first round gone on beside the new one, a or
  // b would turn up among them.
  expect(await later()).toEqual([c, c]);

  await operate('MAP_EXAMPLE_APP', 'setMarkers', [{ lat: 15.5, lng: 73.8, title: 'Goa' }]);
  const pins = page.locator('#MAP_EXAMPLE_APP .vq-map-pin');
  const titles = () => pins.evaluateAll((all) => all.map((one) => one.getAttribute('title')));
  await expect.poll(titles).toEqual(['Goa']);
});

it('widgets fold, open and load again through the tools in their headers', async () => {
  const page = await openWidgets('touch2');
  const offers = page.locator('#TEMPLATE_EXAMPLE_APP');
  const card = offers.locator('.vq-card').first();
  await offers.locator('.mobi-collapse').tap();
  await card.waitFor({ state: 'hidden' });
  await page.waitForTimeout(tapPause);
  await offers.locator('.mobi-expand').tap();
  await card.waitFor();
  await offers.locator('.mobi-refresh').tap();
  // The page takes no tap while it waits for the server.
  await app.atRest();

  await page.evaluate(() => {
    let number = 0;
    // The handler counts its calls, so "Note 2" can only come from a second refresh and not from
    // content left standing.
    VGH.registerHandler('EMPTY_EXAMPLE', () => {
      number += 1;
      return `Note ${number}`;
    });
  });
  const notes = page.locator('#EMPTY_EXAMPLE_APP');
  for (const note of ['Note 1', 'Note 2']) {
    await notes.locator('.mobi-refresh').tap();
    await expect.poll(() => notes.locator('.widget-content').textContent()).toBe(note);
    await page.waitForTimeout(tapPause);
  }

  await app.atRest();
  // Three refreshes were tapped, but only that of the template widget asked the server for data;
  // the notes came from the handler in the page.
  const reloads = app.server.requests.filter(({ fields }) => fields.REFRESH_DATA === 'Y');
  expect(reloads.map(({ fields }) => fields.WIDGET_ID)).toEqual(['TEMPLATE_EXAMPLE_APP']);
  expect(await card.isVisible()).toBe(true);
});
