/*
 * Keeps the column arrangements that users save for a list and applies them when the list is
 * drawn. The marketplace's map `savedViews` holds them by view id. A saved view stores only the
 * state of its columns, and `viewDefinition` merges that state into the columns of the widget's
 * metadata on each request.
 */
import { randomUUID } from 'node:crypto';
import type { Marketplace } from '../marketplace';
import { RequestFault } from '../orders';
import type { Fields } from '../request';
import { header } from './envelopes';

/** A list as a user has arranged it. */
export interface SavedView {
  widgetId: string;
  name: string;
  columns: ColumnState[];
}

/**
 * `_dataindex` ties a state to the column with the same `FLD_COLUMN_ID`.
 */
interface ColumnState {
  _dataindex: string;
  _hidden?: string;
  _position?: number;
}

interface Column {
  FLD_COLUMN_ID: string;
  FLD_VISIBLE_IND?: string;
}

/**
 * JSON without `_colProperties` gives no states, which leaves the columns as the widget has them.
 * Missing or malformed text is a fault.
 */
function columnStates(text = ''): ColumnState[] {
  try {
    return JSON.parse(text)._colProperties ?? [];
  } catch {
    throw new RequestFault('JSON_DATA does not hold a view');
  }
}

const changed = ({ WIDGET_ID, SYSTEM_VIEW_ID }: Fields, VIEW_ID: string) => ({
  ...header,
  success: true,
  ...{ VIEW_ID, WIDGET_ID, SYSTEM_VIEW_ID },
});

/** Without the id of a view it makes a new one. */
export function saveView(fields: Fields, { savedViews }: Marketplace) {
  const { VIEW_ID = randomUUID(), WIDGET_ID = '', VIEW_DISPLAY_NM, JSON_DATA } = fields;
  // A request without a name keeps the one that the view already has, so saving only new columns
  // does not erase it.
  const name = VIEW_DISPLAY_NM ?? savedViews.get(VIEW_ID)?.name ?? '';
  // The columns are parsed before `set` runs, so a faulty request leaves the stored view
  // untouched.
  savedViews.set(VIEW_ID, { widgetId: WIDGET_ID, name, columns: columnStates(JSON_DATA) });
  return changed(fields, VIEW_ID);
}

export function deleteView(fields: Fields, { savedViews }: Marketplace) {
  const { VIEW_ID = '' } = fields;
  if (!savedViews.delete(VIEW_ID)) throw new RequestFault(`There is no view ${VIEW_ID}`);
  return changed(fields, VIEW_ID);
}

function arrange(columns: Column[], states: ColumnState[]): Column[] {
  const stateOf = ({ FLD_COLUMN_ID }: Column) =>
    states.find(({ _dataindex }) => _dataindex === FLD_COLUMN_ID);
  // A column without a saved position goes behind the positions that count from 0. With B at 0 and
  // A at 1, the columns A, B, C get the places 1, 0 and 2 and come out as B, A, C.
  const placeOf = (column: Column) => stateOf(column)?._position ?? states.length;
  // `map` makes a new list, so `sort` does not reorder the widget's own metadata. Columns with
  // equal places keep their order.
  return columns
    .map((column) =>
      stateOf(column)?._hidden === 'Y' ? { ...column, FLD_VISIBLE_IND: 'N' } : column,
    )
    .sort((one, other) => placeOf(one) - placeOf(other));
}

/** How to draw one of the widget's views. */
export function viewDefinition({ WIDGET_ID = '', VIEW_ID = '' }: Fields, marketplace: Marketplace) {
  const metadata = marketplace.widgets.get(WIDGET_ID)?.metadata;
  if (!metadata || !('VIEW_MD' in metadata)) return undefined;
  const saved = marketplace.savedViews.get(VIEW_ID);
  const columns = (metadata.VIEW_MD.FLD_COLUMN_LIST ?? []) as Column[];
  // Without a saved view this is undefined and its spread adds nothing, so the widget's own view
  // is the answer.
  const changes = saved && {
    VIEW_ID,
    VIEW_DISPLAY_NM: saved.name,
    DEFAULT_VIEW_IND: 'N',
    FLD_COLUMN_LIST: arrange(columns, saved.columns),
  };
  return { ...header, response: { value: { VIEW_MD: { ...metadata.VIEW_MD, ...changes } } } };
}

/** Beside the widget's own views, for the list in its header. */
export const viewsSavedFor = (widgetId: string, { savedViews }: Marketplace): object[] =>
  [...savedViews]
    .filter(([, view]) => view.widgetId === widgetId)
    .map(([VIEW_ID, { name }]) => ({ VIEW_ID, VIEW_DISPLAY_NM: name }));
