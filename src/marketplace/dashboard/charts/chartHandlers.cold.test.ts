/*
 * Checks that loading the chart handlers leaves an earlier handler in place. The import is dynamic
 * because a static one would run before the registration.
 */
import { expect, it } from 'vitest';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';

const incidentChart = 'INCIDENT_STATUS_COUNT_CHART_APP';
const earlierHandler = () => {};
VWEH.registerHandler(incidentChart, VWEC.AFTER_DATA_LOAD, earlierHandler);
await import('./chartHandlers');

it("keeps the incident dashboard's own handler", () => {
  expect(VWEH.getHandler(incidentChart, VWEC.AFTER_DATA_LOAD)).toBe(earlierHandler);
});
