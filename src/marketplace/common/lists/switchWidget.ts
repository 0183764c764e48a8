import type { Component } from '#core/components/component';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { widgets } from '#workspace/widgets/widgets';

interface Switch {
  sourceWidgetId: string;
  targetWidgetId: string;
  /** The element of the source widget. By default it is found by the widget's id. */
  widgetContainer?: HTMLElement | JQuery;
  headerInd?: boolean;
}

interface View {
  /** The widget's app. */
  viewConf?: Component;
}

/** Destroys the widget, so that even a late answer for it draws nothing. */
function endWidget(widgetId: string): void {
  const view = widgets.getWidget(widgetId)?.widgetObject.widgetObject as View | undefined;
  view?.viewConf?.destroy();
}

/** Shows another widget in place of one. */
export function switchWidget(change: Switch): void {
  const { sourceWidgetId, targetWidgetId, widgetContainer, headerInd } = change;
  const selector = `[data-widgetid="${CSS.escape(sourceWidgetId)}"]`;
  const host = $((widgetContainer ?? selector) as HTMLElement);
  endWidget(sourceWidgetId);
  host.empty().attr('data-widgetid', targetWidgetId);
  if (!vq.lib.app) return;
  new vq.lib.app({
    elem: host,
    WIDGET_ID: targetWidgetId,
    PORTLET_REQ: true,
    WGT_HEADER_IND: headerInd ? 'Y' : 'N',
  });
}
