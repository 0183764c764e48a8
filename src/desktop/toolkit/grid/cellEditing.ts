import { isPlainAmount } from '#core/numbers/amountFormatter';
import { isDate, isEmpty, isNumber } from '#core/values/kinds';
import { dayOf, storedDate } from '#forms/values/dates/typedDate';
import { create } from '../base/component';
import type { Row } from '../data/row';
import { DateField } from '../dates/dateField';
import type { Field } from '../fields/field';
import type { CellPosition } from './cellPositions';
import type { Column } from './column';
import type { Grid } from './gridTypes';
import './cellEditing.css';

/** Keeps the presses and keys of an open editor from the rows. */
export const editorClass = 'vq-cell-editor';

interface OpenEditor {
  field: Field;
  /** The element around the field, which stands in the cell. */
  box: HTMLElement;
  cell: HTMLElement;
  record: Row;
  column: Column;
  /** The value of the field before the user has changed it. */
  value: unknown;
}

/** Returns the value of a record for a field. One for dates would read the server's text in the user's format. */
const givenTo = (field: Field, stored: unknown): unknown =>
  (field instanceof DateField && dayOf(stored)) || stored;

/** Returns the value of a field as the record has it: a number stays a number, and a date that came as a text one. */
function valueFor(field: Field, earlier: unknown): unknown {
  const value = field.getValue();
  if (isDate(value) && !isDate(earlier)) {
    const isOfServer = isEmpty(earlier) || dayOf(earlier) !== undefined;
    return isOfServer ? storedDate(value) : field.getText();
  }
  return isNumber(earlier) && isPlainAmount(String(value)) ? Number(value) : value;
}

/**
 * Opens the `editor` of a column over a cell, on a double click or the key F2. The record gets the new value when the
 * user leaves the field. If the rows are drawn again before that, the editor closes without a change.
 */
export class CellEditing {
  /** The columns keep their fields until the grid ends. */
  private readonly fields = new Map<Column, Field>();
  private open?: OpenEditor;

  constructor(private readonly grid: Grid) {
    const view = grid.getView();
    grid.on('celldblclick', (_grid, row: number, column: number) => void this.start(row, column));
    grid.on('keydown', (event: KeyboardEvent) => this.useRowKey(event));
    grid.listen(view, 'beforerefresh', () => void this.stop(true));
    grid.listen(view, 'rowupdated', (_view, row: number, record: Row) => {
      const { open } = this;
      // In a long list, the line of the cell shows another record when the user has scrolled on.
      const isTaken = open && open.record !== record && view.rowOf(open.cell) === row;
      if (isTaken && !this.stop()) this.stop(true);
    });
  }

  /** The cell that is being edited. */
  get position(): CellPosition | undefined {
    const { open, grid } = this;
    if (!open) return undefined;
    return {
      row: grid.getStore().indexOf(open.record),
      column: grid.getColumnModel().columns.indexOf(open.column),
    };
  }

  /** Opens the editor of a cell, and says whether it is open. A wrong value in another editor must be mended first. */
  start(row: number, position: number): boolean {
    const { grid } = this;
    if (!this.stop()) {
      this.open?.field.focus();
      return false;
    }
    const record = grid.getStore().getAt(row);
    const column = grid.getColumnModel().columnAt(position);
    if (!record || !column?.isEditable) return false;
    if (!grid.fireEvent('beforecelledit', grid, row, position)) return false;
    const view = grid.getView();
    view.ensureVisible(row, position);
    const cell = view.getCell(row, position);
    const field = this.fieldOf(column);
    const box = field?.element.parentElement;
    // The row may stand in a closed group.
    if (!cell?.isConnected || !field || !box) return false;
    cell.dataset.editing = '';
    cell.append(box);
    field.resetValue = givenTo(field, record.get(column.dataIndex as string));
    field.reset();
    this.open = { field, box, cell, record, column, value: field.getValue() };
    field.focus();
    return true;
  }

  /** Closes the editor and stores its value, unless that is cancelled. Returns false if a wrong value keeps it open. */
  stop(isCancelled = false): boolean {
    const { open, grid, position } = this;
    if (!open || !position) return true;
    const { field, box, cell, record, column } = open;
    const isStored = !isCancelled && position.row >= 0;
    if (isStored && !field.validate()) return false;
    this.open = undefined;
    // When a field loses the focus, it reads what the user has typed.
    if (field.hasFocus) this.focusLine(cell, position.row);
    box.remove();
    delete cell.dataset.editing;
    if (!isStored || String(field.getValue()) === String(open.value)) return true;
    const name = column.dataIndex as string;
    const earlier = record.get(name);
    record.set(name, valueFor(field, earlier));
    grid.fireEvent('celledit', grid, position.row, position.column, record.get(name), earlier);
    return true;
  }

  /** If the row has left the line of the cell, since the user has scrolled on, the list must not scroll back. */
  private focusLine(cell: HTMLElement, row: number): void {
    const view = this.grid.getView();
    if (view.rowOf(cell) === row) view.focusRow(row);
    else cell.parentElement?.focus({ preventScroll: true });
  }

  destroy(): void {
    this.stop(true);
    for (const field of this.fields.values()) field.destroy();
  }

  private fieldOf(column: Column): Field | undefined {
    const known = this.fields.get(column);
    if (known) return known;
    const field = create(column.editor as object, 'textfield') as Field | undefined;
    if (!field) return undefined;
    this.fields.set(column, field);
    if (!field.fieldLabel) field.setFieldLabel(column.header ?? '');
    const box = document.createElement('div');
    box.className = editorClass;
    field.render(box);
    field.on('blur', () => void this.stop());
    field.listen(box, 'keydown', (event) => this.useKey(field, event));
    return field;
  }

  /** The selection knows where the editor goes on. The field and its list have already used their own keys. */
  private useKey(field: Field, event: KeyboardEvent): void {
    const { key, target, isComposing } = event;
    // There, this key begins a new line or ends a composed word.
    if (key === 'Enter' && (isComposing || target instanceof HTMLTextAreaElement)) return;
    const { open } = this;
    this.grid.getSelectionModel().onEditorKey(field, event);
    if (key !== 'Enter' && key !== 'Escape') return;
    if (open === this.open) this.stop(key === 'Escape');
    // Otherwise the form or the window around the grid would use the key, too.
    event.preventDefault();
    event.stopPropagation();
  }

  private useRowKey({ key, target }: KeyboardEvent): void {
    if (key !== 'F2') return;
    const view = this.grid.getView();
    const row = view.rowOf(target as Element);
    const column = view.columnOf(target as Element);
    const { columns } = this.grid.getColumnModel();
    const first = columns.findIndex(({ isEditable }) => isEditable);
    if (row !== false) this.start(row, column === false ? first : column);
  }
}
