import { isArray, isBoolean, isEmpty, isObject } from '#core/values/kinds';
import { decodeIfText, htmlEncode } from '#core/values/texts';
import { formatData } from '#device/display/formatData';
import { engine } from '#workspace/templates/engine';

/** These members determine the look of a column's values. */
export interface CellColumn {
  /** "PREFIX" or "POSTFIX". */
  FLD_APPEND_CURRENCY_MODE?: string;
  /** A field of the record, or a currency. */
  LINKED_SOURCE_CCY?: string;
  /** "Y" makes each value a link. */
  DRILLDOWN_IND?: string;
}

type CellRecord = Record<string, unknown>;

/**
 * Values are plain text, which the templates escape. Only markup that is built here is marked as
 * such.
 */
export class CellMarkup extends engine.SafeString {
  constructor(
    markup: string,
    /** The user sees this text. */
    readonly text: string,
  ) {
    super(markup);
  }
}

/** Returns a value for elements that show no markup. */
export const plainCell = (value: unknown): string =>
  value instanceof CellMarkup ? value.text : String(value ?? '');

/**
 * Formats a value by its type, without any markup. The server writes character references into
 * texts.
 */
export function formatCell(
  type: string,
  value: unknown,
  column: CellColumn,
  record: CellRecord,
): unknown {
  if (isObject(value) || isArray(value) || isBoolean(value)) return value;
  const { LINKED_SOURCE_CCY: linked = '', FLD_APPEND_CURRENCY_MODE } = column;
  const currency = Object.hasOwn(record, linked) ? record[linked] : linked;
  return formatData(type, decodeIfText(value), {
    LINKED_SOURCE_CCY: String(currency ?? ''),
    FLD_APPEND_CURRENCY_MODE,
  });
}

/** The server has two ways to write a ticked box. */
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

/** Returns the classes that hide less important columns on narrow screens. */
export function columnPriority(priority: unknown): string {
  const rank = Number.parseInt(String(priority), 10) || 1;
  if (rank < 2) return '';
  return rank === 2 ? 'hidden-xs' : 'hidden-xs hidden-sm';
}

export const isNumeric = (type = ''): boolean => ['amount', 'float', 'int'].includes(type);

/**
 * Returns a cell's address, which names its column and its record in one text. A column's id may
 * contain any character.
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
