import type { StoreRecord } from '#core/store/storeRecord';
import { $ } from '#kit/document/jquery';
import { fillRecordMenu } from '#kit/document/menus/recordMenu';
import { allowedMenuFor } from '#kit/menus/menuFor';
import type { ViewActions } from '#kit/menus/viewActions';
import { frameParts } from '#kit/widgets/frame/frameParts';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** Returns the widget of the layout that shows the actions for a record, if there is one. */
function contextAppAround(row: HTMLElement): JQuery {
  const layoutId = row.closest<HTMLElement>('[data-layout-id]')?.dataset.layoutId ?? '';
  const workspaceId = workspaceMetadata.getCurrentWorkspaceId() ?? undefined;
  const widgetId = workspaceMetadata.getContextApp(layoutId, workspaceId);
  if (!widgetId) return $();
  return $(`[data-widgetid="${CSS.escape(widgetId)}"]`)
    .find(frameParts.content)
    .first();
}

/** Shows the actions for a record in that widget. Returns false if there is none. */
export function fillContextApp(
  context: ViewActions,
  row: HTMLElement,
  record: StoreRecord,
): boolean {
  if (context.getMenuRenderType() !== 'APP') return false;
  const container = contextAppAround(row);
  if (container.length > 0) fillRecordMenu(container, allowedMenuFor(context, record));
  return container.length > 0;
}
