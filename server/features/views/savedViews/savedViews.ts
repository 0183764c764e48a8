import { randomUUID } from 'node:crypto';
import { type View, viewOf, type Widget } from '../../../builders/widgets';
import type { Context } from '../../../core/marketplace';
import { detailOf } from '../../../core/sessions/roles';
import { perUser } from '../../../core/state';
import { header } from '../../../core/transport/envelopes';
import type { Fields } from '../../../core/transport/request';
import { versionOf } from '../../../core/versions';
import { arrangeView } from './arrangement';
import { type SavedState, savedState } from './gridState';

/** A list or a chart as a user has arranged it. */
export interface SavedView extends SavedState {
  widgetId: string;
  name: string;
  /** True for the view with which the widget opens. */
  isDefault?: boolean;
}

/** The user's saved views by their ids. */
export const savedViewsOf = perUser(
  ({ user }) =>
    new Map<string, SavedView>(
      user.savedViews?.map((view) => [
        view.VIEW_ID ?? '',
        { widgetId: view.WIDGET_ID ?? '', name: view.VIEW_DISPLAY_NM ?? '', ...savedState(view) },
      ]),
    ),
);

/** Returns the saved view that a request names, if it belongs to the same widget. */
export function savedViewIn({ WIDGET_ID, VIEW_ID = '' }: Fields, context: Context) {
  const saved = savedViewsOf(context).get(VIEW_ID);
  return saved?.widgetId === WIDGET_ID ? saved : undefined;
}

export const systemViewsOf = ({ metadata }: Partial<Widget> = {}): View[] =>
  metadata && 'VIEW_MD' in metadata ? [metadata.VIEW_MD, ...(metadata.VIEWS_LIST as View[])] : [];

export const isOfSystem = (widget: Widget | undefined, viewId: string): boolean =>
  systemViewsOf(widget).some(({ VIEW_ID }) => VIEW_ID === viewId);

/** Stores a view. Only one can be the default of a widget. */
export function keepView(view: SavedView, context: Context, viewId: string = randomUUID()): string {
  const savedViews = savedViewsOf(context);
  for (const other of savedViews.values()) {
    if (view.isDefault && other.widgetId === view.widgetId) other.isDefault = false;
  }
  savedViews.set(viewId, view);
  return viewId;
}

const ownDefault = (widgetId: string, context: Context) =>
  [...savedViewsOf(context)].find(([, view]) => view.isDefault && view.widgetId === widgetId);

/** Returns the metadata of a view. For an unknown one these are the metadata of the system's view. */
export function definitionOf(widget: Widget, viewId: string, context: Context): View | undefined {
  const view = viewOf(widget);
  const saved = savedViewsOf(context).get(viewId);
  if (!view || !saved) return view;
  return {
    ...arrangeView(view, saved.arrangement),
    VIEW_ID: viewId,
    VIEW_DISPLAY_NM: saved.name,
    DEFAULT_VIEW_IND: saved.isDefault ? 'Y' : 'N',
    ...versionOf(saved),
  };
}

/** Returns the metadata of one of the widget's views. */
export function viewDefinition({ WIDGET_ID = '', VIEW_ID = '' }: Fields, context: Context) {
  const widget = context.widgets.get(WIDGET_ID);
  const VIEW_MD = widget && definitionOf(widget, VIEW_ID, context);
  return VIEW_MD && { ...header, response: { value: { VIEW_MD } } };
}

/** Returns the fields about the owner of a saved view. */
export const ownerFields = ({ user }: Context) => ({
  OD_USER_NO: detailOf(user, 'userId'),
  OD_GCIF: detailOf(user, 'primaryOrgId'),
});

/** Returns the list of a widget's views: those of the system, and those that the user has saved. */
function allViews(widgetId: string, ofSystem: object[], context: Context): object[] {
  const hasOwnDefault = ownDefault(widgetId, context) !== undefined;
  const saved = [...savedViewsOf(context)]
    .filter(([, view]) => view.widgetId === widgetId)
    .map(([VIEW_ID, { name, isDefault }]) => ({
      VIEW_ID,
      VIEW_DISPLAY_NM: name,
      DEFAULT_VIEW_IND: isDefault ? 'Y' : 'N',
      IS_ENTITLED: 'Y',
      CUSTOMIZE_IND: 'Y',
      ...ownerFields(context),
    }));
  const given = hasOwnDefault
    ? ofSystem.map((view) => ({ ...view, DEFAULT_VIEW_IND: 'N' }))
    : ofSystem;
  return [...given, ...saved];
}

/** Returns the metadata of a widget, with its default view and the list of all views, or with its children. */
export function widgetMetadata({ WIDGET_ID = '' }: Fields, context: Context) {
  const widget = context.widgets.get(WIDGET_ID);
  const metadata = widget?.metadata;
  if (!metadata) return undefined;
  if ('CHILD_WIDGETS' in metadata) {
    const CHILD_WIDGETS = metadata.CHILD_WIDGETS.map((child) => ({
      ...child,
      VIEWS_LIST: allViews(child.WIDGET_ID, child.VIEWS_LIST as object[], context),
    }));
    return { ...header, response: { value: { ...metadata, CHILD_WIDGETS } } };
  }
  const [defaultId] = ownDefault(WIDGET_ID, context) ?? [];
  const value = {
    ...metadata,
    ...(defaultId && { VIEW_MD: definitionOf(widget, defaultId, context) }),
    VIEWS_LIST: allViews(WIDGET_ID, metadata.VIEWS_LIST, context),
  };
  return { ...header, response: { value } };
}
