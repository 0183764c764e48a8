/*
 * Gives scripts a global function that hides a widget, if found, in hybrid mode.
 */
import { needs } from '#core/needs';
import { widgets } from '#workspace/widgets/widgets';

function hideWidgetOnHybridOnly({ WIDGET_ID }: { WIDGET_ID: string }): void {
  if (needs.isHybrid) widgets.getWidget(WIDGET_ID)?.hide();
}

Object.assign(globalThis, { hideWidgetOnHybridOnly });
