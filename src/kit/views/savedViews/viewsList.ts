import { nameInBundle } from '#core/texts/nameInBundle';
import { clone } from '#core/values/copy';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import { isList } from '#workspace/widgets/viewTypes';
import type { SavedView, WidgetRecord } from '#workspace/widgets/widgetRecords';

/** The definition of a saved view, as the server sends it. */
export interface LoadedView {
  VIEW_MD: ViewMetadata;
  VIEW_ADDL_MD?: unknown;
}

export const viewsOf = ({ VIEWS_LIST }: Pick<WidgetRecord, 'VIEWS_LIST'>): SavedView[] =>
  VIEWS_LIST || [];

/** Returns the widget's views with the names that the user reads. */
export const viewChoices = (widget: WidgetRecord) =>
  viewsOf(widget).map(({ VIEW_ID: id = '', VIEW_DISPLAY_NM: key = id }) => ({
    id,
    name: nameInBundle(widget.VIEW_MD?.FLD_BUNDLE_KEY, key),
    isShown: id === widget.VIEW_MD?.VIEW_ID,
  }));

/** Returns the key of the modules that draw a view of this type. */
export const modulesKeyOf = (view?: ViewMetadata): string => `${view?.FLD_VIEW_TYPE}_VIEW`;

/**
 * Replaces the view with which the widget opens, if that has this id. The new one is a copy,
 * because views change the metadata from which they are drawn.
 */
export function renewFirstView(
  widget: WidgetRecord,
  viewId: string | undefined,
  view: ViewMetadata,
): void {
  if (viewId && widget.VIEW_MD?.VIEW_ID === viewId) widget.VIEW_MD = clone(view);
}

export const holdsRecords = ({ FLD_VIEW_TYPE }: ViewMetadata): boolean =>
  isList(FLD_VIEW_TYPE) || FLD_VIEW_TYPE === 'CHART';

/** Returns what a frame needs to show another view of its widget. */
export function viewDescriptor(widget: WidgetRecord, { VIEW_MD, VIEW_ADDL_MD }: LoadedView) {
  const { CONTEXT_MENU_LIST, VIEWS_LIST } = widget;
  return {
    VIEW_MD,
    CONTEXT_MENU_LIST,
    VIEWS_LIST,
    VIEW_ADDL_MD: holdsRecords(VIEW_MD) ? VIEW_MD.VIEW_ADDL_MD : VIEW_ADDL_MD,
  };
}
