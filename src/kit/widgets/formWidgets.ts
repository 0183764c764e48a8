import { datePreferences } from '#core/dates/datePreferences';
import { formatDate, readDate } from '#core/dates/dateText';
import { ajax } from '#core/server/ajax';
import type { Flag } from '#core/values/flags';
import { isDate, isFunction, isString } from '#core/values/kinds';
import { type BaseMetadata, baseMetadataRequest } from '#workspace/widgets/requests';

/** A widget inside a form is built from this. */
export interface FormWidget {
  WIDGET_ID: string;
  CONTAINER_FLAG: Flag;
  WGT_HEADER_IND: 'Y' | 'N';
  /** A widget in a form is never in the dock. */
  CLOSED_IND: 'N';
  WGT_DISPLAY_NM: string;
}

const withoutZeros = (codes: string) => codes.replace('d', 'j').replace('m', 'n');

/** Reads a date as the user writes it; its time of day is the present one. */
function convertStringToDateObject(value: unknown): unknown {
  if (!isString(value) || !value) return value;
  const codes = datePreferences.getDateFormat();
  const day = readDate(value, codes) ?? readDate(value, withoutZeros(codes));
  if (!day) return 'Invalid Date';
  const date = new Date();
  date.setFullYear(day.getFullYear(), day.getMonth(), day.getDate());
  return date;
}

let nextId = 0;

/** Forms use these helpers for the dates that they send and for the widgets inside them. */
export const formUtil = {
  convertStringToDateObject,

  /** Returns the date as the server's date filter takes it, whatever the user's format is. */
  convertDateValueToUserPreferedFmt(value: unknown): unknown {
    const date = convertStringToDateObject(value);
    return isDate(date) ? formatDate(date, 'd/m/Y') : date;
  },

  getMDForFormWidget(
    { WIDGET_ID, failure }: { WIDGET_ID: string; failure?: () => void },
    callback?: (widget: FormWidget, scope: unknown) => void,
    scope?: unknown,
  ): void {
    ajax({
      ...baseMetadataRequest(WIDGET_ID),
      success(answer) {
        const { CONTAINER_FLAG, WIDGET_HEADER_IND, WGT_DISPLAY_NM } = (answer ??
          {}) as BaseMetadata;
        if (!isFunction(callback)) return;
        const widget: FormWidget = {
          WIDGET_ID,
          CONTAINER_FLAG: CONTAINER_FLAG || 'N',
          WGT_HEADER_IND: WIDGET_HEADER_IND === 'N' ? 'N' : 'Y',
          CLOSED_IND: 'N',
          WGT_DISPLAY_NM: WGT_DISPLAY_NM || '',
        };
        callback(widget, scope);
      },
      failure: () => failure?.(),
    });
  },

  id: (): number => nextId++,
};
