import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Container } from '../toolkit/base/container';
import type { MultiView } from '../widgets/multiView/multiViewTypes';
import { findInWorkspace } from '../workspaces/findInWorkspace';
import { panelIdOf } from '../workspaces/layouts';

/** Returns the widget that shows the apps of records in a layout, or another one of the layout. */
export function contextAppOf(
  layoutId = '',
  widgetId = workspaceMetadata.getContextApp(layoutId),
): MultiView | undefined {
  const layout = findInWorkspace(panelIdOf(layoutId)) as Container | undefined;
  return widgetId ? (layout?.find('itemId', widgetId)[0] as MultiView | undefined) : undefined;
}
