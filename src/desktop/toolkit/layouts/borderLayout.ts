import type { Component } from '../base/component';
import type { PanelLike } from '../panel/panelTypes';
import { BorderSide, isSide } from './borderSide';
import { Layout, registerLayout } from './layout';
import './borderLayout.css';

/** Lays children around a centre. Each names its `region`: "north", "south", "west", "east" or "center". */
class BorderLayout extends Layout {
  declare private sides?: Map<Component, BorderSide>;

  protected override arrange(): void {
    const { items, contentElement } = this.container;
    const centre = items.find(({ region = 'center' }) => region === 'center');
    this.sides ??= new Map();
    for (const [child, side] of this.sides) {
      if (items.includes(child)) continue;
      side.end();
      this.sides.delete(child);
    }
    for (const child of items) {
      const { element, region = 'center' } = child;
      element.style.gridArea = region;
      element.dataset.region = region;
      if (!isSide(child) || this.sides.has(child)) continue;
      this.sides.set(child, new BorderSide(child as PanelLike, contentElement, centre));
    }
  }
}

registerLayout('border', BorderLayout);
