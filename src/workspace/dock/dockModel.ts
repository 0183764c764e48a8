import { Observable } from '#core/events/observable';
import { publish } from '#core/registries/publish';

export interface ClosedWidget {
  id: string;
  label: string;
  /** The widget comes back into this layout. */
  LAYOUT_ID?: string;
}

export type AppDockItem = ClosedWidget | { isHomeIcon: 'Y' };

/** A workspace, or without an index the entry that opens the designer. */
export interface VarnelDockItem {
  varnelId: string;
  varnelLabel: string;
  varnelIndex?: number;
}

declare global {
  var VCDM: DockModel;
}

/** Holds what is not on screen: the closed apps of the current layout, and the workspaces. */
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

  /** Listeners see the old icons go and the new ones come. */
  populateAppDockModel(items: AppDockItem[]): void {
    this.emptyAppDock();
    for (const item of items) this.dock(item);
  }

  /** Docks one more app. A dock may draw the user's eye to it. */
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
