import { cellsOfColumn, headerAt, headerOf } from '#kit/widgets/wrapper/targets';

/** Names a column by its id or, if that is empty, by its index. */
export interface ColumnChoice {
  columnId?: string;
  index?: number | string;
}

const pagingAction = '[data-column="paging-action"]';
const isGiven = (value: unknown) => value !== undefined && value !== '';

/** Lists remember what users do in the menu of columns, so the change is made with that menu. */
function toggleInMenu(menu: JQuery, { columnId, index }: ColumnChoice, isShown: boolean): void {
  const entry = columnId
    ? `[data-colid="${CSS.escape(columnId)}"]`
    : `[data-column-id="${CSS.escape(String(index))}"]`;
  const toggle = menu.find(entry).find('[data-item-id="showHideCol"]').first();
  if (toggle.hasClass('flaticon-checked') !== isShown) toggle[0]?.click();
}

const isLastColumn = (header: JQuery): boolean =>
  header.siblings('[data-column-linked]').not('.hidden').length === 0;

export function setColumnShown(widget: JQuery, column: ColumnChoice, isShown: boolean): void {
  const { columnId, index } = column;
  if (!isGiven(columnId) && !isGiven(index)) return;
  const menu = widget
    .find('[data-icn-action="show-hide-columns"]')
    .nextAll('[data-action="show-hide-menu"]');
  if (menu.length > 0) {
    toggleInMenu(menu, column, isShown);
    return;
  }
  const header = widget.find(columnId ? headerOf(columnId) : headerAt(index as number)).first();
  const isHidden = header.hasClass('hidden');
  if (header.length === 0 || isHidden !== isShown || (!isShown && isLastColumn(header))) return;
  const cells = widget.find(cellsOfColumn(header.attr('data-column-linked') ?? ''));
  header.add(cells.not(pagingAction)).toggleClass('hidden', !isShown);
}
