import type { Component } from '../base/component';
import { createPicture } from '../base/picture';

/** Settings of the children that the tabs read. */
export interface TabSettings {
  title?: string;
  iconCls?: string;
  /** Classes of the handle. */
  tabCls?: string;
}

/** The button that opens a tab. */
export function createTabHandle(child: Component & TabSettings): HTMLButtonElement {
  const { id, itemId = id, iconCls, tabCls = '' } = child;
  const handle = document.createElement('button');
  handle.type = 'button';
  handle.role = 'tab';
  handle.id = `${id}-tab`;
  handle.dataset.tabId = itemId;
  handle.className = `vq-tab ${tabCls}`.trim();
  if (iconCls) handle.append(createPicture(iconCls));
  handle.append(document.createElement('span'));
  return handle;
}

/** Shows the state of the child. It also tells screen readers which panel belongs to the handle. */
export function updateHandle(
  handle: HTMLButtonElement,
  { title = '', hidden, disabled, element, id }: Component & TabSettings,
  isOpen: boolean,
): void {
  (handle.lastElementChild as Element).textContent = title;
  handle.disabled = Boolean(disabled);
  handle.classList.toggle('x-hidden', Boolean(hidden));
  handle.ariaSelected = String(isOpen);
  handle.tabIndex = isOpen ? 0 : -1;
  if (!element) return;
  handle.setAttribute('aria-controls', id);
  element.setAttribute('aria-labelledby', handle.id);
  element.role = 'tabpanel';
}
