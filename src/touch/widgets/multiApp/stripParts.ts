/** Makes the strip for the heads of a container widget's children, and the room for their slots. */
export function createStrip(widgetId: string) {
  const wrapper = document.createElement('div');
  wrapper.id = `resp-tabs-list${1 + Math.floor(Math.random() * 10_000)}`;
  wrapper.className = 'respTabListLayer';
  const list = document.createElement('ul');
  list.className = 'resp-tabs-list';
  wrapper.append(list);
  const slots = document.createElement('div');
  slots.id = `${widgetId}_TAB_PARENT`;
  slots.className = `${widgetId}_TAB_PARENT resp-tabs-container vq-parent-app`;
  return { wrapper, list, slots };
}

export function createHead(childId: string, label: string, isFirst: boolean): HTMLElement {
  const head = document.createElement('li');
  head.id = `${childId}_CHILD_LIST`;
  head.className = `vq-childList ${childId}_CHILD_LIST`;
  head.classList.toggle('vq-initActivate', isFirst);
  head.textContent = label;
  return head;
}

export function createSlot(childId: string): HTMLElement {
  const slot = document.createElement('div');
  slot.id = `${childId}_CHILD_CONTAINER`;
  slot.className = `${childId}_CHILD_CONTAINER vq-child-app`;
  return slot;
}
