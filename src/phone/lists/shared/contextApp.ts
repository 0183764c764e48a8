import type { StoreRecord } from '#core/store/storeRecord';
import { $ } from '#kit/document/jquery';
import { fillRecordMenu } from '#kit/document/recordMenu';
import type { ListContext } from '#kit/menus/listContext';
import { allowedMenuFor } from '#kit/menus/menuFor';
import { frameParts } from '#kit/widgets/frame/frameParts';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** The layout may keep a widget that shows what can be done with a record. */
function contextAppAround(row: HTMLElement): JQuery {
  const layoutId = row.closest<HTMLElement>('[data-layout-id]')?.dataset.layoutId ?? '';
  const workspaceId = workspaceMetadata.getCurrentWorkspaceId() ?? undefined;
  const widgetId = workspaceMetadata.getContextApp(layoutId, workspaceId);
  if (!widgetId) return $();
  return $(`[data-widgetid="${CSS.escape(widgetId)}"]`)
    .find(frameParts.content)
    .first();
}

/** Returns whether there is such a widget. */
export function fillContextApp(
  context: ListContext,
  row: HTMLElement,
  record: StoreRecord,
): boolean {
  if (context.getMenuRenderType() !== 'APP') return false;
  const place = contextAppAround(row);
  if (place.length > 0) fillRecordMenu(place, allowedMenuFor(context, record));
  return place.length > 0;
}
