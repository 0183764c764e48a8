import { ux } from '../ux';
import { Dock, type DockSettings } from './dock';
import type { DockKind } from './dockItems';

const widgets: DockKind = {
  itemClass: 'ux-fisheye-menu-item',
  holderClass: 'excatlogiconholder',
  labelClass: 'catlwidgetlabel',
  pictureClasses: (iconCls) => `excatalogiconDefault wgticon${iconCls}`,
  holdsWidgets: true,
};

const workspaces: DockKind = {
  itemClass: 'app-ux-fisheye-menu-item',
  holderClass: 'appwsiconholder',
  labelClass: 'appwslabel',
  pictureClasses: (iconCls) => `appwsiconDefault ${iconCls}`,
  holdsWidgets: false,
};

const createDock = (kind: DockKind) =>
  class extends Dock {
    override construct(settings: DockSettings): void {
      this.kind = kind;
      super.construct(settings);
    }
  };

/** Shows the widgets that the user has closed, and puts them back. */
export const FisheyeMenu = createDock(widgets);

/** Shows the workspaces. Its owner adds them. */
export const FisheyeMenuWorkspace = createDock(workspaces);

declare global {
  interface VqUx {
    FisheyeMenu: typeof FisheyeMenu;
    FisheyeMenuWorkspace: typeof FisheyeMenuWorkspace;
  }
}

Object.assign(ux, { FisheyeMenu, FisheyeMenuWorkspace });
