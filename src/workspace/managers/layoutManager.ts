/*
 * Creates the layout container of a workspace through the component registry, and later the widget
 * containers and the context app panel that belong to it. The manager puts itself into each layout
 * config, so the classes that the registry creates can call back into it. What was created last is
 * kept in fields, which the getters return without building anything.
 */
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type {
  ContextAppConfig,
  LayoutConfig,
  LayoutContainer,
  LayoutContainerConfig,
  LoadedLayoutConfig,
  LoadedWidgetsConfig,
  WidgetContainer,
} from '../contract/containers';

declare global {
  interface VqCore {
    LayoutManager: typeof LayoutManager;
  }
}

/** Builds the layouts of one workspace with the binding's classes. */
export class LayoutManager {
  layoutContainer: LayoutContainer | null;
  widgetContainer?: WidgetContainer;
  contextApp?: unknown;

  constructor(
    readonly initialConfig:
      | Omit<LayoutContainerConfig, 'layoutManager'>
      | Omit<LoadedLayoutConfig, 'layoutManager'>,
  ) {
    // This writes into the caller's object, so initialConfig carries layoutManager afterwards too.
    const config = Object.assign(initialConfig, { layoutManager: this });
    // The console would keep a logged object, and with it the elements of a workspace that has closed.
    LOGGER.info('config.layoutManager', workspaceMetadata.getCurrentWorkspaceId());
    // While the container is being created, the field is not set and workspaceMetadata has not yet
    // been given this manager. Code that runs during the creation must use config.layoutManager.
    this.layoutContainer = VLCR.createInstance({ COMP_TYPE: 'PARENT_LAYOUT_CONTAINER' }, config);
    workspaceMetadata.setLayoutManager(this);
  }

  getContainer(): LayoutContainer | null {
    return this.layoutContainer;
  }

  switchLayout(layoutId: string, data?: unknown): void {
    if (this.layoutContainer?.switchLayout) this.layoutContainer.switchLayout(layoutId, data);
    else {
      LOGGER.error("The current layoutContainer doesn't support switch layout. So doing nothing.");
    }
  }

  /** Builds the widget container of a layout. It becomes the current one. */
  getWidgetContainer(config: LayoutConfig | LoadedWidgetsConfig): WidgetContainer | undefined {
    config.layoutManager = this;
    return this.getLayoutContainerComponent(config);
  }

  /** The phone's layouts call this to get the widget container. */
  widgetSelectionHandler(config: LayoutConfig): WidgetContainer | undefined {
    return this.getWidgetContainer(config);
  }

  getLayoutContainerComponent(
    config: LayoutConfig | LoadedWidgetsConfig,
  ): WidgetContainer | undefined {
    // If the registry creates nothing, the previous widget container stays current and is
    // returned.
    this.widgetContainer =
      VLCR.createInstance({ COMP_TYPE: 'LAYOUT_CONTAINER' }, config) ?? this.widgetContainer;
    return this.widgetContainer;
  }

  getWidgetContainerComponent(): WidgetContainer | undefined {
    return this.widgetContainer;
  }

  /**
   * The result is what the layout container names as its context app, not the panel created here.
   * It is undefined without a panel or without getContextApp.
   */
  getContextAppPanel(config: ContextAppConfig): unknown {
    config.layoutContainer = this.layoutContainer;
    const panel = VLCR.createInstance({ COMP_TYPE: 'CONTEXT_APP_PANEL' }, config);
    if (!panel) return undefined;
    this.contextApp = panel;
    return this.layoutContainer?.getContextApp?.();
  }
}

vq.core.LayoutManager = LayoutManager;
