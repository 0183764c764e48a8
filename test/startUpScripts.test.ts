/*
 * Fetches the sample server's start-up scripts, runs them in the test's own process, and then
 * reads the holders that they should have filled. The scripts cannot see this module's imports,
 * only globals, so the holders have to be loaded before the scripts run.
 */
import { runInThisContext } from 'node:vm';
import { afterAll, beforeAll, expect, test } from 'vitest';
import { VRB } from '#core/texts/resourceBundle';
import { appContainers } from '#metadata/holders/appContainers';
import { currencies } from '#metadata/holders/currencies';
import { entitlements } from '#metadata/holders/entitlements';
import { menu } from '#metadata/holders/menu';
import { moduleList } from '#metadata/holders/moduleList';
import '#metadata/holders/searchItems';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { type SampleServer, startSampleServer } from '#server/sampleServer';
import { openClient } from '#server/testClient';

let server: SampleServer;

beforeAll(async () => {
  server = await startSampleServer();
});
afterAll(() => server.close());

test("the server's start-up scripts fill the app's holders", async () => {
  const client = openClient(server);
  // Each script has run before the next is requested, so they take effect in this order.
  for (const module of ['PREFERENCES', 'INIT', 'JSRBL']) {
    const answer = await client.get(`/fulfilment/MetadataServlet?module=${module}`);
    runInThisContext(await answer.text());
  }
  expect(systemPreferences.getFramework()).toBe('jqtbs');
  expect(systemPreferences.isHybrid()).toBe('true');
  // Only the form is checked: 36 letters, digits, underscores or hyphens.
  expect(systemPreferences.getCSRFUniqueId()).toMatch(/^[\w-]{36}$/);
  expect(preferences.getLayout()).toBe('ZAV');
  expect(preferences.getIMPL_TEMPLATE_PATH()).toBe('templates');
  expect(preferences.getDateFormatJson().datePositionOne).toBe('dd');
  expect(workspaceMetadata.getAppsByLayoutId('ORDERS_WS', 'ORDERS_SWS')).toHaveLength(1);
  // The address starts with that of the running server, so the expectation is built from it.
  expect(moduleList.getJsMetaData('VQ_CORE')).toBe(`${server.url}/fulfilment/module/VQ_CORE.js`);
  expect(menu.getMenuMetaData()).toEqual([]);
  expect(appContainers.getAllApps()).toEqual([]);
  expect(entitlements.isEntitled('VUSER', 'VUSER', 'VSBLTY')).toBe(true);
  // The decimal places arrive as strings, with two for INR and three for KWD.
  expect(currencies.getCurrDecimalPlaceList()).toEqual({ INR: '2', KWD: '3' });
  expect(currencies.getDefaultCurrency()).toBe('INR');
  expect(VRB.getBundleValue('fulfilment', 'ORDERS_WS')).toBe('Orders');
});
