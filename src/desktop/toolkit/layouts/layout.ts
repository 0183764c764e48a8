import { runSafely } from '#core/log/runSafely';
import { apply } from '#core/values/copy';
import { isString } from '#core/values/kinds';
import type { Component } from '../base/component';
import type { Container } from '../base/container';

type LayoutClass = new (settings?: object) => Layout;

const layouts = new Map<string, LayoutClass>();

/** Adds a layout, or replaces the one of that name. */
export function registerLayout(name: string, layout: LayoutClass): void {
  layout.prototype.name = name;
  layouts.set(name, layout);
}

/** Returns a new layout for one container. */
export function createLayout(layout: string | Layout = 'plain', settings?: object): Layout {
  if (!isString(layout)) return layout;
  const Made = layouts.get(layout);
  if (!Made) throw new Error(`No layout is registered as "${layout}".`);
  return new Made(settings);
}

/**
 * Prepares a container for the styles, which do the layout. It sets the class that they know, and turns the settings
 * of the container and its children into custom properties.
 */
export class Layout {
  declare name: string;
  declare container: Container;

  constructor(settings?: object) {
    apply(this, settings);
  }

  setContainer(container: Container): void {
    this.container = container;
  }

  run(): void {
    const { container, name } = this;
    const { contentElement, items, drawAll } = container;
    contentElement.classList.add(`vq-layout-${name}`);
    [...items].forEach((child, position) => {
      if (drawAll || child.rendered || this.isShown(child)) {
        this.renderItem(child, position, contentElement);
      }
    });
    runSafely(() => this.arrange());
  }

  /** Says whether the user can see a child. A hidden one is drawn when it first shows. */
  isShown(_child: Component): boolean {
    return true;
  }

  /** Draws the child at its position, or moves it there, and lets it lay out. */
  renderItem(child: Component, position: number, into: HTMLElement): void {
    const before = this.nodeAfter(position, into);
    if (!child.rendered) {
      child.render(into, before);
      return;
    }
    const box = this.boxOf(child);
    if (box !== before) into.insertBefore(box, before);
    child.doLayout();
  }

  /** Writes the custom properties that the styles read. */
  protected arrange(): void {}

  /**
   * Writes the custom properties of each drawn child. All have to be written, since a missing one would be inherited
   * from an outer container.
   */
  protected describe(properties: (child: Component) => Record<string, string>): void {
    for (const child of this.container.items) {
      for (const [name, value] of Object.entries(properties(child))) {
        if (child.element) this.boxOf(child).style.setProperty(name, value);
      }
    }
  }

  /** Returns the child's element in the container, or the frame that some layouts put around it. */
  protected boxOf(child: Component): HTMLElement {
    return child.element;
  }

  /** Returns the node before which the child at a position belongs. */
  protected nodeAfter(position: number, into: HTMLElement): ChildNode | null {
    const earlier = this.container.items
      .slice(0, position)
      .findLast((child) => child.rendered && this.boxOf(child).parentElement === into);
    return earlier ? this.boxOf(earlier).nextSibling : into.firstChild;
  }
}

class PlainLayout extends Layout {}

registerLayout('plain', PlainLayout);
