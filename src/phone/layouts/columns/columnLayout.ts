import { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { decode } from '#core/values/encoding';
import { proportionsOf, sidesOf } from '#kit/layouts/columns';
import { percentageToCell } from '#kit/layouts/gridCells';
import type { WidgetEntry } from '#metadata/holders/workspaces/definitions';
import type { Columns } from '#workspace/contract/containers';
import type { Handles } from './carousel';
import { CellSlides, WidgetSlides } from './carouselColumns';
import { element, widthOf } from './element';
import { NumberedCells } from './numberedCells';
import { SideColumns } from './sideColumns';

type WidgetPosition = Pick<WidgetEntry, 'POSITION' | 'BLOCK_POSITION'>;

interface Arrangement {
  columns: HTMLElement[];
  add(widget: Element, record: WidgetPosition): void;
}

declare global {
  interface VqLib {
    subworkspaceLayouts: typeof ColumnLayout;
  }
}

const layouts = ['N-COLUMN', 'STACK', 'TWO-COLUMN', 'THREE-COLUMN', 'CAROUSEL'] as const;

/** Arranges the widgets of one layout. Its item 0 is the row with the columns. */
export class ColumnLayout extends Component implements Columns {
  declare layout: string;
  declare LAYOUT_ID: string;
  layoutProportion?: string;
  /** The handles of a carousel, as JSON text. */
  layoutJsonConfig?: string;
  declare parent: HTMLElement;
  declare private arrangement: Arrangement;

  override initialize(): void {
    this.arrangement = this.arrange();
    const row = element('div', { class: 'row', ITEM_ID: this.layout }, ...this.arrangement.columns);
    this.addItem(row);
    this.parent.append(row);
  }

  createColComps(record: WidgetPosition, widget: Element): void {
    this.arrangement.add(widget, record);
  }

  private arrange(): Arrangement {
    const { layout, LAYOUT_ID } = this;
    const cells = percentageToCell(proportionsOf(layout, this.layoutProportion)) ?? [];
    const sides = sidesOf(layout);
    if (sides) return new SideColumns(sides, cells, LAYOUT_ID);
    if (layout !== 'CAROUSEL') {
      return new NumberedCells(
        cells.map((cell) => element('div', { class: widthOf(cell), 'data-layout-id': LAYOUT_ID })),
      );
    }
    const handles: Handles = this.layoutJsonConfig ? decode(this.layoutJsonConfig) : {};
    return cells.length > 1
      ? new CellSlides(cells.length, LAYOUT_ID, handles)
      : new WidgetSlides(LAYOUT_ID, handles);
  }
}

for (const COMP_TYPE of layouts) VLCR.registerCmp({ COMP_TYPE }, ColumnLayout);
vq.lib.subworkspaceLayouts = ColumnLayout;
