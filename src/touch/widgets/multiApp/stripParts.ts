/*
 * Makes the elements of a container widget's strip and leaves it to the caller to join them; ids
 * come from the widget ids, so child A1 gets the head A1_CHILD_LIST and the slot
 * A1_CHILD_CONTAINER.
 */
import { element } from '#kit/document/element';
/** Makes the strip with the heads of a container widget's children, and the element for their slots. */
export function createStrip(widgetId: string) {
  // Ranges from 1 to 10000: a random 0 gives 1, and 0.99999 gives 10000.
  const wrapperId = `resp-tabs-list${1 + Math.floor(Math.random() * 10_000)}`;
  const list = element('ul', { class: 'resp-tabs-list' });
  const wrapper = element('div', { id: wrapperId, class: 'respTabListLayer' }, list);
  const id = `${widgetId}_TAB_PARENT`;
  const slots = element('div', { id, class: `${id} resp-tabs-container vq-parent-app` });
  return { wrapper, list, slots };
}

/**
 * ContainerWidget looks for vq-initActivate to find the head it opens at the start.
 */
export function createHead(childId: string, label: string, isFirst: boolean): HTMLElement {
  const id = `${childId}_CHILD_LIST`;
  const className = `vq-childList ${id}${isFirst ? ' vq-initActivate' : ''}`;
  return element('li', { id, class: className }, label);
}

export function createSlot(childId: string): HTMLElement {
  const id = `${childId}_CHILD_CONTAINER`;
  return element('div', { id, class: `${id} vq-child-app` });
}
