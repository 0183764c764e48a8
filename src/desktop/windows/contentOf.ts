import { isNumber, isString } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';

/**
 * Returns the content that code for all bindings has drawn for a window. It is undefined for components of the
 * toolkit, and for their settings.
 */
export function contentOf(given: unknown): JQuery | undefined {
  if (isString(given) || isNumber(given)) {
    return $('<div class="vq-window-text">').html(cleanMarkup(String(given)));
  }
  if (given instanceof Element) return $(given as HTMLElement);
  return given instanceof $ ? (given as JQuery) : undefined;
}
