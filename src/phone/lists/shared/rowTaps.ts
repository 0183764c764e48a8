import { VWEC } from '#core/registries/widgetEvents';
import { vq } from '#core/root';
import { isValidDOMObject } from '#core/values/kinds';
import { clickForUser } from '#kit/document/gestures/pressByKey';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { $ } from '#kit/document/jquery';
import { controlAt } from '#kit/document/markup/controls';
import { isSingle, type RowCopy, selectionKind } from '#kit/lists/selection';
import { type RowTap, raiseTap } from '#kit/lists/tapEvents';
import { countTaps } from '#kit/lists/tapSeries';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import type { WidgetView } from '../../views/widgetView';
import { awaitedTap } from './rowKeys';
import { tappedCell } from './tappedCell';
import { isTicked, rowBox } from './tickedRows';

/** An element, or a jQuery set whose first member is the element. */
type ElementOrSet = Element | ArrayLike<Element>;

const firstOf = (given: ElementOrSet): HTMLElement =>
  (isValidDOMObject(given) ? given : given[0]) as HTMLElement;

export const rowsOf = '[data-grid-records]';
export const allRowsBox = `[data-vq-input="rowselection-col"] ${rowBox}`;
const address = '[data-item-data]';
/** The check box of a row and the icon for its details have an address, too, but are not values. */
const valueOfRow = `${address}:not(.vq-rowselection, .vq-row-expander)`;

export interface ListTap extends RowTap {
  record: RowCopy;
}

/**
 * The base class for taps on rows and cells. A tap first changes the selection and its marks, then
 * raises the events for business code. Each kind of list finds and stores its records in its own
 * way.
 */
export abstract class RowTaps {
  protected abstract get viewConf(): WidgetOwner;
  /** The element around the header and the body of the list. */
  protected abstract get list(): HTMLElement;
  protected abstract get selectionType(): string | undefined;

  /** Reads the address of a cell, and finds its record. */
  protected abstract readTap(cell: HTMLElement): ListTap | undefined;
  protected abstract selectRow(record: RowCopy): void;
  protected abstract deselectRow(record: RowCopy): void;
  protected abstract selectCell(tap: ListTap): void;
  protected abstract deselectCell(tap: ListTap): void;
  /** Stores the user's change in the copy of a record. Returns all changed records. */
  protected abstract changeCell(tap: ListTap): unknown[];
  /** Shows the actions for a record in their own app, if there is one. */
  protected abstract fillContextApp(row: HTMLElement, tap: ListTap): void;

  rowSingleClick(dom: ElementOrSet, parent: ElementOrSet): void {
    const tap = this.readTap(firstOf(parent));
    if (!tap) return;
    const row = firstOf(dom).closest<HTMLElement>(rowsOf);
    if (row) this.changeRow(row, tap.record, !isTicked(row));
    raiseTap(this.viewConf, false, tap);
  }

  cellSingleClick(dom: ElementOrSet, parent: ElementOrSet): void {
    const tap = this.readTap(firstOf(parent));
    if (!tap) return;
    const cell = firstOf(dom);
    if (cell.matches('.vq-cell-active')) {
      cell.classList.remove('vq-cell-active');
      this.deselectCell(tap);
    } else {
      if (isSingle(this.selectionType)) this.find('.vq-cell-active').removeClass('vq-cell-active');
      cell.classList.add('vq-cell-active');
      this.selectCell(tap);
    }
    raiseTap(this.viewConf, false, tap);
  }

  emptySingleClick(dom: ElementOrSet, parent: ElementOrSet): void {
    const tap = this.readEmptyTap(parent);
    if (!tap) return;
    raiseTap(this.viewConf, false, tap);
    const row = firstOf(dom).closest<HTMLElement>(rowsOf);
    if (row) this.fillContextApp(row, tap);
  }

  rowDoubleClick(_: ElementOrSet, parent: ElementOrSet): void {
    this.raiseDoubleTap(this.readTap(firstOf(parent)));
  }

  cellDoubleClick(dom: ElementOrSet, parent: ElementOrSet): void {
    this.rowDoubleClick(dom, parent);
  }

  emptyDoubleClick(_: ElementOrSet, parent: ElementOrSet): void {
    this.raiseDoubleTap(this.readEmptyTap(parent));
  }

  /** Does what a tap on the cell means in this kind of list. */
  tap(cell: HTMLElement, isDouble: boolean): void {
    const kind = selectionKind(this.selectionType);
    if (kind === 'row') this[isDouble ? 'rowDoubleClick' : 'rowSingleClick'](cell, cell);
    else if (kind === 'cell') this[isDouble ? 'cellDoubleClick' : 'cellSingleClick'](cell, cell);
    else this[isDouble ? 'emptyDoubleClick' : 'emptySingleClick'](cell, cell);
  }

  /** The check box of a row selects it without raising an event. So do the keys. */
  tickRow(row: Element, isSelected = !isTicked(row)): void {
    const tap = this.tapOn(row);
    if (tap) this.changeRow(row, tap.record, isSelected);
  }

  /** Returns the details of a tap on the row's first value. */
  tapOn(row: Element): ListTap | undefined {
    const cell = row.querySelector<HTMLElement>(address);
    return cell ? this.readTap(cell) : undefined;
  }

