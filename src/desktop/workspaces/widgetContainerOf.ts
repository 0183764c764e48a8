import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { Container } from '../toolkit/base/container';
import type { WidgetContainer } from '../widgets/widgetContainer';
import type { LayoutBox } from './layouts';

/**
 * Returns the container with the widgets of a layout, by default of the one on show. If layouts stand below one
 * another, the workspace itself only returns the first.
 */
export function widgetContainerOf(layoutId?: string): WidgetContainer | undefined {
  const workspace = workspaceMetadata.getCurrentWorkspace() as Partial<LayoutBox> | null;
  const found = layoutId ? ((workspace?.find?.('itemId', layoutId) ?? []) as Container[]) : [];
  const ofLayout = found.find((one): one is WidgetContainer => 'addWidget' in one);
  return ofLayout ?? workspace?.getWidgetContainer?.();
}
