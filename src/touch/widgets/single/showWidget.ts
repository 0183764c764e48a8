import { VLCR } from '#core/registries/componentRegistry';
import { whenRemoved } from '#kit/document/elements/removal';
import { $ } from '#kit/document/jquery';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';

/**
 * Shows one widget in an element of its own, such as that of a pop-up. A portal of its own leaves the layout on
 * screen as it is.
 */
export function showWidget(container: HTMLElement, widget: WidgetEntry): void {
  const layoutId = workspaceMetadata.getCurrentLayoutId() ?? '';
  const workspaceID = workspaceMetadata.getCurrentWorkspaceId() ?? '';
  const parent = { layoutId, layoutType: 'STACK', workspaceID };
  const portal = VLCR.createInstance(
    { COMP_TYPE: 'PORTAL', LAYOUT: 'STACK' },
    { itemId: 'portal', parent },
  );
  if (!portal) return;
  Object.assign(portal, { container });
  // The portal's own element never reaches the page, so it has to end with the container. A launch that replaces an
  // open pop-up removes that twice, and the ended portal has no items any more.
  const own = portal.getItem(0) as Element;
  whenRemoved(container, () => $(own).remove());
  const lookupWidgetConfig = {
    WGT_HEADER_IND: 'Y',
    WGT_TITLE: widget.WIDGET_ID,
    BLOCK_POSITION: 'CENTER',
    CONTAINER_FLAG: 'N',
    ...widget,
  } as const;
  const config = { layoutID: layoutId, workspaceID, portal, lookupWidgetConfig };
  VLCR.createInstance({ COMP_TYPE: 'LAYOUT_CONTAINER' }, config);
}
