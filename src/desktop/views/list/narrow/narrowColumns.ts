import {
  type ListColumnModel,
  LockingColumnModel,
  ResponsiveColumnModel,
} from '../../../columns/columnModels';
import { setText } from '../../../toolkit/base/setContent';
import type { Column, ColumnEntry } from '../../../toolkit/grid/column';
import type { ColumnModel } from '../../../toolkit/grid/columnModel';
import type { ListColumnSettings } from '../settings/columnSettings';
import { emptyTemplateData, type ResponsiveColumn } from './responsiveColumn';

/** Has one column, which shows whole records. */
export interface NarrowColumnModel extends ListColumnModel {
  /** Some column shows. Without any, the grid stays as it is. */
  isResponsive?: boolean;
}

export interface NarrowSettings {
  gridType: string;
  /** Holds the settings of all columns. */
  columns: ColumnEntry[];
  hasBoxes: boolean;
  /** Draws the records in place of the usual template. */
  template?: string;
}

/** Records that open into others need all columns. */
const alwaysWide = ['advgroupinggrid', 'varneltreegrid'];

/** Returns the columns that a grid has while it is narrow. Only a paging grid keeps its icons in them. */
export function createNarrowColumns(settings: NarrowSettings): NarrowColumnModel | undefined {
  const { gridType, columns, hasBoxes, template: userTemplate } = settings;
  if (alwaysWide.includes(gridType)) return undefined;
  const items = columns.flatMap((column) => (column as { items?: object[] }).items ?? []);
  const hasContextColumn = gridType === 'paginggrid' && items.length > 0;
  const column = {
    xtype: 'responsivecolumn',
    respTemplateData: {
      ...emptyTemplateData(),
      isCheckBoxEnabled: hasBoxes,
      hasContextColumn,
    },
    respCntxtCol: hasContextColumn ? [{ xtype: 'actioncolumn', items }] : [],
    userTemplate,
  };
  const Model = gridType === 'paginggrid' ? LockingColumnModel : ResponsiveColumnModel;
  return new Model({ columns: [column] });
}

/** The header of a column may say more than its text, such as a currency. */
function labelOf(column: Column): string {
  const label = document.createElement('span');
  setText(label, column.drawHeader());
  return label.textContent.trim() || column.id;
}

/** The columns on show decide what a narrow grid has of each record, the most important first. */
export function chooseValues(narrow: NarrowColumnModel, { columns }: ColumnModel): void {
  const priorityOf = (column: object) => (column as ListColumnSettings).priority ?? 0;
  const shown = columns
    .filter((column) => !column.hidden && priorityOf(column))
    .toSorted((one, other) => priorityOf(one) - priorityOf(other));
  const ids = ['', ...shown.map(({ id }) => id)];
  const { respTemplateData } = narrow.columnAt(0) as ResponsiveColumn;
  Object.assign(respTemplateData, {
    priorityCols: ids,
    toolTipCols: ids,
    toolTipColLabels: ['', ...shown.map(labelOf)],
  });
  narrow.isResponsive = shown.length > 0;
}
