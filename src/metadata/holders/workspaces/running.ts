import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import type { MaskedElement } from '#core/needs';
import { settingHolder, unset } from '../../preferences/settingHolder';

/** Code that finds a binding's component here may use these members. */
export interface ScreenComponent {
  itemId?: string;
  el?: MaskedElement;
  /** Returns the container in which the current layout's widgets register. */
  getWidgetContainer?():
    | { appMVRegistry?: AppMVRegistry; addApps?(widgetId: string, layoutId?: string): void }
    | undefined;
}

export interface WorkspaceTab extends ScreenComponent {
  title?: string;
}

export interface WorkspaceManager {
  getContainer?(): unknown;
  switchWorkspace?(workspaceId: string, data?: unknown): void;
  /** Only the desktop keeps a tab for each workspace. */
  items?: WorkspaceTab[];
  getActiveTab?(): WorkspaceTab | null | undefined;
  activate?(itemId: string): void;
}

export interface LayoutManager {
  getContainer?(): unknown;
  switchLayout?(layoutId: string, data?: unknown): void;
}

/** Stands for a closed widget, or for the way back to the landing page. */
export interface DockItem {
  ITEM_ID: string;
  ITEM_TITLE: string;
  LAYOUT_ID?: string;
}

export interface AppDock {
  showAppDock?(): void;
  hideAppDock?(): void;
  addAppItem?(items: DockItem[]): void;
  removeApp?(widgetId: string): void;
  cleanDock?(): void;
}

/** The shells record here what they have built, and which place is on screen. */
export const running = settingHolder({
  getDevice: unset<string>(),
  getControllerUrl: unset<string>(),
  getContextRoot: unset<string>(),
  getWorkspaceManager: unset<WorkspaceManager>(),
  getLayoutManager: unset<LayoutManager>(),
  getWorkspaceComponent: unset<ScreenComponent>(),
  getAppDock: unset<AppDock>(),
  getContainerChildWgtMD: unset<unknown[]>(),
  getCurrentWorkspaceId: '',
  getCurrentWorkspace: unset<ScreenComponent>(),
  getCurrentLayoutId: '',
  getCurrentLayoutObj: unset<ScreenComponent>(),
  /** This is false while the widgets of the place that is left are taken down. */
  getWorkspaceChangeAcceptable: true,
  /** This is true while the landing page takes the place of a workspace. */
  isCardMasterScreen: false,
});
