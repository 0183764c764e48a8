/*
 * Runs the handler that the imported module registers for the summary widget, and reads the
 * template address that it leaves in the config.
 */
import { expect, it, vi } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { systemPreferences } from '#metadata/preferences/preferences';
import './summaryTemplate';

const services = 'templates/zav/fulfilment/services';

it.each([
  ['M', [{ offering_type: 'services' }], `${services}/zavservicesummary_mobile.vqtpl`],
  ['D', [{ offering_type: 'services' }], `${services}/zavservicesummary.vqtpl`],
  ['M', [{ offering_type: 'goods' }], 'own/summary.vqtpl'],
  ['M', [], 'own/summary.vqtpl'],
])('on the device %s the records %j are drawn by %s', (device, records, path) => {
  vi.spyOn(systemPreferences, 'getDevice').mockReturnValue(device);
  const config = { basePath: 'own/', file: 'summary.vqtpl', resp: { records } };
  VWEH.getHandler('ORDER_SUM_FULL_APP', VWEC.BEFORE_TEMPLATE_LOAD)?.({ config });
  // The handler changes the config in place, so the address stays 'own/summary.vqtpl' if the first
  // record isn't for services or there is none.
  expect(config.basePath + config.file).toBe(path);
});
