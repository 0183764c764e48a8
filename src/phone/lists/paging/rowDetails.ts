import { frameworkText } from '#core/texts/frameworkText';
import { $ } from '#kit/document/jquery';
import { expanderClass, noDetailsClass } from '#kit/lists/pagingColumns';
import { askUser } from '../shared/askUser';
import { rowsOf } from '../shared/rowTaps';
import type { ListRenderDataReady } from './renderState';
import { bodyContext } from './templateContexts';

const expander = '[data-item-id="row-expander"]';
const allExpander = '[data-vq-input="rowexpand-All"]';
const openLook = 'vq-row-collapse flaticon-minus';
const closedLook = 'vq-row-expand flaticon-add';

function markOpen(icon: Element, isOpen: boolean): void {
  $(icon).toggleClass(openLook, isOpen).toggleClass(closedLook, !isOpen);
  icon.setAttribute('aria-expanded', String(isOpen));
}

const isOpen = (icon: Element): boolean => icon.matches('.vq-row-collapse');

const controls = '[data-drilldown], [data-boolcheck]';

/** Returns the link or check box in the row's cell that belongs to the same value. */
function controlInRow(detail: HTMLElement): HTMLElement | null | undefined {
  const row = detail.closest('tr')?.previousElementSibling as HTMLTableRowElement | undefined;
  const columnId = detail.closest<HTMLElement>('[data-detail]')?.dataset.detail;
  const cell = [...(row?.cells ?? [])].find(({ dataset }) => dataset.itemId === columnId);
  return cell?.querySelector<HTMLElement>(controls);
}

/** The user may have ticked a check box since the records were loaded. */
function showTicks(details: Element | null | undefined): void {
  for (const box of details?.querySelectorAll<HTMLInputElement>('[data-boolcheck]') ?? []) {
    box.checked = controlInRow(box)?.matches(':checked') ?? box.checked;
  }
}

/** Shows the columns that the table hides as names and values below the row. */
function openRow(state: ListRenderDataReady, icon: HTMLElement): void {
  const { headerCols, fieldPosInGroup, listData, renderer } = state;
  const { rowindex: rowIndex } = icon.dataset;
  const record = listData.records.find(({ REC_CURR }) => String(REC_CURR) === rowIndex);
  if (!record) return;
  const { LIST_DATA, colLen, colspace } = bodyContext(state, [record]);
  const details = headerCols.map(({ COL_ID, HEADER_VAL, EXPAND_CLASS }, index) => {
    return { COL_ID, HEADER_VAL, EXPAND_CLASS, VALUE: LIST_DATA[0]?.rowData[index]?.VALUE };
  });
  const context = {
    rowIndex,
    colLen,
    colspace,
    details,
    noteClass: noDetailsClass(headerCols.filter((column) => !fieldPosInGroup.includes(column))),
    note: frameworkText('NO_DATA_TO_DISP'),
  };
  renderer.draw('listRowDetails.vqtpl', context, (markup) => {
    const row = icon.closest('tr');
    row?.insertAdjacentHTML('afterend', markup);
    showTicks(row?.nextElementSibling);
    markOpen(icon, true);
  });
}

function closeRow(icon: Element): void {
  $(icon).closest('tr').next('.vq-hidden-row').remove();
  markOpen(icon, false);
}

function toggleAll(state: ListRenderDataReady, allIcon: HTMLElement): void {
  const body = $(state.listBodyCont);
  const refuse = (message: string) => askUser({ message, title: 'LBL_MESSAGE' });
  if (body.children('.load-more').length > 0) refuse('NOT_LOADED_MSG');
  else if (body.children('.group_collapsed').length > 0) refuse('YET_TO_LOAD_MSG');
  else {
    const isOpening = !isOpen(allIcon);
    for (const icon of body.find<HTMLElement>(expander)) {
      if (isOpen(icon) === isOpening) continue;
      if (isOpening) openRow(state, icon);
      else closeRow(icon);
    }
    markOpen(allIcon, isOpening);
  }
}

/**
 * New rows are all closed, so the button in the header opens them. If there are no rows, the cell
 * of the button is hidden.
 */
export function showAllExpander(state: ListRenderDataReady, hasRows: boolean): void {
  const usual = expanderClass(state.headerCols);
  const cell = $(state.listHeaderCont)
    .find('[data-column-id="rowExpand"]')
    .removeClass(`${usual} hidden`)
    .addClass(hasRows ? usual : 'hidden');
  for (const allIcon of cell.find(allExpander)) markOpen(allIcon, false);
}

/** On a wider screen, the table itself shows all columns. */
export function closeNeedlessDetails({ listHeaderCont, listBodyCont }: ListRenderDataReady): void {
  const [allIcon] = $(listHeaderCont).find(allExpander);
  if (!allIcon || allIcon.getClientRects().length > 0) return;
  for (const icon of $(listBodyCont).find(expander).filter('.vq-row-collapse')) closeRow(icon);
  markOpen(allIcon, false);
}

export function bindRowDetails(state: ListRenderDataReady): void {
  state.listview.listen('click', `${rowsOf} ${expander}`, (event) => {
    // This is not a tap on the row itself.
    event.stopImmediatePropagation();
    const icon: HTMLElement = event.currentTarget;
    if (isOpen(icon)) closeRow(icon);
    else openRow(state, icon);
  });
  state.listview.listen('click', allExpander, (event) => {
    toggleAll(state, event.currentTarget);
  });
  state.listview.listen('click', '.vq-hidden-row [data-drilldown]', (event) => {
    event.preventDefault();
    // Only the row itself knows its record.
    event.stopImmediatePropagation();
    controlInRow(event.currentTarget)?.click();
  });
  state.listview.listen('change', '.vq-hidden-row [data-boolcheck]', (event) =>
    controlInRow(event.currentTarget)?.click(),
  );
}
