import { MessageBus } from '#core/bus/messageBus';
import { Observable } from '#core/events/observable';
import { VWEC } from '#core/registries/widgetEvents';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import { launchState } from '../layouts/launchState';

/** The flag is a member of a view, or of the frame that keeps it for the view. */
export interface FirstDrawing {
  /** True until the widget has announced that it is on the screen. */
  widgetInitialized?: boolean;
}

interface DrawnView {
  widgetId: string;
  viewConf: WidgetOwner;
  elem: unknown;
}

/** Raises "firstdrawing" for each widget and landing page, for code that waits until the user sees something. */
export const announcements = new Observable();

/** Announces a widget only once, however often it is drawn. */
export function announceFirstDrawing(
  mark: FirstDrawing,
  { viewConf, elem }: Pick<DrawnView, 'viewConf' | 'elem'>,
): void {
  if (!mark.widgetInitialized) return;
  mark.widgetInitialized = false;
  viewConf.raiseEvent(VWEC.WIDGET_RENDERED, { elem });
  announcements.raiseEvent('firstdrawing');
}

/** A launch that waits for the widget continues as soon as the widget is visible. */
export function announceToLaunch(widgetId: string, renderer: Pick<DrawnView, 'elem'>): void {
  if (!launchState.widgetId || launchState.widgetId !== widgetId) return;
  MessageBus.publish('WIDGET_RENDERED', { renderer, elem: renderer.elem });
}

/** Raises the events that follow each drawing of a view, as soon as its markup is on the page. */
export function announceDrawing(view: DrawnView & FirstDrawing, details?: object): void {
  const { widgetId, viewConf, elem } = view;
  viewConf.raiseEvent(VWEC.AFTER_TEMPLATE_LOAD, { elem, ...details });
  announceFirstDrawing(view, view);
  announceToLaunch(widgetId, view);
}
