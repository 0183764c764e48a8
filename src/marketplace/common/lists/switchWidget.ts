import type { Component } from '#core/components/component';
import { vq } from '#core/root';
import { $ } from '#kit/document/jquery';
import { widgets } from '#workspace/widgets/widgets';

interface Switch {
  sourceWidgetId: string;
  targetWidgetId: string;
  /** Holds the source widget, if that is not in the elements that carry its id. */
  widgetContainer?: HTMLElement | JQuery;
  headerInd?: boolean;
}

interface View {
  /** Holds the widget's app. */
  viewConf?: Component;
}

/** Destroys the widget, so that even a late answer for it draws nothing. */
function endWidget(widgetId: string): void {
  const view = widgets.getWidget(widgetId)?.widgetObject.widgetObject as View | undefined;
  view?.viewConf?.destroy();
}

/** Shows another widget in the place of one. */
export function switchWidget(change: Switch): void {
  const { sourceWidgetId, targetWidgetId, widgetContainer, headerInd } = change;
  const places = `[data-widgetid="${CSS.escape(sourceWidgetId)}"]`;
  const place = $((widgetContainer ?? places) as HTMLElement);
  endWidget(sourceWidgetId);
  place.empty().attr('data-widgetid', targetWidgetId);
  if (!vq.lib.app) return;
  new vq.lib.app({
    elem: place,
    WIDGET_ID: targetWidgetId,
    PORTLET_REQ: true,
    WGT_HEADER_IND: headerInd ? 'Y' : 'N',
  });
}
