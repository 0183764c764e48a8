import { apply } from '#core/values/copy';
import { isString } from '#core/values/kinds';
import type { Component, ComponentSettings } from '../base/component';
import type { Container } from '../base/container';
import { createScrollButton } from '../base/scrollButton';
import { moveFocus } from '../keys/moveFocus';
import { createTabHandle, updateHandle } from './tabHandle';

/** Settings of the strip's element. */
export interface StripSettings {
  id?: string;
  /** One or more classes. The class "hide-header" hides the strip. */
  cls?: string;
  style?: ComponentSettings['style'];
}

/** The events of a tab at which its handle is updated. */
const changes = ['titlechange', 'show', 'hide', 'enable', 'disable'];

function createBox(className: string): HTMLElement {
  const box = document.createElement('div');
  box.className = className;
  return box;
}

/** The handles of the tabs in one line. When they have no room, the line scrolls, and has two buttons for that. */
export class TabStrip {
  readonly element = createBox('vq-tab-strip');
  /** An element after the last tab, which stays in sight while the strip scrolls. */
  readonly end = createBox('vq-tab-strip-end');
  private readonly scroller = createBox('vq-tab-scroller');
  private readonly list = createBox('vq-tab-list');
  private readonly handles = new Map<Component, HTMLButtonElement>();
  private openTab?: Component;

  constructor(
    private readonly tabs: Container,
    private readonly open: (tab: Component) => void,
  ) {
    const { element, end, scroller, list } = this;
    list.role = 'tablist';
    scroller.append(list);
    const [back, on] = (['back', 'on'] as const).map((way) =>
      createScrollButton(tabs, scroller, way),
    );
    element.append(scroller, end, back as Node, on as Node);
    tabs.listen(list, 'keydown', (event) => {
      moveFocus(event, this.handles.values(), { isRow: true });
    });
    const observer = new ResizeObserver(() => this.checkRoom());
    for (const part of [element, end, list]) observer.observe(part);
    tabs.own(() => observer.disconnect());
  }

  dress({ id, cls = '', style }: StripSettings): void {
    const { element } = this;
    if (id) element.id = id;
    element.className += ` ${cls}`;
    if (isString(style)) element.style.cssText = style;
    else apply(element.style, style);
  }

  /** Shows the tabs in their order, and which one is open. */
  update(openTab = this.openTab): void {
    const { tabs, list, handles } = this;
    for (const tab of handles.keys()) if (!tabs.items.includes(tab)) this.drop(tab);
    tabs.items.forEach((tab, position) => {
      const handle = handles.get(tab) ?? this.add(tab);
      updateHandle(handle, tab, tab === openTab);
      const there = list.children[position] ?? null;
      if (there !== handle) list.insertBefore(handle, there);
    });
    if (openTab === this.openTab) return;
    this.openTab = openTab;
    this.scrollToOpenTab();
  }

  private add(tab: Component): HTMLButtonElement {
    const handle = createTabHandle(tab);
    this.handles.set(tab, handle);
    this.tabs.listen(handle, 'click', () => this.open(tab));
    for (const event of changes) tab.on(event, this.refresh);
    return handle;
  }

  private drop(tab: Component): void {
    for (const event of changes) tab.off(event, this.refresh);
    this.handles.get(tab)?.remove();
    this.handles.delete(tab);
  }

  private readonly refresh = () => this.update();

  private checkRoom(): void {
    const { element, end, list } = this;
    const isTooLong = list.offsetWidth + end.offsetWidth > element.clientWidth;
    element.classList.toggle('x-tab-scrolling', isTooLong);
    this.scrollToOpenTab();
  }

  private scrollToOpenTab(): void {
    const handle = this.openTab && this.handles.get(this.openTab);
    if (!handle) return;
    const [tab, room] = [handle.getBoundingClientRect(), this.scroller.getBoundingClientRect()];
    this.scroller.scrollLeft +=
      Math.min(tab.left - room.left, 0) + Math.max(tab.right - room.right, 0);
  }
}
