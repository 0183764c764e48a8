import { preferences } from '#metadata/preferences/preferences';
import type { Amount } from '#metadata/preferences/settingHolder';
import type { Component } from '../../toolkit/base/component';
import type { Store } from '../../toolkit/data/store';
import { barWidth } from '../../toolkit/portal/splitRules';

/** The heights of a widget's parts. The styles have to use the same numbers. */
const heights = { menuBar: 30, dateFilter: 30, toolLine: 27, note: 25 };

const leastRows = 5;

/** Used where an installation has no height for a line. */
const usualLine = 18;

export const getDefaultMenuPanelHeight = (): number => heights.menuBar;

export const getFilterPanelHeight = (isShown: boolean): number =>
  isShown ? heights.dateFilter : 0;

export const getStandardTextNotePanelHeight = (isShown: boolean): number =>
  isShown ? heights.note : 0;

export const getShowAsToolBarHeight = (): number => heights.toolLine;

export const getBBarHeight = (bar?: Component | null): number => bar?.getHeight() ?? 0;

export const getSplitterWidth = (): number => barWidth;

/** The least number of rows for which a widget is made. */
export const getDefaultRowCount = (): number => leastRows;

/** Grouped columns have a second line of headers. */
export const getGridGroupHeaderHeight = (): number => 2 * Number(preferences.getGridHeaderHeight());

export const getTextAreaHeight = (lines: Amount): number =>
  Number(lines) * (Number(preferences.getTextAreaRowHeight()) || usualLine);

/** Says whether a selector has a row with this value. The value is in the first field. */
export const isValidValueInStore = (store: Store, value: unknown): boolean =>
  store.queryBy(({ data }) => Object.values(data)[0] === value).length > 0;
