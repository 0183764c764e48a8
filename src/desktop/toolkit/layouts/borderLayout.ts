import type { Component } from '../base/component';
import type { Container } from '../base/container';
import type { Panel } from '../panel/panel';
import { BorderSide, isSide } from './borderSide';
import { Layout, registerLayout } from './layout';
import './borderLayout.css';

/** Lays children around a centre. Each names its `region`: "north", "south", "west", "east" or "center". */
class BorderLayout extends Layout {
  declare private sides: Map<Component, BorderSide>;

  override setContainer(container: Container): void {
    super.setContainer(container);
    this.sides = new Map();
    container.own(() => this.endSides(() => true));
  }

  /** Names the regions as soon as a child has its element, since it may ask for its height while it is drawn. */
  override renderItem(child: Component, position: number, into: HTMLElement): void {
    if (!child.rendered) child.on('render', () => this.nameRegions(), this, { single: true });
    super.renderItem(child, position, into);
  }

  protected override arrange(): void {
    const { items } = this.container;
    this.endSides((child) => !items.includes(child));
    this.nameRegions();
    for (const child of items) {
      const { element, region = 'center' } = child;
      if (!element) continue;
      element.dataset.region = region;
      if (!isSide(child) || this.sides.has(child)) continue;
      this.sides.set(child, new BorderSide(child as Panel, this.container));
    }
  }

  private nameRegions(): void {
    this.describe(({ region = 'center' }) => ({ '--region': region }));
  }

  private endSides(isOver: (child: Component) => boolean): void {
    for (const [child, side] of this.sides) {
      if (!isOver(child)) continue;
      side.end();
      this.sides.delete(child);
    }
  }
}

registerLayout('border', BorderLayout);
