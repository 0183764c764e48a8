import { controlAt } from '../markup/controls';

/** A widget, in each binding. On touch screens, a form that a button has opened covers the widgets. */
const widget =
  '[data-widgetid], [data-item-type="multi-view"], .app-Container, .wux-app, .form-container';
/** A menu that holds more than entries has the role of a dialog, and says by this attribute that it is none. */
const window = '[role="dialog"]:not([data-menu]), dialog';

/** Returns the widget around a form, which may have buttons of the form. */
export const widgetOf = (element: Element): Element | null => controlAt(element, widget);

/**
 * Returns the widget from which a press may send something. On web pages that can be any widget. They don't count as
 * forms, since a press there may also be a step that leads away.
 */
export const senderOf = (element: Element): Element | null =>
  widgetOf(element) ?? controlAt(element, '.web-widget');

export const windowOf = (element: Element): Element | null => controlAt(element, window);

/** Returns what has opened over a widget: a window, or on touch screens a form that covers the page. */
export const coverOf = (element: Element): Element | null =>
  windowOf(element) ?? controlAt(element, '.form-container');

/** Returns what shows a widget in a pop-up: a part of that on web pages, and the whole window on the desktop. */
export const widgetPopupOf = (element: Element): Element | null =>
  controlAt(element, '.widget-popup');

/** Returns the frame with the buttons of a form that has opened over a widget. The phone has its own. */
export const formFrameOf = (element: Element): Element | null =>
  controlAt(element, '.form-container, .vq-form-container');
