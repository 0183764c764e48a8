import { widgetOf, windowOf } from '../forms/formParts';

const closers = new WeakMap<Element, () => void>();

/** Every window for forms tells how code closes it, since scripts keep the windows that they open to themselves. */
export function noteWindow(element: Element, close: () => void): void {
  closers.set(element, close);
}

/** Returns the function that closes the window of a form. What stands in a widget has none, even if the widget has. */
export function closerAround(form: Element): (() => void) | undefined {
  const window = windowOf(form);
  const widget = widgetOf(form);
  return window && !(widget && window.contains(widget)) ? closers.get(window) : undefined;
}
