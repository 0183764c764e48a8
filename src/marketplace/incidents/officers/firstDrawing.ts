import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { htmlDecode } from '#core/values/texts';
import { widgets } from '#workspace/widgets/widgets';
import { dashboardChoice } from './dashboardChoice';

/** The widgets stand below one another, so the user may not see that one has changed. */
export const scrollToWidget = (widgetId: string): void =>
  document.querySelector(`[data-widgetid$="${widgetId}"]`)?.scrollIntoView({ block: 'nearest' });

/** The id of the widget that the user has opened with a tap. */
let awaitedId: string | undefined;

export function scrollWhenDrawn(widgetId: string): void {
  awaitedId = widgetId;
}

/** Gives a widget its title, which also names the officer whose incidents it shows. */
export function nameWidget(widgetId: string, title: string): void {
  const { officerName } = dashboardChoice();
  widgets
    .getWidget(widgetId)
    ?.setTitle(officerName ? `${title} - ${htmlDecode(officerName)}` : title);
}

export function onFirstDrawing(widgetId: string, title: () => string): void {
  VWEH.registerHandler(widgetId, VWEC.WIDGET_RENDERED, () => {
    nameWidget(widgetId, title());
    if (awaitedId !== widgetId) return;
    awaitedId = undefined;
    scrollToWidget(widgetId);
  });
}
