import type { Component } from '../../toolkit/base/component';
import { byId } from '../../toolkit/base/componentTable';

/** Gives the focus to the container of the frames, for when no frame can take it. */
export function focusContainer(container: Component | undefined): void {
  if (!container?.element) return;
  container.element.tabIndex = -1;
  container.focus();
}

/**
 * Moves the focus from a frame that closes to its neighbour on the page. Otherwise the next key would start from the
 * top of the page.
 */
export function passFocusOn(frame: Component, container?: Component): void {
  const { element } = frame;
  if (!element?.contains(document.activeElement)) return;
  const frames = [...document.querySelectorAll('.x-portlet')].filter((one) =>
    one.checkVisibility(),
  );
  const position = frames.indexOf(element);
  const neighbour = frames[position + 1] ?? frames[position - 1];
  if (neighbour) byId(neighbour.id)?.focus();
  else focusContainer(container);
}
