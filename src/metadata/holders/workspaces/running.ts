import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import type { MaskedElement } from '#core/needs';
import { settingHolder, unset } from '../../preferences/settingHolder';

/** The members of a binding's component that other code may use. */
export interface ScreenComponent {
  itemId?: string;
  el?: MaskedElement;
  /** True once the user has left it. The desktop keeps its workspaces. */
  hasEnded?: boolean;
  /** Returns the container that registers the current layout's widgets. */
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

/** A closed widget, or the entry that leads back to the landing page. */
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
  /** Shows a closed widget again in its layout. */
  reopen?(widgetId: string, layoutId?: string): void;
  cleanDock?(): void;
}

/** The bindings' shells store here what they have built, and what is on the screen. */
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
  /** False while the widgets of the previous workspace are removed. */
  getWorkspaceChangeAcceptable: true,
  /** True while the landing page is shown instead of a workspace. */
  isCardMasterScreen: false,
});
