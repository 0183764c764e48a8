import { CellMarkup, isTicked } from '#kit/lists/cells';
import type { Content } from '../../toolkit/base/setContent';
import type { Row } from '../../toolkit/data/row';
import { cellElement } from '../../toolkit/grid/cellElement';
import type { CellLook, ColumnSettings } from '../../toolkit/grid/column';
import { enterColumn, TypedColumn } from './typedColumn';

/** Marks the records that have a menu. */
class ContextMarkerColumn extends TypedColumn {
  override construct(settings?: ColumnSettings): void {
    super.construct({ ...settings, width: 28, resizable: false });
  }

  protected override showCell(
    value: unknown,
    _cell: CellLook,
    record: Row,
    row: number,
    column: number,
  ): Content {
    if (value !== 'Y') return ' ';
    const id = `${record.id}_${row}_${column}`;
    return new CellMarkup(cellElement('div', { id, class: 'context' }), '');
  }
}

/** Shows a field that is on or off. The grid's events change it. */
class FlagColumn extends TypedColumn {
  /** True if the user can't change the boxes. */
  disable?: boolean;

  /** Returns the class for the boxes of this column. */
  createId(): string {
    return `x-grid3-cc-${this.id}`;
  }

  protected override showCell(value: unknown, cell: CellLook): Content {
    cell.css += ' x-grid3-check-col-td';
    const isOn = isTicked(value);
    const classes = [
      `x-grid3-check-col${isOn ? '-on' : ''}`,
      this.disable ? 'x-grid3-check-disabled' : '',
      this.createId(),
    ];
    const attributes = {
      class: classes.filter(Boolean).join(' '),
      role: 'checkbox',
      'aria-checked': String(isOn),
      'aria-disabled': this.disable ? 'true' : undefined,
      'aria-label': this.header || this.id,
    };
    return new CellMarkup(cellElement('div', attributes, '&nbsp;'), '');
  }
}

enterColumn('varnelcontext', 'contextColumn', ContextMarkerColumn);
enterColumn('varnelcheck', 'checkboxColumn', FlagColumn);
