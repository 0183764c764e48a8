import { vq } from '#core/root';
import type { StoreRecord } from '#core/store/storeRecord';
import { isArray, isEmpty } from '#core/values/kinds';
import { controlAt } from '#kit/document/markup/controls';
import { readAddress } from '#kit/lists/cells';
import {
  isSingle,
  type RowCopy,
  selectionKind,
  withCell,
  withoutCell,
  withoutRow,
  withRow,
} from '#kit/lists/selection';
import { fillContextApp } from '../shared/contextApp';
import { type ListTap, RowTaps, rowsOf } from '../shared/rowTaps';
import type { ListView } from './listView';

declare global {
  interface VqLib {
    listEventHandlers: typeof ListEventHandlers;
  }
}

/** Finds the records of the rows in a table list, and reacts to taps on them. */
export class ListEventHandlers extends RowTaps {
  private records: StoreRecord[] = [];

  constructor(private readonly view: ListView) {
    super();
  }

  /** The store calls this whenever records have changed. */
  updateData(records: unknown): void {
    if (!isArray(records)) return;
    this.records = records as StoreRecord[];
    this.renewCopies();
  }

  /** Sorting and live changes move records, so their number is not their index. */
  recordAt(rowIndex: number | string): StoreRecord | undefined {
    return this.records.find(({ REC_CURR }) => REC_CURR === Number(rowIndex));
  }

  getRow(rowIndex: number | string): RowCopy | undefined {
    const record = this.recordAt(rowIndex);
    return record && { ...record, rowIndex: Number(rowIndex) };
  }

  recordAround(element: Element): RowCopy | undefined {
    const row = controlAt(element, rowsOf);
    return row ? this.getRow(row.dataset.gridRowindex ?? '') : undefined;
  }

  /** Marks the selected rows after they have been drawn again. */
  markRows(selection: unknown): void {
    if (isEmpty(selection)) return;
    const selected = isArray(selection) ? selection : [selection];
    const numbers = new Set(selected.map((row) => String((row as RowCopy | undefined)?.rowIndex)));
    for (const row of this.find(rowsOf)) {
      if (numbers.has(row.dataset.gridRowindex ?? '')) this.markRow(row, true);
    }
    this.markAllRowsBox();
  }

  selectAll(isSelected: boolean): void {
    const rows = this.find(rowsOf).toArray();
    for (const row of rows) this.markRow(row, isSelected);
    this.markAllRowsBox();
    this.view.selectedData = isSelected
      ? rows.flatMap(({ dataset }) => this.getRow(dataset.gridRowindex ?? '') ?? [])
      : [];
  }

  /**
   * Selected and changed rows are copies, so they are renewed here. Business code must not act on a
   * record that no longer exists.
   */
  private renewCopies(): void {
    const { view, selectionType } = this;
    const latest = (row: RowCopy) => {
      const held = this.getRow(row.rowIndex);
      return held?.REC_ID === row.REC_ID ? held : undefined;
    };
    view.modifiedData = view.modifiedData.filter(latest);
    if (selectionKind(selectionType) === 'cell' || isEmpty(view.selectedData)) return;
    const selection = view.selectedData as RowCopy | RowCopy[];
    view.selectedData = isArray(selection)
      ? selection.flatMap((row) => latest(row as RowCopy) ?? [])
      : (latest(selection) ?? {});
    this.markAllRowsBox();
  }

  protected get viewConf() {
    return this.view.viewConf;
  }

  protected get list(): HTMLElement {
    return this.view.elem;
  }

  protected get selectionType(): string | undefined {
    return this.view.settings.selectionType;
  }

  protected readTap(cell: HTMLElement): ListTap | undefined {
    const { columnId, rowIndex } = readAddress(cell.dataset.itemData);
    const record = this.getRow(rowIndex);
    return record && { columnId, value: record[columnId], rowIndex, record };
  }

  protected selectRow(record: RowCopy): void {
    this.view.selectedData = withRow(this.view.selectedData, record, this.selectionType);
  }

  protected deselectRow(record: RowCopy): void {
    const { view, selectionType } = this;
    view.selectedData = isSingle(selectionType) ? {} : withoutRow(view.selectedData, record);
  }

  protected selectCell({ columnId, value }: ListTap): void {
    const { view, selectionType } = this;
    view.selectedData = withCell(view.selectedData, columnId, value, selectionType);
  }

  protected deselectCell({ columnId, value }: ListTap): void {
    const { view, selectionType } = this;
    view.selectedData = isSingle(selectionType)
      ? {}
      : withoutCell(view.selectedData, columnId, value);
  }

  protected changeCell({ columnId, rowIndex, record }: ListTap): unknown[] {
    const held = this.recordAt(rowIndex);
    if (held) held[columnId] = record[columnId];
    this.view.modifiedData.push(record);
    return this.view.modifiedData;
  }

  protected fillContextApp(row: HTMLElement, { record }: ListTap): void {
    // A handler of the tap may have closed the window that holds the list.
    if (this.view.hasEnded) return;
    const { context } = this.view.renderer;
    if (fillContextApp(context, row, record)) this.markOnly(row);
  }
}

vq.lib.listEventHandlers = ListEventHandlers;
