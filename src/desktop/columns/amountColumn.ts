/*
 * Shows the cells of an amount column: a value may lose its sign, is formatted together with the
 * data of its record, and is then fitted to the width of the column.
 */
import { isEmpty } from '#core/values/kinds';
import { formatCell } from '#kit/lists/cells';
import { preferences } from '#metadata/preferences/preferences';
import type { Content } from '../toolkit/base/setContent';
import type { Row } from '../toolkit/data/row';
import type { CellLook, ColumnSettings } from '../toolkit/grid/column';
import { fitCell } from './fitCell';
import { chosenSide, enterColumn, TypedColumn } from './typedColumn';

/** Shows amounts in the currency of their record. */
class AmountColumn extends TypedColumn {
  declare FLD_APPEND_CURRENCY_MODE?: string;
  declare LINKED_SOURCE_CCY?: string;

  override construct(settings?: ColumnSettings): void {
    super.construct(settings);
    // Set after the inherited setup, so the user's preference wins over an alignment from there.
    this.align = chosenSide(preferences.getAMOUNT_COLUMN_ALIGNMENT());
  }

  protected override showValue(value: unknown, _cell: CellLook, { data }: Row): Content {
    // Without the preference a leading minus is dropped before formatting, so "-1250" is formatted
    // as "1250".
    const amount = preferences.getNegativeSignInAmountColumn()
      ? value
      : String(value).replace(/^\s*-/, '');
    const shown = formatCell('amount', amount, this, data);
    return fitCell(isEmpty(shown) ? '' : String(shown), this);
  }
}

enterColumn('varnelamount', 'amountColumn', AmountColumn);
