/*
 * Draws a real frame around a plain panel, for the tests of frames. The entry goes into the shared
 * workspaceMetadata under the same layout and widget ids that the container and frame carry, which
 * is how the frame finds it. A second call replaces the metadata of the first.
 */
import { onTestFinished } from 'vitest';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import { Container } from '../../toolkit/base/container';
import { Panel } from '../../toolkit/panel/panel';
import type { WidgetPanel } from '../widget';
import type { Portlet } from './portlet';
import './portlet';

/** Makes a panel that stands for a widget in its frame. */
export const createWidget = (members: Partial<WidgetPanel> = {}): WidgetPanel =>
  Object.assign(new Panel({ itemId: 'ORDERS', height: 100 }), members as object) as WidgetPanel;

/** Draws the frame of a widget with this entry in its layout. */
export function drawFrame(
  entry: Partial<WidgetEntry> = {},
  widget = createWidget(),
): { frame: Portlet; entry: WidgetEntry } {
  const described = { WIDGET_ID: 'ORDERS', WGT_TITLE: 'Open <b>orders</b>', ...entry };
  // Has to precede the container, whose frame is drawn at once from this entry.
  workspaceMetadata.setApplicationNodeStr({
    WORKSPACES: [
      {
        WORKSPACE_ID: 'DESK_WS',
        WD_CHANNEL_ID: 'A',
        CHILD_LAYOUTS: [{ LAYOUT_ID: 'TODAY', CHILD_WIDGETS: [described] }],
      },
    ],
  });
  const owner = new Container({
    ...{ itemId: 'TODAY', lytContainer: true },
    items: { xtype: 'portlet', itemId: 'ORDERS_PORTLET', items: widget },
    renderTo: document.body,
  });
  // Vitest accepts this only while a test runs, so drawFrame can't be called at the top level of a
  // module.
  onTestFinished(() => owner.destroy());
  return { frame: owner.items[0] as Portlet, entry: described };
}
