import {
  type ListColumnModel,
  LockingColumnModel,
  ResponsiveColumnModel,
} from '../../../controls/columns/columnModels';
import { setText } from '../../../toolkit/base/setContent';
import type { Column, ColumnEntry } from '../../../toolkit/grid/column';
import type { ColumnModel } from '../../../toolkit/grid/columnModel';
import type { ListColumnSettings } from '../settings/columnSettings';
import { emptyTemplateData, type ResponsiveColumn } from './responsiveColumn';

/** A model with one column, which shows whole records. */
export interface NarrowColumnModel extends ListColumnModel {
  /** True if a column is visible. Without any, the grid keeps its usual columns. */
  isResponsive?: boolean;
}

export interface NarrowSettings {
  gridType: string;
  /** The settings of all columns. */
  columns: ColumnEntry[];
  hasBoxes: boolean;
  /** A template that replaces the usual one. */
  template?: string;
}

/** These grids need all columns, since their records open into others. */
const alwaysWide = ['advgroupinggrid', 'varneltreegrid'];

/** Returns the columns of a grid while it is narrow. Only a paging grid still shows its icons then. */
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

/** Returns the text of a column's header. That may contain more than the title, such as a currency. */
function labelOf(column: Column): string {
  const label = document.createElement('span');
  setText(label, column.drawHeader());
  return label.textContent.trim() || column.id;
}

/**
 * Chooses the values that a narrow grid shows of each record. They are those of the visible columns, the most
 * important first.
 */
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
