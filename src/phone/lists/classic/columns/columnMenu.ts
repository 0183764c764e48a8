import { showDialog } from '#core/dialogs/dialog';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { $ } from '#kit/document/jquery';
import type { ListRenderer } from '../listRenderer';
import { isMandatory, showColumn } from './showColumn';

type ArrangedList = Pick<
  ListRenderer,
  | 'ptScope'
  | 'parentCont'
  | 'columns'
  | 'headerArray'
  | 'headerCells'
  | 'noteColumns'
  | 'compactViewValidationOnload'
  | 'updateShowHideColumns'
>;

const shownMark = 'flaticon-checked';
const entries = '[data-action="show-hide-menu"] [data-item-id="showHideCol"]';

const columnOf = (link: Element): string =>
  link.closest<HTMLElement>('[data-colid]')?.dataset.colid ?? '';

/**
 * Returns the header of a column and its values. The check boxes of the rows have the address of
 * the first value, so they are left out.
 */
function columnCells(list: HTMLElement, columnId: string): HTMLElement[] {
  const cells = $(list).find<HTMLElement>('th[data-column-linked], td[data-item-data]');
  return cells
    .not('.vq-rowselection, [data-column="paging-action"]')
    .toArray()
    .filter(
      ({ dataset }) =>
        dataset.columnLinked === columnId || dataset.itemData?.startsWith(`${columnId}|`),
    );
}

function refuseLastColumn(): void {
  showDialog({
    dialogType: 'ERROR',
    title: frameworkText('LBL_WARN'),
    message: VRB.getFWBundleValue('LAST_COLUMN_HIDE_WARN'),
  });
}

/** On a narrow screen, some columns are hidden although the user has not hidden them. */
function markShownColumns(list: ArrangedList): void {
  const shown = new Set(
    list
      .headerCells()
      .filter((cell) => cell.getClientRects().length > 0)
      .map(({ dataset }) => dataset.columnLinked),
  );
  for (const link of $(list.parentCont).find(entries)) {
    link.classList.toggle(shownMark, shown.has(columnOf(link)));
  }
}

/** Shows or hides a column, as the mark of its entry in the menu says. */
export function toggleColumn(list: ArrangedList, columnId: string, link: HTMLElement): void {
  const isShown = link.classList.contains(shownMark);
  if (isShown && isMandatory(list, columnId)) return;
  if (isShown && $(list.parentCont).find(entries).filter(`.${shownMark}`).length < 2) {
    refuseLastColumn();
    return;
  }
  link.classList.toggle(shownMark, !isShown);
  showColumn(list, columnId, columnCells(list.parentCont, columnId), !isShown);
}

/** Lets the user show and hide columns, without a request. */
export function bindColumnMenu(list: ArrangedList): void {
  list.ptScope.listen('click', '[data-icn-action="show-hide-columns"]', () =>
    markShownColumns(list),
  );
  list.ptScope.listen('click', entries, (event) => {
    event.preventDefault();
    const link: HTMLElement = event.currentTarget;
    const position = link.closest<HTMLElement>('[data-column-id]')?.dataset.columnId ?? '';
    list.updateShowHideColumns(columnOf(link), position, link);
    list.compactViewValidationOnload();
  });
}
