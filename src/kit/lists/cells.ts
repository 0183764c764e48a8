import { isArray, isBoolean, isEmpty, isObject, isString } from '#core/values/kinds';
import { htmlDecode, htmlEncode } from '#core/values/texts';
import { formatData } from '#device/display/formatData';
import { engine } from '#workspace/templates/engine';

/** These members decide on the look of a column's values. */
export interface CellColumn {
  /** "PREFIX" or "POSTFIX". */
  FLD_APPEND_CURRENCY_MODE?: string;
  /** A field of the record, or a currency. */
  LINKED_SOURCE_CCY?: string;
  /** "Y" makes each value a link. */
  DRILLDOWN_IND?: string;
}

type CellRecord = Record<string, unknown>;

/** Values are texts, which the templates escape. Only what is built here is marked as markup. */
export class CellMarkup extends engine.SafeString {
  constructor(
    markup: string,
    /** The user sees this text. */
    readonly text: string,
  ) {
    super(markup);
  }
}

/** Returns a value for places that show no markup. */
export const plainCell = (value: unknown): string =>
  value instanceof CellMarkup ? value.text : String(value ?? '');

/** Returns a value in the form of its type, without any markup. The server writes character references into texts. */
export function formatCell(
  type: string,
  value: unknown,
  column: CellColumn,
  record: CellRecord,
): unknown {
  if (isObject(value) || isArray(value) || isBoolean(value)) return value;
  const { LINKED_SOURCE_CCY: linked = '', FLD_APPEND_CURRENCY_MODE } = column;
  const currency = Object.hasOwn(record, linked) ? record[linked] : linked;
  return formatData(type, isString(value) ? htmlDecode(value) : value, {
    LINKED_SOURCE_CCY: String(currency ?? ''),
    FLD_APPEND_CURRENCY_MODE,
  });
}

/** The server writes a ticked box in either way. */
export const isTicked = (value: unknown): boolean => String(value) === 'true' || value === 'Y';

/** Returns what a cell shows of a value. */
export function cellValue(
  type: string | undefined,
  value: unknown,
  column: CellColumn = {},
  record: CellRecord = {},
): unknown {
  if (type === 'boolcheck') {
    const mark = isTicked(value) ? ' checked' : '';
    return new CellMarkup(`<input type="checkbox" data-boolcheck="true"${mark}>`, '');
  }
  const shown = formatCell(type ?? '', value, column, record);
  if (column.DRILLDOWN_IND !== 'Y' || isEmpty(shown)) return shown;
  const text = String(shown);
  return new CellMarkup(`<a href="#" data-drilldown="true">${htmlEncode(text)}</a>`, text);
}

/** Less important columns give way on narrow screens. */
export function columnPriority(priority: unknown): string {
  const rank = Number.parseInt(String(priority), 10) || 1;
  if (rank < 2) return '';
  return rank === 2 ? 'hidden-xs' : 'hidden-xs hidden-sm';
}

export const isNumeric = (type = ''): boolean => ['amount', 'float', 'int'].includes(type);

/**
 * A cell's address names its column and their record in one text. A column's id may hold any
 * character.
 */
export const cellAddress = (columnId: string, rowIndex: unknown): string =>
  `${columnId}|${rowIndex}`;

export function readAddress(address = ''): { columnId: string; rowIndex: number } {
  const end = address.lastIndexOf('|');
  return {
    columnId: address.slice(0, Math.max(end, 0)),
    rowIndex: Number.parseInt(address.slice(end + 1), 10),
  };
}
