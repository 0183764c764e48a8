import { plainText } from '#core/dialogs/plainText';
import type { StoreRecord } from '#core/store/storeRecord';
import { element } from '#kit/document/element';
import { formatCell, isNumeric } from '#kit/lists/cells';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import { shownTick } from '../../widgets/dataTypes/shownTick';
import type { TableColumn } from './tableColumns';

type MenuEntries = ReturnType<WidgetMetadata['getContextMenu']>;

/** Returns a value in the form of its column, as an element or a text. */
export function cellContent(column: TableColumn, record: StoreRecord): Node | string {
  const { id, type, title, source } = column;
  if (type !== 'boolcheck') return String(formatCell(type ?? '', record[id], source, record) ?? '');
  return shownTick(record[id], title);
}

/** Browsers would break an order's number at each hyphen. A long word, such as an address, may still break. */
const isShortWord = (content: Node | string): boolean =>
  typeof content === 'string' && /^\S{1,20}$/.test(content);

function cellClass({ type }: TableColumn, content: Node | string): string | undefined {
  if (isNumeric(type)) return 'is-number';
  return isShortWord(content) ? 'is-word' : undefined;
}

/** Makes the cell of a value. The position is that of the record in the store. */
export function valueCell(
  column: TableColumn,
  record: StoreRecord,
  position: number,
): HTMLTableCellElement {
  const content = cellContent(column, record);
  const mark = { record_curr: position, column_id: column.id };
  const className = cellClass(column, content);
  if (!column.hasLinks || !content) return element('td', { ...mark, class: className }, content);
  // Only the link is marked with the column, so that a new value replaces its text and not the link.
  return element(
    'td',
    { record_curr: position, class: className },
    element('a', { ...mark, class: 'drilldown', 'data-action': 'true', href: '#' }, content),
  );
}

/**
 * Makes the cell with the menu of a record. Each entry is a button of its own. Screen readers also read out the label,
 * which says of which record it is.
 */
export const menuCell = (
  entries: MenuEntries,
  position: number,
  label: string,
): HTMLTableCellElement =>
  element(
    'td',
    { class: 'wux-type-menu', 'wux-type': 'menu', width: entries.length > 1 ? '30%' : '25%' },
    ...entries.map(({ MENU_ID, TITLE }) => {
      const title = plainText(TITLE);
      const attributes = {
        class: 'button blue btn-default',
        href: '#',
        'menu-id': MENU_ID,
        record_curr: position,
        'aria-label': [title, label].filter(Boolean).join(', '),
      };
      return element('a', attributes, title);
    }),
  );

interface BoxSettings {
  label: string;
  /** Undefined for a box that stands for several records. */
  position?: number;
  /** The server has sent the record as selected. */
  isSelected?: boolean;
}

/** Makes the cell with the box that selects a row. */
export const boxCell = ({ label, position, isSelected }: BoxSettings): HTMLTableCellElement =>
  element(
    'td',
    { class: 'wux-type-checkbox' },
    element('input', {
      type: 'checkbox',
      'data-chk-single': 'true',
      column_id: 'chk',
      record_curr: position,
      'data-checked': isSelected ? 'true' : undefined,
      checked: isSelected,
      'aria-label': label,
    }),
  );

/** Makes the row that shows a message when there are no records. The browser ends its cell with the last column. */
export const messageRow = (message: Node): HTMLTableRowElement =>
  element('tr', { class: 'NO_DATA_MSG' }, element('td', { colspan: 1000 }, message));

/** Returns false for a click on a link or a control inside the cell. */
export const isOnCell = (event: JQuery.TriggeredEvent): boolean =>
  event.target.closest('a, button, input, label, select, textarea, td') === event.currentTarget;
