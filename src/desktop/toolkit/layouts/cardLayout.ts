import type { Component } from '../base/component';
import { Layout, registerLayout } from './layout';
import './layouts.css';

/** Shows one child at a time. The settings may name the first by its position or item id. */
export class CardLayout extends Layout {
  activeChild?: Component | number | string;
  /** The child that has got the event of being active, and will get the one of its end. */
  private shownChild?: Component;

  /** Shows a child, unless it shows already. Before the drawing it only chooses the first one. */
  showChild(key: Component | number | string): void {
    const child = this.container.getComponent(key);
    if (!child || child === this.activeChild) return;
    const { shownChild } = this;
    this.shownChild = undefined;
    shownChild?.fireEvent('deactivate', shownChild);
    this.activeChild = child;
    this.container.doLayout();
  }

  getActiveChild(): Component | undefined {
    const { activeChild, container } = this;
    const { items } = container;
    if (!items.length) return undefined;
    return container.getComponent(activeChild ?? 0) ?? items[0];
  }

  override run(): void {
    const child = this.getActiveChild();
    this.activeChild = child;
    super.run();
    if (child === this.shownChild) return;
    this.shownChild = child;
    child?.fireEvent('activate', child);
  }

  override isShown(child: Component): boolean {
    return child === this.activeChild;
  }

  protected override arrange(): void {
    for (const child of this.container.items) {
      child.element?.classList.toggle('vq-away', child !== this.activeChild);
    }
  }
}

registerLayout('card', CardLayout);
