import { beforeEach, expect, test } from 'vitest';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import * as heights from './widgetHeights';

beforeEach(() => {
  systemPreferences.setDefaultWidgetMinHeight('100');
  systemPreferences.setDefaultWidgetMaxHeight(500);
});

test.each([
  [100, 100],
  [99, 100],
  ['500', '500'],
  ['501', 500],
  [0, 100],
  ['', -1],
  [undefined, -1],
  ['auto', -1],
])('the height %o becomes %o', (given, height) => {
  expect(heights.getWidgetHeightInPxl(given)).toBe(height);
});

test('without a limit there is no height', () => {
  systemPreferences.setDefaultWidgetMinHeight(null);
  expect(heights.getWidgetHeightInPxl(600)).toBe(-1);
  expect(heights.getConfigHeight({ WIDGET_PXL_HT: 0, NO_OF_ROWS: 1 })).toBe(69);
  expect(heights.getConfigHeight({ WIDGET_PXL_HT: 600, NO_OF_ROWS: 1 })).toBeUndefined();
});

test.each([
  [{ WIDGET_PXL_HT: 300, NO_OF_ROWS: '5' }, 300],
  [{ WIDGET_PXL_HT: '', NO_OF_ROWS: '5' }, 153],
  [{ NO_OF_ROWS: 0 }, undefined],
  [{ WIDGET_PXL_HT: null, NO_OF_ROWS: '' }, undefined],
])('the configuration %j asks for %o', (config, height) => {
  expect(heights.getConfigHeight(config)).toBe(height);
});

test('rows, ten if not told, make a height', () => {
  expect([0, '', undefined, '0', 10].map(heights.getWidgetheight)).toEqual(Array(5).fill(258));
  preferences.setTextAreaRowHeight('15');
  expect(heights.getItemSelectorFieldSetHeight('4')).toBe(140);
});
