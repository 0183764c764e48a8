import { readDate } from '#core/dates/dateText';
import { convertDateValueToUserPreferedFmt } from '#workspace/utilities/dates';

const forms = ['Y-m-d', 'd/m/Y', 'j/n/Y'];

/** Writes a date in the user's format, without its time. A text that is no date stays as it is. */
export function convertDateToPreferredFrmt(given: unknown): string {
  const text = String(given ?? '');
  const day = text.replace(/T?\d\d:\d\d:\d\d(\.\d+)?/, '').trim();
  const date = forms.map((form) => readDate(day, form)).find(Boolean);
  if (!date) return text;
  const standard = [date.getDate(), date.getMonth() + 1, date.getFullYear()].join('/');
  return String(convertDateValueToUserPreferedFmt(standard));
}
