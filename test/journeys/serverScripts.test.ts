/*
 * Runs scripts that come from a server inside the app, and checks how they share names, load and
 * recover. Each test describes a small server through `openScreen`, with its widgets, workspaces
 * and, where needed, the script modules of those workspaces. A workspace's module runs after the
 * modules it depends on, and what it registers draws the widgets. Tests move between workspaces by
 * changing the hash, so the page and its global names live on.
 */
import { expect, it, onTestFinished } from 'vitest';
import { templateTile } from '#server/builders/screenTemplates';
import { widget } from '#server/builders/widgets';
import { layout, workspace } from '#server/builders/workspaces';
import { askedOrder } from '#server/features/orderScreens/askedOrder';
import { orderRecord } from '#server/features/orders/orderRecord';
import { openScreen } from './marketStage';

/** Other scripts use what this one declares. */
const prices = `
  runs = typeof runs === 'undefined' ? 1 : runs + 1;
  function priceOf(good) {
    return good.NAME + ': ' + good.PRICE;
  }
  var PriceStore = Class(vq.core.Store, {
    params: { INPUT_ACTION: 'PRICES', PAGE_CODE_TYPE: 'PRICES' },
    reader: { root: 'response.value.ALL_RECORDS', totalProperty: 'response.value.TOTAL_COUNT' },
    constructor: function (config) {
      PriceStore.$super.call(this, config);
      this.loadRemoteData();
    },
  });`;

/**
 * `priceOf` and `PriceStore` are not declared here; they come from the module PRICES, which must
 * have run before this one.
 */
const priceList = `
  const PriceList = Class(vq.core.Component, {
    initialize: function () {
      const list = document.createElement('ul');
      this.elem.append(list);
      const show = (goods) => {
        for (const good of goods) list.appendChild(document.createElement('li')).append(priceOf(good));
      };
      new PriceStore({ scope: this, listeners: { load: show } });
    },
  });
  VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'PRICES' }, PriceList);`;

/**
 * The second name matches the VIEW_TYPE that the price list registers, and so ties the widget to
 * that component.
 */
const goods = widget('GOODS_APP', 'PRICES');
const notes = widget('NOTES_APP', 'EMPTY');

it('the scripts of a server share what they declare, run once, and can be mended', async () => {
  const { page, server, errors, close } = await openScreen('#WORKSPACE_ID=GOODS_WS', {
    widgets: [goods, notes],
    workspaces: [
      workspace('GOODS_WS', [layout('GOODS', [goods])]),
      workspace('NOTES_WS', [layout('NOTES', [notes])]),
    ],
    modules: { PRICES: prices, WSPACE_GOODS_WS: priceList, WSPACE_NOTES_WS: 'notes = runs;' },
    dependencies: { WSPACE_GOODS_WS: ['PRICES'], WSPACE_NOTES_WS: ['PRICES'] },
    actions: {
      'PRICES / PRICES': () => ({
        response: { value: { ALL_RECORDS: [{ NAME: 'Lamp', PRICE: '5' }], TOTAL_COUNT: 1 } },
      }),
    },
  });
  onTestFinished(close);
  await page.getByRole('listitem').getByText('Lamp: 5').waitFor();
  expect(errors).toEqual([]);

  const goTo = (id: string) =>
    page.evaluate((hash) => {
      // A new hash does not reload the page, so the counter `runs` is kept from one workspace to
      // the next.
      location.hash = hash;
    }, `#WORKSPACE_ID=${id}`);
  // The module fails until `mend()` is called, so the first visit to the notes ends in a message.
  const mend = server.answer({ path: '/fulfilment/module/WSPACE_NOTES_WS.js' }, { status: 500 });
  await goTo('NOTES_WS');
  await page.getByRole('dialog').getByRole('button', { name: 'OK' }).click();
  mend();
  // Going to the other workspace first makes the next step a real change; setting the same hash
  // again would raise no event.
  await goTo('GOODS_WS');
  await page.getByRole('listitem').getByText('Lamp: 5').waitFor();
  await goTo('NOTES_WS');
  // Both workspaces depend on PRICES, yet it ran once. A second run would have made `runs`, and so
  // `notes`, 2.
  await page.waitForFunction('globalThis.notes === 1');
});

it('the marketplace offers its templates and the current order to the screens of a server', async () => {
  // The tile names a template of the marketplace, and its records are built on the server from a
  // fixed order.
  const summary = templateTile('OWN_SUMMARY', 'zavordersummary_mobile', {
    records: (_fields, context) =>
      askedOrder({ orderNo: 'CN-2026-0002' }, context).map((order) => orderRecord(order, context)),
  });
  const { page, errors, close } = await openScreen('#WORKSPACE_ID=OWN_WS', {
    widgets: [summary],
    workspaces: [workspace('OWN_WS', [layout('OWN', [summary])])],
  });
  onTestFinished(close);
  await page.getByText('LED lamp').first().waitFor();
  // No order has been opened on this screen, so the object exists for scripts but gives null as
  // its number.
  expect(await page.evaluate('orderDetails.getOrderNumber()')).toBeNull();
  expect(errors).toEqual([]);
});

it('widgets open without the code of their screen if the server refuses it twice', async () => {
  const { page, server, button, acknowledge, close } = await openScreen('', {
    widgets: [notes],
    workspaces: [
      workspace('GOODS_WS', [layout('GOODS', [notes])]),
      workspace('NOTES_WS', [layout('NOTES', [notes])]),
    ],
    modules: { WSPACE_GOODS_WS: '', WSPACE_NOTES_WS: '' },
  });
  onTestFinished(close);
  // This answer is never taken back, so the retry below is refused as well.
  server.answer({ path: '/fulfilment/module/WSPACE_NOTES_WS.js' }, { status: 403 });
  await page.evaluate("location.hash = '#WORKSPACE_ID=NOTES_WS'");
  await acknowledge('The system could not answer.');
  // The first refusal offers another try; the second must not, and the widget opens without the
  // module.
  await button('Try again').click();
  await acknowledge('The system could not answer.');
  await page.getByText('Nothing here yet').waitFor();
  expect(await button('Try again').count()).toBe(0);
});
