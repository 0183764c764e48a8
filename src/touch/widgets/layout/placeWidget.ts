import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { Stack } from './stack';
import { WidgetContainer } from './widgetContainer';

/**
 * Shows a single widget in an element of its own, such as the content of a pop-up. The layout on screen
 * keeps its widgets. The widget ends when the element is emptied through jQuery.
 */
export function placeWidget(place: HTMLElement, widget: WidgetEntry): WidgetContainer {
  const workspaceID = workspaceMetadata.getCurrentWorkspaceId() ?? '';
  const layoutId = workspaceMetadata.getCurrentLayoutId() ?? '';
  const portal = new Stack({ parent: { workspaceID, layoutId, layoutType: 'STACK' } });
  place.append(portal.container);
  const lookupWidgetConfig: WidgetEntry = {
    WGT_HEADER_IND: 'Y',
    CONTAINER_FLAG: 'N',
    BLOCK_POSITION: 'CENTER',
    ...widget,
  };
  return new WidgetContainer({ layoutID: layoutId, workspaceID, portal, lookupWidgetConfig });
}
