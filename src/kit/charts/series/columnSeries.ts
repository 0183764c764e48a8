import { plainName } from '#core/texts/nameInBundle';
import type { Column } from '#workspace/widgets/viewRecords';

/** The ids of the columns of both axes, in the order of the metadata. */
export interface ColumnSeries {
  X_COLUMN: string[];
  X_COLUMN_LABEL: string[];
  X_COLUMN_DATA_TYPE: Column['FLD_DATA_TYPE'][];
  Y_COLUMN: string[];
  Y_COLUMN_LABEL: string[];
  Y_COLUMN_DATA_TYPE: Column['FLD_DATA_TYPE'][];
}

/** A column that is marked for both axes gives values, not labels. */
export function columnSeries(columns: Column[], texts: Record<string, string> = {}): ColumnSeries {
  const labelOf = ({ FLD_COLUMN_DISPLAY_NAME_KEY: key = '' }: Column) =>
    plainName(texts[`LBL_${key}`], key);
  const ys = columns.filter(({ FLD_Y_SERIES_IND }) => FLD_Y_SERIES_IND === 'Y');
  const xs = columns.filter((one) => one.FLD_X_SERIES_IND === 'Y' && !ys.includes(one));
  return {
    X_COLUMN: xs.map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID),
    X_COLUMN_LABEL: xs.map(labelOf),
    X_COLUMN_DATA_TYPE: xs.map(({ FLD_DATA_TYPE }) => FLD_DATA_TYPE),
    Y_COLUMN: ys.map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID),
    Y_COLUMN_LABEL: ys.map(labelOf),
    Y_COLUMN_DATA_TYPE: ys.map(({ FLD_DATA_TYPE }) => FLD_DATA_TYPE),
  };
}
