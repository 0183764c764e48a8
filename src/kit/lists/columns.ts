import { isEmpty } from '#core/values/kinds';
import type { ColumnState } from '#workspace/contract/listView';
import type { Column } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';

/** Columns that name no channel are for all of them. */
export function listColumns(md: WidgetMetadata): Column[] {
  const forChannel = md.getColumnList();
  return (md.getViewMD()?.FLD_COLUMN_LIST || []).filter(
    (column) => isEmpty(column.FLD_CHANNEL_ID) || forChannel.includes(column),
  );
}

export const columnIn = (columns: Column[], id: unknown): Column | undefined =>
  columns.find(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID === id);

export const columnStates = (columns: Column[]): ColumnState[] =>
  columns.map(({ FLD_COLUMN_ID, FLD_VISIBLE_IND, FLD_POSITION }) => ({
    _id: FLD_COLUMN_ID,
    _hidden: FLD_VISIBLE_IND === 'N' ? 'Y' : 'N',
    _dataindex: FLD_COLUMN_ID,
    _position: FLD_POSITION as string,
  }));

/**
 * Sorts entries by the order of the ids. Entries without an id in the list follow in their old
 * order.
 */
export function inOrder<Entry>(
  entries: Entry[],
  ids: string[],
  idOf: (entry: Entry) => string,
): Entry[] {
  const shown = ids.flatMap((id) => entries.find((entry) => idOf(entry) === id) ?? []);
  return [...shown, ...entries.filter((entry) => !ids.includes(idOf(entry)))];
}

/** Numbers the states by the order of the columns on the screen. */
export function arrangeStates(
  states: ColumnState[],
  ids: string[],
  firstStates: ColumnState[],
): ColumnState[] {
  const shown = ids.flatMap((id, index) => {
    const state = states.find(({ _id }) => _id === id);
    return state ? { ...state, _position: index + 1 } : [];
  });
  const missing = firstStates.flatMap((state, index) =>
    ids.includes(state._id) ? [] : { ...state, _position: shown.length + index + 1 },
  );
  return [...shown, ...missing];
}
