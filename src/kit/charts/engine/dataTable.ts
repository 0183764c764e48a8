/*
 * Swaps a chart's element over to a table filled from the last drawn records, and registers with
 * the owner how to undo this. The owner's end empties the element and clears `isGridView`, which
 * the engine reads for its export.
 */
import type { Owner } from '#core/components/lifetime';
import type { Fields } from '#core/store/storeRecord';
import { htmlDecode } from '#core/values/texts';
import { $ } from '../../document/jquery';
import { drawTemplate } from '../../views/drawTemplate';
import { columnsOf } from '../chartColumns';
import type { ChartConfig } from '../chartConfig';

/** Shows the data of the last drawing as a table, which replaces the chart until the owner ends. */
export function showDataTable(owner: Owner, config: ChartConfig): void {
  const element = $(config.mvConf.el).empty().css('overflow-y', 'auto');
  config.isGridView = true;
  owner.own(() => {
    element.empty().css('overflow-y', '');
    config.isGridView = false;
  });
  const columns = columnsOf(config).map(({ FLD_COLUMN_ID, FLD_COLUMN_DISPLAY_NAME_KEY }) => ({
    FLD_COLUMN_ID,
    FLD_COLUMN_DISPLAY_NAME_KEY: htmlDecode(FLD_COLUMN_DISPLAY_NAME_KEY),
  }));
  // Keeps just the fields that have a column, with their HTML entities decoded.
  const plainRecord = (record: Fields) =>
    Object.fromEntries(columns.map(({ FLD_COLUMN_ID: id }) => [id, htmlDecode(record[id])]));
  const table = {
    columns,
    viewData: (config.drawnData?.ALL_RECORDS || []).map(plainRecord),
    viewId: config.viewConf.VIEW_MD.VIEW_ID,
  };
  // The markup may arrive after the owner has ended, and would then overwrite a newly drawn chart.
  const insert = owner.whileAlive((markup: string) => element.prop('innerHTML', markup));
  drawTemplate('chartGrid.vqtpl', table, insert);
}
