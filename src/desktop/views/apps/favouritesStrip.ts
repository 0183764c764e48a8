/*
 * Keeps a row of icons and the panel around it at the width that the icons need. The strip follows
 * its own additions and removals and reports them to the nearest container panel above it. That
 * panel holds one width for each icon and takes their sum as its own.
 */
import type { Component } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import type { AppIcon } from './appIcon';
import { IconPanel } from './iconPanel';

/** As wide as its icons, which scroll with it. */
export class ContainerPanel extends Panel {
  declare private widths: Map<Component, number>;

  protected override derive(settings: object): object {
    const own = { itemId: 'container-panel', header: false, minWidth: '100%', layout: 'fit' };
    return { ...super.derive(settings), ...own };
  }

  override initComponent(): void {
    // The map has to exist before an icon reports its width.
    this.widths = new Map();
    super.initComponent();
  }

  get childAppsWidth(): number {
    return [...this.widths.values()].reduce((sum, width) => sum + width, 0);
  }

  /** Changes the width for an icon that is added ("A") or removed ("R"). */
  updateWidth(icon: Component, mode: 'A' | 'R'): void {
    const wrapper = icon.element.querySelector<HTMLElement>('.appicon-wrap');
    // Keyed by icon, so a repeated report replaces the old width. Icons of 80 and 60 pixels count
    // as 120 and 90, which makes 210.
    if (mode === 'R') this.widths.delete(icon);
    else this.widths.set(icon, (wrapper?.offsetWidth ?? 0) * 1.5);
    this.setWidth(this.childAppsWidth);
  }
}

/** The user's favourite apps in one row. */
export class FavouritesStrip extends IconPanel {
  override initComponent(): void {
    this.addClass('vq-app-strip');
    this.on('add', (_strip: unknown, icon: AppIcon) => this.follow(icon));
    this.on('beforeremove', (_strip: unknown, icon: AppIcon) => {
      this.getContainerPanel()?.updateWidth(icon, 'R');
    });
    super.initComponent();
  }

  getContainerPanel(): ContainerPanel | undefined {
    return this.findOwner(({ itemId }) => itemId === 'container-panel') as ContainerPanel;
  }

  private follow(icon: AppIcon): void {
    const widen = () => this.getContainerPanel()?.updateWidth(icon, 'A');
    // An icon that isn't drawn yet has no width to measure.
    if (icon.rendered) widen();
    else icon.on('afterrender', widen);
  }
}
