import type { AppMVRegistry } from '#core/communication/appMVRegistry';
import type { MaskedElement } from '#core/needs';
import { settingHolder, unset } from '../../preferences/settingHolder';

/** What a binding's components offer to the code that finds them here. */
export interface ScreenComponent {
  itemId?: string;
  el?: MaskedElement;
  /** Where the current layout's widgets register. */
  getWidgetContainer?(): { appMVRegistry?: AppMVRegistry } | undefined;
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
}

export interface LayoutManager {
  getContainer?(): unknown;
  switchLayout?(layoutId: string, data?: unknown): void;
}

export interface AppDock {
  showAppDock?(): void;
  hideAppDock?(): void;
  addAppItem?(item: unknown): void;
  removeApp?(widgetId: string): void;
  cleanDock?(): void;
}

/** What the shells tell about themselves and about the place on screen. */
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
  /** False while the widgets of the place that is left are taken down. */
  getWorkspaceChangeAcceptable: true,
  /** True while the landing page takes the place of a workspace. */
  isCardMasterScreen: false,
});
