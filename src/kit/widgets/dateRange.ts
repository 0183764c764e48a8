import type { Listener } from '#core/events/observable';
import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import type { RequestParams } from '#core/server/requestConfig';
import { bundleText } from '#core/texts/bundleText';
import { apply } from '#core/values/copy';
import { isObject } from '#core/values/kinds';
import type { PossibleRange, ViewMetadata } from '#workspace/widgets/viewRecords';

/** The form of the date filter hands over these values. */
export interface ChosenRange {
  FILTER_RADIO1?: string;
  /** The first day, the last day and the index in the list, joined by "|". */
  FILTER_COMBO?: string;
  FILTER_RADIO2?: string;
  FILTER_FROMDATE?: string;
  FILTER_TODATE?: string;
  COLUMN_ID?: string;
}

/** A data request names the days that it wants in these fields. */
const rangeFields = (columnId?: string, from?: string, to?: string): RequestParams => ({
  FILTER_DATE_FIELD: columnId,
  FILTER_DATE_CONSTRAINT: 'range',
  FILTER_DATE_VALUE_TXT: '',
  FILTER_DATE_VALUE_DATE: from,
  FILTER_DATE_VALUE_DATE2: to,
  FILTER_DATE_VALUE_TIME: '',
  FILTER_DATE_VALUE_TIME2: 'Select',
  COLUMN_VALUE: '_DATE',
  IS_DATE_FILTER_FORM: true,
});

export function chosenRangeFields(chosen: ChosenRange): RequestParams {
  const { FILTER_RADIO1, FILTER_COMBO, FILTER_RADIO2, COLUMN_ID } = chosen;
  let range: (string | undefined)[] = [];
  if (FILTER_RADIO1 === 'Y' && FILTER_COMBO) range = FILTER_COMBO.split('|');
  else if (FILTER_RADIO2 === 'Y') range = [chosen.FILTER_FROMDATE, chosen.FILTER_TODATE];
  return rangeFields(COLUMN_ID, range[0], range[1]);
}

/** Returns the last range that is marked as the default, else the last one without a first day. */
function defaultRange(ranges: PossibleRange[]) {
  const isMarked = ({ IS_DEFAULT_FILTER }: PossibleRange) => IS_DEFAULT_FILTER === 'Y';
  const marked = ranges.findLastIndex(isMarked);
  const index = marked < 0 ? ranges.findLastIndex(({ FROM_DATE }) => FROM_DATE === '-1') : marked;
  const { FROM_DATE = '', TO_DATE = '' } = ranges[index] ?? {};
  return {
    from: FROM_DATE,
    to: TO_DATE,
    value: index < 0 ? ' ' : `${FROM_DATE}|${TO_DATE}|${index}`,
  };
}

function columnName({ FLD_COLUMN_LIST, FLD_BUNDLE_KEY }: ViewMetadata, columnId?: string) {
  const column = (FLD_COLUMN_LIST || []).find(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === columnId);
  return column && bundleText(FLD_BUNDLE_KEY, `LBL_${column.FLD_COLUMN_DISPLAY_NAME_KEY}`);
}

export const hasDateFilter = (view: ViewMetadata): boolean =>
  view.FLD_GLOBAL_DATE_FILTER_IND === 'Y';

/** Reads a view's date filter: for its form, and for the requests until the user chooses. */
export function dateFilterOf(view: ViewMetadata) {
  const ranges = view.FLD_POSSIBLE_DATE_FILTERS || [];
  const [limits = {}] = view.FLD_DATE_FILTERS_RANGE || [];
  const COLUMN_ID = ranges[0]?.COLUMN_ID;
  const { from, to, value } = defaultRange(ranges);
  return {
    requestFields: rangeFields(COLUMN_ID, from, to),
    form: {
      DEFAULT_FILTER_VALUE: value,
      COLUMN_DISP_NAME_KEY: columnName(view, COLUMN_ID),
      MIN_DATE: limits.MIN_DATE ?? '',
      MAX_DATE: limits.MAX_DATE ?? '',
      COLUMN_ID,
      MAX_SELECTION_PERIOD_UNIT: limits.MAX_SELECTION_PERIOD_UNIT ?? '',
      MAX_SELECTION_PERIOD_VALUE: limits.MAX_SELECTION_PERIOD_VAL ?? '',
      GLOBAL_MIN_DATE: limits.GLOBAL_MIN_DATE ?? '',
    },
  };
}

/** The handler that business code had registered before each of ours. */
const earlierHandlers = new WeakMap<Listener, Listener | null>();

/**
 * Adds the default range to the requests of a widget while it is in force. Returns a function that
 * stops this.
 */
export function sendDefaultRange(
  widgetId: string,
  fields: RequestParams,
  isInForce: () => boolean,
): () => void {
  const event = VWEC.EXTRA_PARAMS_HDLR;
  const registered = VWEH.getHandler(widgetId, event);
  const isOurs = registered !== null && earlierHandlers.has(registered);
  const businessHandler = (isOurs ? earlierHandlers.get(registered) : registered) ?? null;
  const handler: Listener = function (this: unknown, request: RequestParams = {}, ...more) {
    const changes = businessHandler?.call(this, request, ...more);
    if (isObject(changes)) apply(request, changes);
    return isInForce() ? apply(request, fields) : request;
  };
  earlierHandlers.set(handler, businessHandler);
  VWEH.registerHandler(widgetId, event, handler);
  return () => {
    if (VWEH.getHandler(widgetId, event) !== handler) return;
    VWEH.registerHandler(widgetId, event, businessHandler);
  };
}
