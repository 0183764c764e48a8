/*
 * Draws amount cells: the value is decoded and trimmed, counts and texts that aren't numbers go
 * straight to fitCell, and the rest passes through formatCell with the record's data first. The
 * base class answers empty values before showValue runs.
 */
import { isPlainAmount } from '#core/numbers/amountFormatter';
import { htmlDecode } from '#core/values/texts';
import { formatCell } from '#kit/lists/cells';
import { preferences } from '#metadata/preferences/preferences';
import type { Content } from '../../toolkit/base/setContent';
import type { Row } from '../../toolkit/data/row';
import type { CellLook, ColumnSettings } from '../../toolkit/grid/column';
import { fitCell } from './fitCell';
import { chosenSide, enterColumn, TypedColumn } from './typedColumn';

/** Shows amounts in the currency of their record. Any other value is shown unchanged. */
class AmountColumn extends TypedColumn {
  FLD_APPEND_CURRENCY_MODE?: string;
  LINKED_SOURCE_CCY?: string;
  /** True if the values are counts, which have no decimals. */
  isCount?: boolean;

  override construct(settings?: ColumnSettings): void {
    super.construct(settings);
    this.align = chosenSide(preferences.getAMOUNT_COLUMN_ALIGNMENT());
  }

  protected override showValue(value: unknown, _cell: CellLook, { data }: Row): Content {
    const text = htmlDecode(value).trim();
    if (this.isCount) return fitCell(text, this);
    // Commas are dropped for this test alone, so "-1,234.5" passes, while "on request" fails and
    // stays unchanged.
    if (!isPlainAmount(text.replaceAll(',', ''))) return fitCell(text, this);
    // With the preference off, "-1200" is formatted as "1200".
    const amount = preferences.getNegativeSignInAmountColumn() ? text : text.replace('-', '');
    return fitCell(String(formatCell('amount', amount, this, data)), this);
  }
}

enterColumn('varnelamount', 'amountColumn', AmountColumn);
