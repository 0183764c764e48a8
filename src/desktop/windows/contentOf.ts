import { isNumber, isString } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';

/**
 * Returns what a caller that serves all bindings has drawn for a window. It is undefined for the toolkit's own
 * components, and their settings.
 */
export function contentOf(given: unknown): JQuery | undefined {
  if (isString(given) || isNumber(given)) {
    return $('<div class="vq-window-text">').html(cleanMarkup(String(given)));
  }
  if (given instanceof Element) return $(given as HTMLElement);
  return given instanceof $ ? (given as JQuery) : undefined;
}
