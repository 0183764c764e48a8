import { vq } from '#core/root';
import type { StoreRecord } from '#core/store/storeRecord';
import { $ } from '#kit/document/jquery';
import { listen } from '#kit/document/listen';
import { controlAt } from '#kit/document/markup/controls';
import type { TemplateWidget } from './templateWidget';

const recordRow = '[data-item-id="vq-tpl-record"]';
const details = '[data-sibilings="true"]';
/** A tap on one of these doesn't open the row. */
const controls = '[data-input="true"], [data-item-id="vq-tpl-pagination"]';

const folded = 'custom-expandCollpase';
const unfolded = 'custom-expandCollpase-reverse';

/** The icon of a row shows whether its details are open. */
function setIcon(rows: JQuery, isOpen: boolean): void {
  const icons = rows.find('.custom-tmp-icons span');
  icons.toggleClass(folded, !isOpen).toggleClass(unfolded, isOpen);
}

function markOpen(row: JQuery, isOpen: boolean): void {
  row.toggleClass('selectColor', isOpen);
  setIcon(row, isOpen);
}

function markRow(row: JQuery): void {
  row.siblings().removeClass('selectRowColor');
  row.parents(`tr, ${recordRow}`).add(row).addClass('selectRowColor');
}

/** Only one row of a table can be open. */
function closeOthers(row: JQuery): void {
  const others = row
    .parents('table')
    .find(details)
    .filter((_, detail) => detail.closest('tr') !== row[0]);
  others.hide().parents('tr').removeClass('selectColor');
  setIcon(row.siblings(recordRow), false);
}

/** A tap on a row opens its details and the menu of its record. The next tap closes them. */
export function listenToRows(view: TemplateWidget): void {
  listen(view, view.parentElem, 'click', recordRow, (event) => {
    const { currentTarget, target } = event;
    if (controlAt(target, controls) || controlAt(target, recordRow) !== currentTarget) return;
    const row = $(currentTarget as HTMLElement);
    const own = row.find(details);
    const isOpen = own.is(':visible');
    markRow(row);
    closeOthers(row);
    markOpen(row, own.length > 0 && !isOpen);
    if (isOpen) own.slideUp('fast');
    else {
      own.slideDown('fast');
      const record = view.store?.getAt(Number(currentTarget.dataset.rowIndex));
      const { id, widgetID: widgetId } = view;
      if (record) vq.contextMenuRenderer?.getContextMenu(id, record, event, { widgetId });
    }
  });
}

/** Returns a function that marks and opens the user's row again after the rows have been drawn anew. */
export function keepChosenRow(
  host: Element,
  records: StoreRecord[],
): (drawn: StoreRecord[]) => void {
  const chosen = host.querySelector<HTMLElement>(`${recordRow}.selectRowColor`);
  const record = records[Number(chosen?.dataset.rowIndex)];
  return (drawn) => {
    if (!chosen || !record) return;
    const rows = $(host).find<HTMLElement>(recordRow);
    const row = rows.filter((_, { dataset }) => drawn[Number(dataset.rowIndex)] === record);
    markRow(row);
    if (!chosen.classList.contains('selectColor')) return;
    row.find(details).show();
    markOpen(row, true);
  };
}
