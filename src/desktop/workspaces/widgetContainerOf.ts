import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Container } from '../toolkit/base/container';
import type { WidgetContainer } from '../widgets/widgetContainer';
import type { LayoutContainer } from './layouts';

/**
 * Returns the container in which the widgets of a layout stand, or that of the layout on show. When layouts
 * stand below one another, the workspace itself knows only the first.
 */
export function widgetContainerOf(layoutId?: string): WidgetContainer | undefined {
  const workspace = workspaceMetadata.getCurrentWorkspace() as Partial<LayoutContainer> | null;
  const found = layoutId ? ((workspace?.find?.('itemId', layoutId) ?? []) as Container[]) : [];
  const ofLayout = found.find((one): one is WidgetContainer => 'addWidget' in one);
  return ofLayout ?? workspace?.getWidgetContainer?.();
}
