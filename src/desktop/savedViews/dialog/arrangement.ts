import type { ColumnState } from '#workspace/contract/listView';
import type { WidgetRecord } from '#workspace/widgets/widgetRecords';
import type { ColumnModel } from '../../toolkit/grid/columnModel';
import type { GridPanel } from '../../toolkit/grid/gridPanel';
import { QMM } from '../../widgets/multiView/multiViewModel';

/** Returns the states of the headers over several columns, with their positions in the upper row. */
function groupedHeaderStates({ columns, grpColumns = [] }: ColumnModel): ColumnState[] {
  const hidden = new Set(columns.filter((column) => column.hidden).map(({ id }) => id));
  return grpColumns.flatMap(({ id, childs = [] }, index) =>
    childs.length === 0
      ? []
      : {
          _id: id,
          _hidden: childs.every((child) => hidden.has(child.id)) ? 'Y' : 'N',
          _dataindex: id,
          _position: index,
        },
  );
}

/**
 * Returns how the user has arranged the grid of a view, in the format of saved views. If the grid has been destroyed,
 * there is nothing to return.
 */
export function arrangementOf(grid?: GridPanel, view?: WidgetRecord): object | undefined {
  const state: { _colProperties?: ColumnState[] } | undefined =
    grid && !grid.isDestroyed ? grid.getState() : undefined;
  if (!grid || !state) return undefined;
  const headers = QMM.isChartView(view) ? [] : groupedHeaderStates(grid.cm);
  if (headers.length === 0) return state;
  return { ...state, _colProperties: [...(state._colProperties ?? []), ...headers] };
}
