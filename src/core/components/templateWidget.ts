import { LOGGER } from '../log/logger';
import { vq } from '../root';

export interface TemplateWidgetConfig {
  WIDGET_ID?: string;
  /** The widget is appended to this element or jQuery set. */
  baseElemToAppend?: { append(element: Element): unknown };
  elem?: Element;
}

declare global {
  interface VqUtil {
    element: { getElement: typeof getElement };
  }
}

/** Draws a widget into a new element, and appends that to the caller's element. */
function getElement(config?: TemplateWidgetConfig): void {
  const { WIDGET_ID, baseElemToAppend } = config ?? {};
  if (!config || !WIDGET_ID || !baseElemToAppend) return;
  const { layer: Layer, app: App } = vq.lib;
  if (!Layer || !App) {
    LOGGER.warn(`No binding is loaded that draws the widget ${WIDGET_ID}.`);
    return;
  }
  const outer = new Layer({ eleType: 'div', class: 'templateWidget' }).getLayer();
  const elem = new Layer({ eleType: 'div', class: `${WIDGET_ID}_TEMPLATE` }).getLayer();
  outer.append(elem);
  new App(Object.assign(config, { WIDGET_ID, elem }));
  baseElemToAppend.append(outer);
}

vq.util.element = { getElement };
