import { randomUUID } from 'node:crypto';
import type { Context } from '../../core/marketplace';
import { detailOf } from '../../core/sessions/roles';
import { perUser } from '../../core/state';
import { header } from '../../core/transport/envelopes';
import type { Fields } from '../../core/transport/request';
import { RequestFault } from '../../core/transport/requestFault';
import type { Customization } from './customize';

/** A saved view is a list or a chart as a user has arranged it. */
interface SavedView {
  widgetId: string;
  name: string;
  columns: ColumnState[];
  /** Only the view of a chart has this. */
  customization?: Customization;
}

interface ColumnState {
  _dataindex: string;
  _hidden?: string;
  _position?: number;
}

interface Column {
  FLD_COLUMN_ID: string;
  FLD_VISIBLE_IND?: string;
}

function readState(text = ''): Pick<SavedView, 'columns' | 'customization'> {
  try {
    const { _colProperties, _colFilters, _sortInfo, isCustomizerData } = JSON.parse(text);
    const customization = isCustomizerData === 'Y' ? { _colFilters, _sortInfo } : undefined;
    return { columns: _colProperties ?? [], customization };
  } catch {
    throw new RequestFault('JSON_DATA does not hold a view');
  }
}

const readView = ({ WIDGET_ID = '', VIEW_DISPLAY_NM = '', JSON_DATA }: Fields): SavedView => ({
  widgetId: WIDGET_ID,
  name: VIEW_DISPLAY_NM,
  ...readState(JSON_DATA),
});

/** Holds the user's saved views by their ids. */
const savedViewsOf = perUser(
  ({ user }) => new Map(user.savedViews?.map((view) => [view.VIEW_ID ?? '', readView(view)])),
);

const changed = ({ WIDGET_ID, SYSTEM_VIEW_ID }: Fields, VIEW_ID: string) => ({
  ...header,
  success: true,
  VIEW_ID,
  WIDGET_ID,
  SYSTEM_VIEW_ID,
});

/** Saves a view. A request without `VIEW_ID` makes a new one. */
export function saveView(fields: Fields, context: Context) {
  const savedViews = savedViewsOf(context);
  const { VIEW_ID = randomUUID() } = fields;
  const VIEW_DISPLAY_NM = fields.VIEW_DISPLAY_NM ?? savedViews.get(VIEW_ID)?.name ?? '';
  savedViews.set(VIEW_ID, readView({ ...fields, VIEW_DISPLAY_NM }));
  return changed(fields, VIEW_ID);
}

export function deleteView(fields: Fields, context: Context) {
  const { VIEW_ID = '' } = fields;
  if (!savedViewsOf(context).delete(VIEW_ID)) throw new RequestFault(`There is no view ${VIEW_ID}`);
  return changed(fields, VIEW_ID);
}

function arrange(columns: Column[], states: ColumnState[]): Column[] {
  const stateOf = ({ FLD_COLUMN_ID }: Column) =>
    states.find(({ _dataindex }) => _dataindex === FLD_COLUMN_ID);
  const positionOf = (column: Column) => stateOf(column)?._position ?? states.length;
  return columns
    .map((column) =>
      stateOf(column)?._hidden === 'Y' ? { ...column, FLD_VISIBLE_IND: 'N' } : column,
    )
    .sort((one, other) => positionOf(one) - positionOf(other));
}

/** Answers how to draw one of the widget's views. */
export function viewDefinition({ WIDGET_ID = '', VIEW_ID = '' }: Fields, context: Context) {
  const metadata = context.widgets.get(WIDGET_ID)?.metadata;
  if (!metadata || !('VIEW_MD' in metadata)) return undefined;
  const saved = savedViewsOf(context).get(VIEW_ID);
  const columns = (metadata.VIEW_MD.FLD_COLUMN_LIST ?? []) as Column[];
  const changes = saved && {
    VIEW_ID,
    VIEW_DISPLAY_NM: saved.name,
    DEFAULT_VIEW_IND: 'N',
    FLD_COLUMN_LIST: arrange(columns, saved.columns),
  };
  return { ...header, response: { value: { VIEW_MD: { ...metadata.VIEW_MD, ...changes } } } };
}

/** Returns the saved views as entries of the list in the widget's header. */
export const viewsSavedFor = (widgetId: string, context: Context): object[] =>
  [...savedViewsOf(context)]
    .filter(([, view]) => view.widgetId === widgetId)
    .map(([VIEW_ID, { name }]) => ({
      VIEW_ID,
      VIEW_DISPLAY_NM: name,
      DEFAULT_VIEW_IND: 'N',
      OD_USER_NO: detailOf(context.user, 'userId'),
      IS_ENTITLED: 'Y',
    }));

/** Returns the filters and the order of the saved view that a chart asks for, if it is one. */
export function savedCustomization({ WIDGET_ID, VIEW_ID = '' }: Fields, context: Context) {
  const saved = savedViewsOf(context).get(VIEW_ID);
  return saved?.widgetId === WIDGET_ID ? saved?.customization : undefined;
}
