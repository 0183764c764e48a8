import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { WidgetMetadata } from '#workspace/widgets/widgetMetadata';
import type { RecordMenuRoot } from '#workspace/widgets/widgetRecords';

/** The metadata of the views on show. Menus and printing look it up by the id of the view or widget. */
export const viewsModel = {
  contextList: Object.create(null) as Record<string, RecordMenuRoot[] | undefined>,
  views: new Map<string, ViewMetadata>(),
  widgets: new Map<string, WidgetMetadata>(),

  /** Every widget calls this when its metadata has arrived. */
  takeMetadata(metadata: WidgetMetadata): void {
    const { VIEW_MD, CONTEXT_MENU_LIST } = metadata.md;
    if (!VIEW_MD) return;
    const viewId = VIEW_MD.VIEW_ID ?? '';
    viewsModel.contextList[viewId] = CONTEXT_MENU_LIST || undefined;
    viewsModel.views.set(viewId, VIEW_MD);
    viewsModel.widgets.set(metadata.WIDGET_ID, metadata);
  },

  getContextMenuList: (viewId: string) => viewsModel.contextList[viewId],
  getViewMetaData: (viewId: string) => viewsModel.views.get(viewId),
  getViewDefinition: (widgetId: string) => viewsModel.widgets.get(widgetId),
};

globalThis.QMM = viewsModel;