  selectOnly(row: Element): void {
    const tap = this.tapOn(row);
    if (!tap) return;
    this.markOnly(row);
    this.markAllRowsBox();
    this.selectRow(tap.record);
  }

  drillDown(link: Element): void {
    const tap = this.readTap(link.closest(address) as HTMLElement);
    if (tap) this.viewConf.raiseEvent(VWEC.DRILL_DOWN, tap.columnId, tap.value, tap.record);
  }

  editCell(input: HTMLInputElement | HTMLSelectElement): void {
    const tap = this.readTap(input.closest(address) as HTMLElement);
    if (!tap) return;
    const value = 'checked' in input ? String(input.checked) : input.value.trim();
    const { columnId, record } = tap;
    record[columnId] = value;
    const changed = this.changeCell(tap);
    this.viewConf.raiseEvent(VWEC.CELL_DATA_CHANGE, columnId, value, record, changed);
  }

  markRow(row: Element, isSelected: boolean): void {
    row.classList.toggle('vq-row-active', isSelected);
    for (const box of row.querySelectorAll<HTMLInputElement>(rowBox)) box.checked = isSelected;
  }

  /** The check box in the header is ticked while every row is selected. */
  markAllRowsBox(): void {
    const rows = this.find(rowsOf).toArray();
    this.tickAllRowsBox(rows.length > 0 && rows.every(isTicked));
  }

  tickAllRowsBox(isTicked: boolean): void {
    this.find(allRowsBox).prop('checked', isTicked).toggleClass('selectAll-active', isTicked);
  }

  /** Marks only this row, after a change that was not made by a tap. */
  markOnly(row: Element): void {
    for (const one of this.find(rowsOf)) this.markRow(one, one === row);
  }

  protected find(selector: string): JQuery {
    return $(this.list).find(selector);
  }

  private changeRow(row: Element, record: RowCopy, isSelected: boolean): void {
    if (isSelected) {
      if (isSingle(this.selectionType)) this.markOnly(row);
      this.selectRow(record);
    } else this.deselectRow(record);
    this.markRow(row, isSelected);
    this.markAllRowsBox();
  }

  /** If a template fills the cell, the value is its markup. */
  private readEmptyTap(parent: ElementOrSet): ListTap | undefined {
    const cell = firstOf(parent);
    const tap = this.readTap(cell);
    const markup = cell.querySelector('[data-item-id="templateContainer"]')?.innerHTML;
    return tap && markup !== undefined ? { ...tap, value: markup } : tap;
  }

  private raiseDoubleTap(tap?: ListTap): void {
    if (tap) raiseTap(this.viewConf, true, tap);
  }
}

const doubleTapWait = 300;

/** Listens on the whole list, so rows may be added and removed. */
export function bindRowTaps(
  list: Pick<WidgetView, 'listen' | 'whileAlive' | 'viewConf'>,
  taps: RowTaps,
): void {
  const addTap = countTaps<void>(
    doubleTapWait,
    list.whileAlive((cell, isDouble) => {
      // After the rows have been drawn again, the address may belong to another record.
      if (cell.isConnected) taps.tap(cell, isDouble);
    }),
  );
  list.listen(
    'click',
    rowsOf,
    everyTap(({ target, clientY = 0, detail }) => {
      // A tap on a field or a menu inside a cell is not a tap on its row.
      if (controlAt(target, 'input, select, textarea, [data-icn-action], .vq-rowselection')) return;
      const cell = tappedCell(target, clientY);
      if (cell && addTap(cell, undefined, detail)) vq.util.hideContextMenu();
    }),
  );
  list.listen('click', '[data-drilldown="true"]', (event) => {
    event.preventDefault();
    event.stopPropagation();
    taps.drillDown(event.currentTarget);
  });
  list.listen('change', `${rowsOf} [data-boolcheck="true"], ${rowsOf} select`, (event) => {
    event.stopPropagation();
    taps.editCell(event.currentTarget);
  });
  // A finger does not always hit the check box itself, so its whole cell reacts.
  list.listen(
    'click',
    '.vq-rowselection',
    everyTap(({ target, currentTarget }) => {
      if (target === currentTarget) currentTarget.querySelector(rowBox)?.click();
    }),
  );
  list.listen('change', `${rowsOf} .vq-rowselection ${rowBox}`, ({ currentTarget: box }) => {
    taps.tickRow(box.closest(rowsOf), box.checked);
  });
  list.listen('keydown', `${rowsOf}[tabindex]`, (event) => {
    const { key, target, currentTarget: row } = event;
    const cell = row.querySelector(valueOfRow);
    if (key !== 'Enter' || target !== row || !cell) return;
    // If a window closes now, its button gets the focus back. The key would then press that button.
    event.preventDefault();
    taps.tap(cell, awaitedTap(list.viewConf) === 'double');
  });
  // The keyboard can press the icons of the header and the rows, and rows that a template fills.
  list.listen('keydown', '[role="button"][tabindex]', (event) => {
    const { key, currentTarget: button } = event;
    if (key !== 'Enter') return;
    event.preventDefault();
    clickForUser(button);
    if (button.matches('.ws-list-row') && awaitedTap(list.viewConf) === 'double') button.click();
  });
}
