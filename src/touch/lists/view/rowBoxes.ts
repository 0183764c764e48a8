import { VWEC } from '#core/registries/widgetEvents';
import type { StoreRecord } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '#kit/document/element';
import { listen } from '#kit/document/listen';
import { isSingle } from '#kit/lists/selection';
import type { ListTable } from './listTable';

const rowBox = '.selTypeTDCoumn input';

const createBox = (className: string, label: string): HTMLInputElement =>
  element('input', { type: 'checkbox', class: className, 'aria-label': label });

/** Lets the user select rows by boxes. The store holds the selection, and the boxes show it. */
export class RowBoxes {
  readonly isSingle: boolean;
  private allRowsBox?: HTMLInputElement;

  private constructor(
    private readonly list: ListTable,
    readonly type: string,
  ) {
    this.isSingle = isSingle(type);
  }

  /** Returns undefined for a list without selection. */
  static for(list: ListTable): RowBoxes | undefined {
    const { FLD_SELECTION_TYPE_LOOKUP, FLD_SELECTION_TYPE } = list.listViewMD;
    // The metadata has this for the first drawing only, but the user may refresh the list.
    const lookupType = FLD_SELECTION_TYPE_LOOKUP || (list.options.isLookup && 'ROW_SINGLE');
    const type = lookupType || FLD_SELECTION_TYPE;
    return type ? new RowBoxes(list, type) : undefined;
  }

  /** Where the user can select only one row, this header stays empty. */
  createAllRowsBox(): Node {
    if (this.isSingle) return document.createTextNode('');
    this.allRowsBox = createBox('select-all', frameworkText('LBL_SELECT_ALL', 'Select all'));
    return this.allRowsBox;
  }

  createBox(record: StoreRecord, index: number): Node {
    const [first] = this.list.columns;
    const box = createBox(`selectionType_${this.type}`, String(record[first?.COL_ID ?? ''] ?? ''));
    box.checked = this.isSelected(index);
    return box;
  }

  listen(): void {
    const { list, allRowsBox } = this;
    listen(list, list.listTable, 'change', rowBox, ({ currentTarget }) => this.take(currentTarget));
    if (allRowsBox) listen(list, allRowsBox, 'change', () => this.tickAll(allRowsBox.checked));
  }

  /** Ticks the box of a row as a tap would, but without an event. */
  select(index: number): void {
    const box = this.list.table.rowAt(index)?.querySelector<HTMLInputElement>(rowBox);
    if (!box || box.checked) return;
    box.checked = true;
    this.store(index, true);
  }

  /** Gives the record of a row to the lookup that shows the list. */
  pick(row: HTMLTableRowElement): void {
    const { list } = this;
    list.raise(VWEC.SELECTION_CHANGE, list.store?.getAt(Number(row.dataset.rowIndex)));
  }

  markAllRowsBox(): void {
    const { allRowsBox, shownBoxes: boxes } = this;
    if (allRowsBox) allRowsBox.checked = boxes.length > 0 && boxes.every(({ checked }) => checked);
  }

  private get boxes(): HTMLInputElement[] {
    return [...this.list.listTable.querySelectorAll<HTMLInputElement>(`tbody ${rowBox}`)];
  }

  /** The quick search hides the other rows, and the box for all rows doesn't select hidden ones. */
  private get shownBoxes(): HTMLInputElement[] {
    return this.boxes.filter((box) => !box.closest('tr')?.hidden);
  }

  private isSelected(index: number): boolean {
    const { store } = this.list;
    const record = store?.getAt(index);
    return Boolean(record && store && String(store.getId(record)) in store.selectedDataMap);
  }

  private take(box: HTMLInputElement): void {
    const row = box.closest('tr');
    if (!row) return;
    if (this.list.options.isLookup) this.pick(row);
    else this.store(Number(row.dataset.rowIndex), box.checked);
  }

  private store(index: number, isTicked: boolean): void {
    const { store, table } = this.list;
    if (this.isSingle) {
      store?.removeEntireSelectedData();
      const own = table.rowAt(index)?.querySelector(rowBox);
      for (const box of this.boxes) if (box !== own) box.checked = false;
    }
    if (isTicked) store?.addSelectedData(index);
    else store?.removeSelectedData(index);
    this.markAllRowsBox();
  }

  private tickAll(isTicked: boolean): void {
    const { list, shownBoxes: boxes } = this;
    for (const box of boxes) if (box.checked !== isTicked) box.click();
    if (boxes.length === 0) return;
    const selected = list.store?.getSelectedData() ?? [];
    list.parentScope?.fm?.selectWidgetRowData(selected, list.formItemId);
  }
}
