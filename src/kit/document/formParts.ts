import { controlAt } from './markup/controls';

/** A widget, in each binding. On touch screens, a form that a button has opened covers the widgets. */
const widget =
  '[data-widgetid], [data-item-type="multi-view"], .app-Container, .wux-app, .form-container';
/** The drawer with the workspaces has this role, too: a popover at the desk, and a panel on touch screens. */
const window = '[role="dialog"]:not([popover], .page-panel), dialog';

/** Returns the widget around a form, which may have buttons of the form. */
export const widgetOf = (element: Element): Element | null => controlAt(element, widget);

export const windowOf = (element: Element): Element | null => controlAt(element, window);
