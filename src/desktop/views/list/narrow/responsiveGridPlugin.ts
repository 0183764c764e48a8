import { leaving } from '#core/leaving/leaving';
import { publish } from '#core/registries/publish';
import { systemPreferences } from '#metadata/preferences/preferences';
import { type Component, type Plugin, registerPlugin } from '../../../toolkit/base/component';
import { Emitter } from '../../../toolkit/base/emitter';
import { ListGrid } from '../grid/listGrid';
import type { ListGridView } from '../grid/listGridView';
import { chooseValues } from './narrowColumns';
import { NarrowMenu } from './narrowMenu';

/** The width that a narrow grid needs for its scroll bar and the frame of the cells. */
const spareWidth = 20;

/** Draws rows of another height, and keeps the first one in sight where it is. */
function keepFirstRowWhile(view: ListGridView, draw: () => void): void {
  const header = view.header.element;
  const edge = Math.ceil(header.getBoundingClientRect().bottom);
  const first =
    view.getScrollState().top > 0 &&
    [...view.element.querySelectorAll<HTMLElement>('tr[data-row-index]')].find(
      (line) => line.getBoundingClientRect().bottom > edge,
    );
  draw();
  const line = first && view.getRow(Number(first.dataset.rowIndex));
  if (line) view.restoreScroll({ left: 0, top: line.offsetTop - header.offsetHeight });
}

/** Lets a grid show each record in one cell while there is no room for its columns. */
export class ResponsiveGridPlugin implements Plugin {
  /** The listeners of a narrow grid. They end when it is wide again. */
  private following?: Emitter;

  init(component: Component): void {
    if (!(component instanceof ListGrid) || !component.view) return;
    const isOn = String(systemPreferences.getResponsiveGridInd()) === 'true';
    if (!component.responsivecm || !isOn) return;
    const grid = component;
    const menu = new NarrowMenu(grid);
    grid.on('bodyresize', this.bodyresize, this);
    // The browser reports the first size only after the grid has been drawn with all of its columns.
    grid.on('render', () => this.bodyresize(grid, grid.getWidth()));
    // By now, nothing may stand in the rows any more.
    grid.listen(grid.store, 'load', () => this.bodyresize(grid, grid.getWidth()));
    grid.listen(grid.view, 'beforeheadermenu', (_column: number, anchor: Element) => {
      if (!grid.view.isResponsiveGrid) return true;
      menu.open(anchor);
      return false;
    });
    grid.own(() => this.following?.destroy());
  }

  bodyresize(grid: ListGrid, width: number, _height?: number): void {
    const { responsivecm: narrow, cm, view } = grid;
    // A hidden grid has no width.
    if (!narrow || !width) return;
    const limit = Number.parseInt(String(systemPreferences.getResponsiveGridPercent()), 10);
    const isNarrow = width < limit;
    if (isNarrow) chooseValues(narrow, cm);
    const isResponsiveGrid = isNarrow && Boolean(narrow.isResponsive);
    if (isResponsiveGrid) narrow.setWidth(0, width - spareWidth);
    if (isResponsiveGrid === Boolean(view.isResponsiveGrid)) return;
    // The change would cost what the user has entered into the rows, so it waits for the next load.
    if (grid.rendered && leaving.holdsEntries(grid.element)) return;
    view.isResponsiveGrid = isResponsiveGrid;
    this.following?.destroy();
    this.following = isResponsiveGrid ? this.follow(grid) : undefined;
    if (grid.rendered) keepFirstRowWhile(view, () => view.rebind());
  }

  /** Updates the narrow grid when the server has renamed columns or code has hidden some. */
  private follow(grid: ListGrid): Emitter {
    const following = new Emitter();
    let cancel: (() => void) | undefined;
    for (const event of ['configchange', 'headerchange', 'hiddenchange']) {
      following.listen(grid.cm, event, () => {
        cancel?.();
        cancel = following.later(0, () => {
          if (grid.responsivecm) chooseValues(grid.responsivecm, grid.cm);
          grid.view.refresh();
        });
      });
    }
    return following;
  }
}

registerPlugin('responsiveGridPlugin', ResponsiveGridPlugin);
publish('vq.listview.ResponsiveGridPlugin', ResponsiveGridPlugin);
