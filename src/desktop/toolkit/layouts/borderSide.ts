/*
 * Gives a panel at the border its split bar and, from its first collapse on, a thin bar to stand
 * in its place. The panel's events all lead to `update`, which sets both bars from the panel's
 * present state and so can run at any time. Dragging goes the other way: the split bar takes its
 * limits from the panel and the centre at the start, and the panel gets its new size at the end.
 * The owner must call `end` once the panel leaves the layout, or the bars and listeners stay
 * behind.
 */
import { frameworkText } from '#core/texts/frameworkText';
import type { Component } from '../base/component';
import type { Container } from '../base/container';
import { Emitter } from '../base/emitter';
import { createIconButton } from '../base/iconButton';
import type { Panel } from '../panel/panel';
import { SplitBar, type SplitBarSettings } from '../splitting/splitBar';

/** The edge at which each region meets the centre. */
const innerEdges: Record<string, SplitBarSettings['edge']> = {
  north: 'bottom',
  south: 'top',
  west: 'end',
  east: 'start',
};

export const isSide = ({ region = '' }: Component): boolean => region in innerEdges;

/** A child at the border may have a split bar. A collapsed one leaves a thin bar with a button. */
export class BorderSide {
  private readonly life = new Emitter();
  private readonly splitBar?: SplitBar;
  private thinBar?: HTMLElement;

  constructor(
    private readonly panel: Panel & { split?: boolean },
    private readonly container: Container,
  ) {
    // Must come before the first `update`, which sets the classes of this bar.
    if (panel.split) this.splitBar = this.createSplitBar();
    for (const event of ['show', 'hide', 'titlechange', 'collapse', 'expand']) {
      this.life.listen(panel, event, () => this.update());
    }
    // No event tells of a panel that is collapsed from the start, so its thin bar is made here.
    this.update();
  }

  end(): void {
    this.splitBar?.destroy();
    this.thinBar?.remove();
    this.life.destroy();
  }

  private update(): void {
    const { hidden, collapsed, element, title = '' } = this.panel;
    // Only a panel that held the focus passes it on. A collapse from elsewhere leaves the focus
    // where it is.
    const hadFocus = element.contains(document.activeElement);
    this.splitBar?.element.classList.toggle('x-hidden', Boolean(hidden));
    // The hidden split bar keeps its room, so that the thin bar has the panel's distance to the centre.
    this.splitBar?.element.classList.toggle('vq-unseen', Boolean(collapsed));
    if (collapsed) this.thinBar ??= this.createThinBar();
    if (!this.thinBar) return;
    this.thinBar.classList.toggle('x-hidden', Boolean(hidden || !collapsed));
    const name = this.thinBar.querySelector('.x-collapsed-title');
    if (name) name.textContent = title;
    // The button that was pressed is hidden now, so the one in the thin bar gets the focus.
    if (collapsed && hadFocus) this.thinBar.querySelector('button')?.focus();
  }

  private createSplitBar(): SplitBar {
    const { panel, container } = this;
    const { region = '' } = panel;
    const edge = innerEdges[region] ?? 'end';
    const isAcross = edge === 'start' || edge === 'end';
    const bar = new SplitBar({ target: panel, edge });
    // Reads the sizes anew for each drag, since they may have changed after the last one.
    bar.on('start', () => {
      const centre = container.items.find((child) => !isSide(child));
      const [least, greatest, size, room = 0, kept] = isAcross
        ? [panel.minWidth, panel.maxWidth, panel.getWidth(), centre?.getWidth(), centre?.minWidth]
        : [
            panel.minHeight,
            panel.maxHeight,
            panel.getHeight(),
            centre?.getHeight(),
            centre?.minHeight,
          ];
      bar.minSize = Number(least) || 0;
      // The panel can grow only by what the centre can spare. With a panel of 200, a centre of 595
      // and a least width of 100 for the centre, the limit is 200 + 595 - 100 = 695, or the
      // panel's own maximum if that is smaller.
      bar.maxSize = Math.min(
        Number(greatest) || Number.POSITIVE_INFINITY,
        size + room - (Number(kept) || 0),
      );
    });
    bar.on('end', (_: SplitBar, size: number) => {
      if (isAcross) panel.setWidth(size);
      else panel.setHeight(size);
    });
    bar.element.style.gridArea = `${region}-bar`;
    container.contentElement.append(bar.element);
    return bar;
  }

  private createThinBar(): HTMLElement {
    const { panel, container } = this;
    const { region = '' } = panel;
    const bar = document.createElement('div');
    bar.className = 'vq-thin-bar';
    // Takes the grid area of the panel itself, whereas the split bar has one of its own, such as
    // `west-bar`.
    bar.style.gridArea = region;
    bar.dataset.region = region;
    const button = createIconButton('x-tool', '', frameworkText('LBL_EXPAND', 'Expand'));
    bar.append(button);
    if (region === 'south') {
      const title = document.createElement('span');
      title.className = 'x-collapsed-title';
      bar.prepend(title);
    }
    // Expands first, because the toggle can't take the focus while it is out of sight. The pressed
    // button is about to be hidden and would lose it.
    this.life.listen(button, 'click', () => {
      panel.expand();
      panel.tool('toggle')?.element?.focus();
    });
    container.contentElement.append(bar);
    return bar;
  }
}
