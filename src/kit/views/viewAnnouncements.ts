import { MessageBus } from '#core/bus/messageBus';
import { Observable } from '#core/events/observable';
import { VWEC } from '#core/registries/widgetEvents';
import type { WidgetOwner } from '#workspace/contract/widgetApp';
import { launchState } from '../layouts/launchState';

/** A view, or the frame that keeps the mark for it. */
export interface FirstDrawing {
  /** This is true until the widget has announced that it is on the screen. */
  widgetInitialized?: boolean;
}

interface DrawnView {
  widgetId: string;
  viewConf: WidgetOwner;
  elem: unknown;
}

/** Raises "firstdrawing" for each widget, for code that waits until the user sees something. */
export const announcements = new Observable();

/** Comes once in the life of a widget, however often it is drawn. */
export function announceFirstDrawing(
  mark: FirstDrawing,
  { viewConf, elem }: Pick<DrawnView, 'viewConf' | 'elem'>,
): void {
  if (!mark.widgetInitialized) return;
  mark.widgetInitialized = false;
  viewConf.raiseEvent(VWEC.WIDGET_RENDERED, { elem });
  announcements.raiseEvent('firstdrawing');
}

/** A launch on its way to the widget goes on as soon as there is something to see. */
export function announceToLaunch(widgetId: string, renderer: Pick<DrawnView, 'elem'>): void {
  if (!launchState.widgetId || launchState.widgetId !== widgetId) return;
  MessageBus.publish('WIDGET_RENDERED', { renderer, elem: renderer.elem });
}

/** Raises the events that follow each drawing of a view, as soon as its markup is in place. */
export function announceDrawing(view: DrawnView & FirstDrawing, details?: object): void {
  const { widgetId, viewConf, elem } = view;
  viewConf.raiseEvent(VWEC.AFTER_TEMPLATE_LOAD, { elem, ...details });
  announceFirstDrawing(view, view);
  announceToLaunch(widgetId, view);
}
