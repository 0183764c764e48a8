import type { Column } from '#workspace/widgets/viewRecords';
import type { ChartState } from '../views/savedViews/viewState';
import { customizedLists } from './customizerState';

/** Returns what a saved view keeps of a chart. */
export const chartState = (
  baseId: string,
  columns: (Column & { hidden?: boolean })[],
): ChartState => ({
  ...customizedLists(baseId),
  _colProperties: columns.map(({ FLD_COLUMN_ID, hidden }, index) => ({
    _id: FLD_COLUMN_ID,
    _hidden: hidden ? 'Y' : 'N',
    _dataindex: FLD_COLUMN_ID,
    _position: index + 1,
  })),
  isCustomizerData: 'Y',
});
