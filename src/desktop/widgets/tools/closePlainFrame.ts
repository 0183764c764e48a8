import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { reopenWidget } from '../../docks/reopenWidget';
import type { Component } from '../../toolkit/base/component';
import { byId } from '../../toolkit/base/componentTable';
import type { Container } from '../../toolkit/base/container';
import type { Panel } from '../../toolkit/panel/panel';
import { frameIdOf, widgetOfFrame } from '../frame/frameId';
import type { WidgetPanel } from '../widget';

/** Adds an icon for a closed widget to the catalogue, if server scripts have made one. */
function closeIntoCatalogue(frame: Panel, id: string): void {
  const catalogue = byId('WIDGET_CATALOGUE') as Container | undefined;
  if (!catalogue) return;
  const widget = frame.items[0] as WidgetPanel | undefined;
  const LAYOUT_ID = widget?.LAYOUT_ID ?? workspaceMetadata.getCurrentLayoutId();
  const label = widget?.titleText || frame.title || id;
  const itemId = `${id}_ICON`;
  workspaceMetadata.updateWidgetDef(LAYOUT_ID, id, { CLOSED_IND: 'Y' });
  const known = catalogue.items.find((icon) => icon.itemId === itemId);
  if (known) known.show();
  else {
    catalogue.add({
      xtype: 'vq-catalog-icon',
      itemId,
      iconCls: id,
      label,
      handler(this: Component) {
        // With the icon hidden, the user can't open the widget twice.
        this.hide();
        reopenWidget({ id, label, LAYOUT_ID });
      },
    });
  }
  catalogue.doLayout();
  const container = frame.findOwner((owner) => 'addWidget' in owner);
  frame.destroy();
  container?.doLayout();
}

/** Closes a frame that has no method of its own for that. */
export function closePlainFrame(frame: Panel): void {
  const widgetId = widgetOfFrame(frame.itemId);
  if (frame.itemId === frameIdOf(widgetId)) closeIntoCatalogue(frame, widgetId);
  else frame.destroy();
}
