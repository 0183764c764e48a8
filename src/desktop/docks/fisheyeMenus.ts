/*
 * Makes three docks that differ only in their kind, which holds the classes, margins and sizes
 * that the shared Dock reads. Each class sets its kind and then hands over to Dock's construct.
 * All three are put on ux, and Tabletop is also published under a name of its own.
 */
import { publish } from '#core/registries/publish';
import { ownGlobal } from '#core/values/ownGlobal';
import { ux } from '../ux';
import { Dock, type DockSettings } from './dock';
import type { DockKind } from './dockItems';

const widgets: DockKind = {
  itemClass: 'ux-fisheye-menu-item',
  holderClass: 'excatlogiconholder',
  labelClass: 'catlwidgetlabel',
  pictureClasses: (iconCls) => `excatalogiconDefault wgticon${iconCls}`,
  holdsWidgets: true,
  ownerMargin: 100,
};

const workspaces: DockKind = {
  itemClass: 'app-ux-fisheye-menu-item',
  holderClass: 'appwsiconholder',
  labelClass: 'appwslabel',
  pictureClasses: (iconCls) => `appwsiconDefault ${iconCls}`,
  holdsWidgets: false,
  ownerMargin: 100,
};

const tabletop: DockKind = {
  itemClass: 'app-ux-fisheye-menu-item',
  holderClass: 'catalog_icon_holder',
  labelClass: 'tabletopwslabel',
  // The class "a" becomes "tabletop-a" for a link and "TTL-a" for an icon.
  pictureClasses: (iconCls, isLink) =>
    `tabletopwsiconDefault ${isLink ? 'tabletop' : 'TTL'}-${iconCls}`,
  holdsWidgets: true,
  stripClass: 'ttc-mid',
  stripHeight: 80,
  ownerMargin: 40,
  // As a getter, this reads titemwidth anew for each dock that is constructed. A width that is
  // missing, 0 or not a number becomes 90.
  get sizes() {
    const itemWidth = Number(ownGlobal('titemwidth')) || 90;
    return { itemWidth, curveHeight: 44, defaultPadding: 10, padding: 20, rowHeight: 36 };
  },
};

const createDock = (kind: DockKind) =>
  class extends Dock {
    override construct(settings: DockSettings): void {
      // Dock's construct reads the sizes of the kind at once, so this has to come first.
      this.kind = kind;
      super.construct(settings);
    }
  };

/** Shows the widgets that the user has closed, and opens them again. */
export const FisheyeMenu = createDock(widgets);

/** Shows the workspaces. Its owner adds them. */
export const FisheyeMenuWorkspace = createDock(workspaces);

/** Shows workspaces and closed widgets in one row. */
export const Tabletop = createDock(tabletop);

declare global {
  /** The page of an installation may set the width of an item. */
  var titemwidth: number | undefined;
  interface VqUx {
    FisheyeMenu: typeof FisheyeMenu;
    FisheyeMenuWorkspace: typeof FisheyeMenuWorkspace;
    TabletopMenuWorkspace: typeof Tabletop;
  }
}

Object.assign(ux, { FisheyeMenu, FisheyeMenuWorkspace, TabletopMenuWorkspace: Tabletop });
publish('vq.ui.Tabletop', Tabletop);
