import { LOGGER } from '#core/log/logger';
import { isEmpty } from '#core/values/kinds';
import { frameParts } from '../frame/frameParts';

type Index = number | string;

/** The elements of a widget whose look business code wants to know or to change. */
export interface StyleRequest {
  /** "ROW", "COLUMN", "CELL" or "CALENDAR". */
  selector?: string;
  className?: string;
  /** Between the names of several classes. */
  delimiter?: string;
  rowIndex?: Index[];
  columnId?: string[];
  columnIndex?: Index[];
  cells?: { rowIndex: Index; columnIndex?: Index; columnId?: string }[];
  dates?: string[];
}

/** How a list marks its rows, and which column stands at an index. */
interface ListMarks {
  rowAttribute: string;
  columnAt(index: Index): string;
}

const having = (attribute: string, value: unknown, sign = '='): string =>
  `[${attribute}${sign}${JSON.stringify(String(value))}]`;

export const unsupported = (option: string): string => `Invalid / unsupported option: "${option}"`;

/** An id may begin with another one, so the bar behind it counts. */
export const cellsOfColumn = (columnId: string): string =>
  having('data-item-data', `${columnId}|`, '^=');

export const headerAt = (index: Index): string => `th${having('data-thindex', index)}`;

export const headerOf = (columnId: string): string => `th${having('data-column-linked', columnId)}`;

export const rowExpander = (index: Index): string =>
  `[data-item-id="row-expander"]${having('data-rowindex', index)}`;

const rowAt = (rowAttribute: string, index: Index): string =>
  `${having(rowAttribute, index)}:not([data-item-id="row-expander"])`;

/** The parts of a widget that can be hidden by a name of their own. */
export function partNamed(name: string, value: Index, rowAttribute: string): string | undefined {
  if (name === 'ROW-INDEX') return rowAt(rowAttribute, value);
  if (name === 'HEADER') return frameParts.header;
  if (name === 'FOOTER') return frameParts.footer;
  return name === 'TOOLS' ? `${frameParts.tools}, ${frameParts.toolBar}` : undefined;
}

function refuse(selector: string): string[] {
  LOGGER.error(unsupported(selector));
  return [];
}

function cellTargets({ selector = '', cells = [] }: StyleRequest, marks: ListMarks): string[] {
  const isNamed = cells.every((cell) => !isEmpty(cell.columnIndex) || !isEmpty(cell.columnId));
  if (!isNamed) return refuse(selector);
  return cells.map(({ rowIndex, columnIndex, columnId = '' }) => {
    const column = isEmpty(columnIndex) ? columnId : marks.columnAt(columnIndex);
    return `${rowAt(marks.rowAttribute, rowIndex)} ${cellsOfColumn(column)}`;
  });
}

/** Returns one selector for each row, column, cell or day. */
export function styleTargets(request: StyleRequest, marks: ListMarks): string[] {
  const { selector = '', rowIndex = [], columnId, columnIndex = [], dates = [] } = request;
  switch (selector.toUpperCase()) {
    case '':
      return [];
    case 'ROW':
      return rowIndex.map((index) => rowAt(marks.rowAttribute, index));
    case 'COLUMN': {
      const columns = isEmpty(columnId) ? columnIndex.map(marks.columnAt) : columnId;
      return columns.map(cellsOfColumn);
    }
    case 'CELL':
      return cellTargets(request, marks);
    case 'CALENDAR':
      return dates.map((date) => `td${having('data-day', date)}`);
    default:
      return refuse(selector);
  }
}
