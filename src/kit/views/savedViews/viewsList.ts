import { plainText } from '#core/dialogs/plainText';
import { VRB } from '#core/texts/resourceBundle';
import type { ViewMetadata, WidgetRecord } from '#workspace/widgets/widgetMetadata';

/** A view of a widget: the system's, or one that the user has saved. */
export interface SavedView {
  VIEW_ID?: string;
  VIEW_DISPLAY_NM?: string;
  [field: string]: unknown;
}

/** The definition of a view, as the server sends it. */
export interface LoadedView {
  VIEW_MD: ViewMetadata;
  VIEW_ADDL_MD?: unknown;
}

export const viewsOf = ({ VIEWS_LIST }: WidgetRecord): SavedView[] =>
  (VIEWS_LIST || []) as SavedView[];

export const isNameInUse = (widget: WidgetRecord, name: string): boolean =>
  viewsOf(widget).some(({ VIEW_DISPLAY_NM }) => VIEW_DISPLAY_NM === name);

export function addView(widget: WidgetRecord, view: ViewMetadata): void {
  const { VIEW_ID, VIEW_DISPLAY_NM = '', FLD_BUNDLE_KEY, FLD_OD_GCIF, FLD_OD_USER_NO } = view;
  const added = {
    VIEW_ID,
    VIEW_DISPLAY_NM:
      plainText(VRB.getBundleValue(FLD_BUNDLE_KEY, VIEW_DISPLAY_NM)) || VIEW_DISPLAY_NM,
    OD_GCIF: FLD_OD_GCIF,
    OD_USER_NO: FLD_OD_USER_NO,
  };
  widget.VIEWS_LIST = [...viewsOf(widget), added];
}

export function dropView(widget: WidgetRecord, viewId?: string): void {
  widget.VIEWS_LIST = viewsOf(widget).filter(({ VIEW_ID }) => VIEW_ID !== viewId);
}

/** The child of a container widget to which a view belongs. */
export function childWithView(container: WidgetRecord, viewId?: string): string {
  const children = container.CHILD_WIDGETS || [];
  const child = children.findLast((one) => viewsOf(one).some(({ VIEW_ID }) => VIEW_ID === viewId));
  return child?.WIDGET_ID ?? '';
}

const listTypes = ['PAGING', 'LIST', 'CLASSIC_GRID', 'GROUP', 'ADVGROUP', 'PROPERTY', 'CHART'];

export const isListType = (viewType = ''): boolean => listTypes.includes(viewType);

/** What a frame needs to show another view of its widget. */
export function viewDescriptor(widget: WidgetRecord, { VIEW_MD, VIEW_ADDL_MD }: LoadedView) {
  const { CONTEXT_MENU_LIST, VIEWS_LIST } = widget;
  return {
    VIEW_MD,
    CONTEXT_MENU_LIST,
    VIEWS_LIST,
    VIEW_ADDL_MD: isListType(VIEW_MD.FLD_VIEW_TYPE) ? VIEW_MD.VIEW_ADDL_MD : VIEW_ADDL_MD,
  };
}
