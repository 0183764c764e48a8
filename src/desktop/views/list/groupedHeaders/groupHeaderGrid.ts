import { publish } from '#core/registries/publish';
import type { Component, Plugin } from '../../../toolkit/base/component';
import type { ColumnModel } from '../../../toolkit/grid/columnModel';
import { GridPanel } from '../../../toolkit/grid/gridPanel';
import type { GroupedHeader } from './groupingHeaderModel';

/** Server scripts keep the records of all headers here. */
interface DescribedColumns extends ColumnModel {
  grpLookup?: Record<string, GroupedHeader>;
}

/**
 * Serves the grids of server scripts whose headers stand over several columns. Every grid draws such headers, so the
 * plug-in only brings the texts of the records to the columns.
 */
export class GroupHeaderGrid implements Plugin {
  constructor(settings: object = {}) {
    Object.assign(this, settings);
  }

  init(grid: Component): void {
    if (!(grid instanceof GridPanel)) return;
    const model = grid.getColumnModel() as DescribedColumns;
    for (const [index, { id }] of model.columns.entries()) {
      const header = model.grpLookup?.[id]?.header;
      if (header) model.setHeader(index, header);
    }
  }
}

publish('varnel.grid.groupingheader.GroupHeaderGrid', GroupHeaderGrid);
