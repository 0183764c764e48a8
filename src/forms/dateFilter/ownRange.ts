import { readDate } from '#core/dates/dateText';
import { VWEC } from '#core/registries/widgetEvents';
import { VRB } from '#core/texts/resourceBundle';
import { systemPreferences } from '#metadata/preferences/preferences';
import { convertDateObjectToStandardFmt } from '#workspace/utilities/dates';
import type { ModelData } from '../model/modelData';
import type { FilterConfig, FilteredWidget } from './filterSettings';
import { dateDiffInDays, exceeds, periodAway, readPeriod, unitTextKey } from './periods';

export const fromField = 'FILTER_FROMDATE';
export const toField = 'FILTER_TODATE';
export const dateFields = [fromField, toField];

export interface RangeRefusal {
  itemIds: string[];
  message: string;
}

/** The empty text means that there is no bound. */
export interface DayBounds {
  earliest: string;
  latest: string;
}

const text = (key: string) => VRB.getFWBundleValue(key);

const dayOf = (value: unknown) => readDate(String(value ?? ''), 'd/m/Y');

const periodOf = (config: FilterConfig) =>
  readPeriod(config.MAX_SELECTION_PERIOD_UNIT, config.MAX_SELECTION_PERIOD_VALUE);

/** Returns the message with which the widget's handler refuses the range, if it does. */
function askWidget(widget: FilteredWidget, fromDate: Date, toDate: Date): string {
  const range = { fromDate, toDate };
  const response = { errorMsg: '' };
  const framework = systemPreferences.getFramework()?.toLowerCase();
  if (framework === 'ext') widget.fireEvent?.(VWEC.VERIFY_DATE, range, response);
  else if (framework === 'jqm') widget.raiseEvent?.(VWEC.VERIFY_DATE, [range, response]);
  else widget.raiseEvent?.(VWEC.VERIFY_DATE, range, response);
  return response.errorMsg;
}

/** Checks the two dates that the user has chosen. */
export function rangeRefusal(values: ModelData, config: FilterConfig): RangeRefusal | undefined {
  const [from, to] = [dayOf(values[fromField]), dayOf(values[toField])];
  if (!from) return { itemIds: [fromField], message: text('DATE_FILTER_FROM_DATE_ERROR') };
  if (!to) return { itemIds: [toField], message: text('DATE_FILTER_TO_DATE_ERROR') };
  if (from > to) return { itemIds: [fromField], message: text('DATE_FILTER_FROM_DATE_GT_TO_DATE') };

  // The handler gets every range, but its result counts only if the view defines no unit.
  const message = askWidget(config.MULTI_VIEW, new Date(from), new Date(to));
  if (!config.MAX_SELECTION_PERIOD_UNIT) {
    return message ? { itemIds: dateFields, message } : undefined;
  }
  const period = periodOf(config);
  if (!period || !exceeds(period, from, to)) return undefined;
  const words = [text('DATE_FILTER_PERIOD_RANGE'), period.length, text(unitTextKey(period))];
  return { itemIds: [toField], message: words.join(' ') };
}

export const outerBounds = (config: FilterConfig): DayBounds => ({
  earliest: config.GLOBAL_MIN_DATE || config.MIN_DATE_RANGE || '',
  latest: config.MAX_DATE_RANGE || '',
});

/**
 * Returns the days that are left for one end of the range after the other has been chosen. With 1
 * this is the last day, and with -1 the first. Without a longest period, the bounds do not change.
 */
export function boundsBeside(
  chosen: unknown,
  direction: 1 | -1,
  config: FilterConfig,
): DayBounds | undefined {
  const period = periodOf(config);
  if (!period) return undefined;
  const near = dayOf(chosen);
  if (!near) return outerBounds(config);
  const reach = periodAway(period, near, direction);
  const limit = dayOf(direction === 1 ? config.MAX_DATE_RANGE : config.GLOBAL_MIN_DATE);
  const far = limit && direction * dateDiffInDays(reach, limit) > 1 ? limit : reach;
  const [earliest, latest] = direction === 1 ? [near, far] : [far, near];
  return {
    earliest: convertDateObjectToStandardFmt(earliest),
    latest: convertDateObjectToStandardFmt(latest),
  };
}
