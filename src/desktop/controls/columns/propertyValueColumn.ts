import type { Content } from '../../toolkit/base/setContent';
import type { Renderer } from '../../toolkit/grid/column';
import type { Grid } from '../../toolkit/grid/gridTypes';
import { enterColumn, TypedColumn } from './typedColumn';

/** Shows one field of a record in each row, as the column of that field would. */
class PropertyValueColumn extends TypedColumn {
  protected override showValue(...given: Parameters<Renderer>): Content {
    const [value, , record, row, column, store, grid] = given;
    // Read from the original record, since the row already has the translated name of the field.
    const { PARTICULARS = '' } = (record.json ?? {}) as { PARTICULARS?: string };
    const source = (grid as Grid | undefined)?.cm.columnById(PARTICULARS);
    if (!source || source === this) return super.showValue(...given);
    return source.draw(value, { css: '' }, record, row, column, store, grid);
  }
}

enterColumn('varnelpropertyvalue', 'propertyValueColumn', PropertyValueColumn);
