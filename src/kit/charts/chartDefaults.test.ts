/*
 * Checks the options that charts look up by type, and the order in which a type's own value, the
 * value for all types and the usual one apply. `setDefaults` changes state inside the module, so
 * each test works on a fresh copy of it.
 */
import { beforeEach, expect, it, vi } from 'vitest';
import { preferAmounts, useUsualFormats } from '#test/forms/userFormats';

useUsualFormats();

/**
 * Only the type is taken here. A normal import of the value would keep one copy for all tests.
 */
let options: typeof import('./chartDefaults').chartDefaults;

beforeEach(async () => {
  // Has to come before the import, which would otherwise return the copy that the last test has
  // changed.
  vi.resetModules();
  options = (await import('./chartDefaults')).chartDefaults;
});

it("takes a type's own value unless that is empty, and else the one for all types", () => {
  options.setDefaults(
    { legendPosition: 'right', optimization: 'Y', defaultChartLib: 'OWN' },
    'PIE2D',
  );
  options.setDefaults({ legendPosition: '' }, 'LINE');
  options.setDefaults({ dataemptymessage: 'No Data', formatNumberScale: 1, noDefault: 'x' });

  const types = ['PIE2D', 'LINE', 'COLUMN2D'];
  // `map` calls the accessors unbound and with extra arguments, so they must not need `this` or
  // react to an index. The empty text set for LINE falls through to `bottom`.
  expect(types.map(options.getLegendPosition)).toEqual(['right', 'bottom', 'bottom']);
  expect(types.map(options.enableOptimization)).toEqual(['Y', 'N', 'N']);
  expect(types.map(options.getChartLibFor)).toEqual(['OWN', 'FUSION', 'FUSION']);
  expect([options.getDataEmptyMessage('PIE2D'), options.formatNumber('LINE')]).toEqual([
    'No Data',
    '1',
  ]);
});

it.each([
  [undefined, ['', '', '2,3']],
  ['us', [',', '.', '3,3']],
  ['indian', [',', '.', '2,3']],
  ['spaced', [' ', ',', '3,3']],
] as const)('takes the separators of the amount format %s', (format, expected) => {
  if (format) preferAmounts(format);
  // Set for PIE2D alone: LINE still follows the amount format, while PIE2D keeps its apostrophe
  // under each format.
  options.setDefaults({ thousandSeparator: "'" }, 'PIE2D');
  const { getThousandseparator, getDecimalSeparator, getThousandSeparatorPosition } = options;
  const accessors = [getThousandseparator, getDecimalSeparator, getThousandSeparatorPosition];
  expect(accessors.map((get) => get('LINE'))).toEqual(expected);
  expect(getThousandseparator('PIE2D')).toBe("'");
});

it('returns the intent of a gesture, and any other name as it is', () => {
  options.setIntentForGesture('DRILL_DOWN', 'cellclick', 'MSLINE');
  const intents = (type: string) =>
    ['DRILL_DOWN', 'RIGHT_CLICK', 'beforeload'].map((one) =>
      options.getIntentForGesture(one, type),
    );
  // The intent was set for MSLINE only, so PIE2D keeps `drilldown`, and RIGHT_CLICK is the same
  // for both.
  expect(intents('PIE2D')).toEqual(['drilldown', 'contextclick', 'beforeload']);
  expect(intents('MSLINE')).toEqual(['cellclick', 'contextclick', 'beforeload']);
});
