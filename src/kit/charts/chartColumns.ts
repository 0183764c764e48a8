import { htmlDecode } from '#core/values/texts';
import type { Column } from '#workspace/widgets/viewRecords';
import type { ChartConfig } from './chartConfig';

type WithColumns = Pick<ChartConfig, 'xColumnId'> & {
  viewConf: Pick<ChartConfig['viewConf'], 'VIEW_MD'>;
};

export const columnsOf = ({ viewConf }: WithColumns): Column[] =>
  viewConf.VIEW_MD.FLD_COLUMN_LIST || [];

/** Returns the column that the axis tab has made X, or else the first one that is marked as X. */
export function xColumnOf(config: WithColumns): Column | undefined {
  const marked = columnsOf(config).filter((column) => column.FLD_X_SERIES_IND === 'Y');
  return marked.find((column) => column.FLD_COLUMN_ID === config.xColumnId) ?? marked[0];
}

/** Returns the name of a column's series, as plain text. */
export const seriesNameOf = (column: Column): string =>
  htmlDecode(column.FLD_COLUMN_DISPLAY_NAME_KEY || column.FLD_COLUMN_ID);

export const yColumnsOf = (config: WithColumns): Column[] =>
  columnsOf(config).filter((column) => column.FLD_Y_SERIES_IND === 'Y');

/** Returns the column of a standard chart: the chosen series, else the first Y column. */
export function chosenColumnOf(config: ChartConfig): Column | undefined {
  const columns = yColumnsOf(config);
  const chosen = config.seriesSwitch?.seriesToBeRendered;
  return columns.find(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === chosen) ?? columns[0];
}

/** Returns the series of a second axis: those that are assigned to it, or else the last one. */
export function secondaryColumnsOf(config: WithColumns): Column[] {
  const columns = yColumnsOf(config);
  const pinned = columns.filter((column) => column.FLD_SECONDARY_IND === 'Y');
  return pinned.length > 0 ? pinned : columns.slice(-1);
}
