import type { Component } from '../../toolkit/base/component';
import { byId } from '../../toolkit/base/componentTable';

/**
 * Gives the focus of a frame that closes to its neighbour on the page. Otherwise the next key would start from
 * the top of the page.
 */
export function passFocusOn({ element }: Component): void {
  if (!element?.contains(document.activeElement)) return;
  const frames = [...document.querySelectorAll('.x-portlet')].filter((one) =>
    one.checkVisibility(),
  );
  const position = frames.indexOf(element);
  const neighbour = frames[position + 1] ?? frames[position - 1];
  if (neighbour) {
    byId(neighbour.id)?.focus();
    return;
  }
  const place = element.closest<HTMLElement>('.vq-widgetcontainer');
  if (!place) return;
  place.tabIndex = -1;
  place.focus();
}
