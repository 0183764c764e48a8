import { formatDate } from '#core/dates/dateText';
import { requestDate, requestFormat } from '#core/dates/typedDates';
import { publish } from '#core/registries/publish';
import { isDate } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { formatCell, isNumeric } from '#kit/lists/cells';
import type { DataType } from '#workspace/widgets/viewRecords';
import { shownTick } from './shownTick';

const types: DataType[] = [
  'amount',
  'boolcheck',
  'date',
  'datetime',
  'eqccy',
  'float',
  'int',
  'list',
  'numstr',
  'percentage',
  'rate',
  'string',
  'time',
  'translatedvalue',
];

const typeMap = Object.fromEntries(types.map((type) => [type, type]));

/** Controls and links have types of their own. */
const formatted = types
  .map((type) => `[type="${type}"]:not(input, button, a, [data-is-formatted])`)
  .join();

/** What a filter sends for a day without a time. */
export const noTime = ' Select';

/** Returns the element that directly contains the value, such as a link in the cell. */
function holderOf(cell: Element): Element {
  const { childElementCount, firstElementChild: child } = cell;
  const isOnlyChild =
    childElementCount === 1 && child?.textContent?.trim() === cell.textContent?.trim();
  return child && isOnlyChild ? holderOf(child) : cell;
}

/** Marks and formats the values of columns by their type, and converts them for requests. */
export const dataTypes = {
  getColumnTypeMap: (): Record<string, string> => typeMap,

  /** Formats each cell once: a date that is already formatted would be read as another day. */
  applyFormatting(elements: JQuery): void {
    for (const cell of elements.find<HTMLElement>(formatted)) {
      const type = cell.getAttribute('type') ?? '';
      cell.dataset.isFormatted = 'true';
      cell.classList.toggle('is-number', isNumeric(type));
      const holder = holderOf(cell);
      if (holder.childElementCount > 0) continue;
      // The browser has decoded the character references, and `formatCell` decodes them again.
      const value = htmlEncode(holder.textContent?.trim());
      holder.replaceChildren(
        type === 'boolcheck' ? shownTick(value) : String(formatCell(type, value, {}, {}) ?? ''),
      );
    }
  },

  /** Returns a date that the user has typed in the form that requests have, or an empty text for anything else. */
  convertDateValueToUserPreferedFmt: (value: unknown): string =>
    isDate(value) ? formatDate(value, requestFormat) : requestDate(value),

  convertDateObjectToStandardFmt(value: unknown): string {
    const time = isDate(value) ? formatDate(value, 'H:i') : /\d?\d:\d\d/.exec(String(value))?.[0];
    return !time || time === '00:00' ? noTime : time;
  },
};

publish('vq.lib.view.datatype', dataTypes);
