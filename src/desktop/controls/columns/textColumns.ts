import { htmlDecode } from '#core/values/texts';
import type { Content } from '../../toolkit/base/setContent';
import type { ColumnSettings } from '../../toolkit/grid/column';
import { fitCell } from './fitCell';
import { enterColumn, TypedColumn } from './typedColumn';

/** Decodes the character references that the server writes into texts. */
class TextColumn extends TypedColumn {
  protected override showValue(value: unknown): Content {
    return fitCell(htmlDecode(value), this);
  }
}

/** Adds the zero that the server may leave out before the decimal point. */
class RateColumn extends TypedColumn {
  protected override showValue(value: unknown): Content {
    return fitCell(String(value).replace(/^\./, '0.'), this);
  }
}

class PercentageColumn extends TypedColumn {
  override construct(settings?: ColumnSettings): void {
    super.construct({ align: 'right', ...settings });
  }

  protected override showValue(value: unknown): Content {
    return `${value} %`;
  }
}

enterColumn('varnelcolumn', 'varnelColumn', TextColumn);
enterColumn('varnelrate', 'rateColumn', RateColumn);
enterColumn('varnelpercentage', 'percentageColumn', PercentageColumn);
