import { Observable } from '#core/events/observable';
import { publish } from '#core/registries/publish';

export interface ClosedWidget {
  id: string;
  label: string;
  /** The layout to which the widget returns. */
  LAYOUT_ID?: string;
}

export type AppDockItem = ClosedWidget | { isHomeIcon: 'Y' };

/** A workspace. The entry without an index opens the designer. */
export interface VarnelDockItem {
  varnelId: string;
  varnelLabel: string;
  varnelIndex?: number;
}

declare global {
  var VCDM: DockModel;
}

/** Holds what is not on the screen: the closed apps of the current layout, and the workspaces. */
export class DockModel extends Observable {
  declare private apps: AppDockItem[];
  declare private workspaces: VarnelDockItem[];

  constructor() {
    super();
    this.addEvents('appdocked', 'appclosed', 'appundocked', 'removeall');
    this.apps = [];
    this.workspaces = [];
  }

  getInstance(): this {
    return this;
  }

  /** Raises events for the removal of the old icons and for the new ones. */
  populateAppDockModel(items: AppDockItem[]): void {
    this.emptyAppDock();
    for (const item of items) this.dock(item);
  }

  /** Adds one more app to the dock, which may highlight it. */
  addIconToAppDockModel(item: AppDockItem): void {
    this.dock(item);
    this.raiseEvent('appclosed', item);
  }

  removeIconFromAppDock(id: string): void {
    const position = this.apps.findIndex((item) => 'id' in item && item.id === id);
    if (position < 0) return;
    this.apps.splice(position, 1);
    this.raiseEvent('appundocked', id);
  }

  emptyAppDock(): void {
    this.apps = [];
    this.raiseEvent('removeall');
  }

  getAppDockItems(): AppDockItem[] {
    return this.apps;
  }

  addToVarnelDockModel(item: VarnelDockItem): void {
    this.workspaces.push(item);
  }

  getVarnelDockItems(): VarnelDockItem[] {
    return this.workspaces;
  }

  private dock(item: AppDockItem): void {
    this.apps.push(item);
    this.raiseEvent('appdocked', item);
  }
}

export const VCDM = new DockModel();

publish('vq.core.dock.model', DockModel);
globalThis.VCDM = VCDM;
