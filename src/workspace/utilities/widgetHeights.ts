import { isEmpty } from '#core/values/kinds';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import type { Amount } from '#metadata/preferences/settingHolder';

type GivenAmount = Amount | null | undefined;

const defaultRows = 10;
const panelHeader = 26;
const listFrame = 60;

const wholeNumber = (value: GivenAmount): number => Number.parseInt(String(value), 10);

/**
 * Limits a height to the range of the installation. Returns -1 if the height or a limit is missing.
 */
export function getWidgetHeightInPxl(height: GivenAmount): Amount {
  const minimum = wholeNumber(systemPreferences.getDefaultWidgetMinHeight());
  const maximum = wholeNumber(systemPreferences.getDefaultWidgetMaxHeight());
  if (isEmpty(height) || Number.isNaN(minimum + maximum + Number(height))) return -1;
  if (Number(height) < minimum) return minimum;
  return Number(height) > maximum ? maximum : height;
}

export const getWidgetheight = (rows?: GivenAmount): number =>
  (Number(rows) || defaultRows) * Number(preferences.getGridCellHeight()) +
  Number(preferences.getGridHeaderHeight()) +
  panelHeader;

export { getWidgetheight as getWidgetHeight_RowBased };

interface WidgetConfiguration {
  WIDGET_PXL_HT?: Amount | null;
  NO_OF_ROWS?: Amount | null;
}

/** Returns undefined if the layout determines the height. */
export function getConfigHeight(config: WidgetConfiguration): Amount | undefined {
  const { WIDGET_PXL_HT, NO_OF_ROWS } = config;
  const height = getWidgetHeightInPxl(WIDGET_PXL_HT);
  if (height !== -1) return height;
  const isGiven = !isEmpty(WIDGET_PXL_HT) && Number(WIDGET_PXL_HT) !== 0;
  if (isGiven || isEmpty(NO_OF_ROWS) || NO_OF_ROWS === 0) return undefined;
  return getWidgetheight(NO_OF_ROWS);
}

export const getItemSelectorFieldSetHeight = (rows: Amount): number =>
  Number(rows) * Number(preferences.getTextAreaRowHeight()) +
  Number(preferences.getTitleHeight()) +
  listFrame;
