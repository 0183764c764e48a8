import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import type { ScreenComponent } from '#metadata/holders/workspaces/running';

interface LayoutContainer {
  switchLayout?(layoutId: string, data?: unknown): void;
  getContextApp(): unknown;
}

/** The widgets of one layout, with the directory in which they find each other. */
type WidgetContainer = NonNullable<ReturnType<NonNullable<ScreenComponent['getWidgetContainer']>>>;

/** Each binding has fields of its own in what its containers are built from. */
interface LayoutConfiguration {
  layoutManager?: LayoutManager;
  [field: string]: unknown;
}

declare global {
  interface VqCore {
    LayoutManager: typeof LayoutManager;
  }
}

/** Builds the layouts of one workspace through the classes of the binding. */
export class LayoutManager {
  layoutContainer: LayoutContainer | null;
  widgetContainer?: WidgetContainer;
  contextApp?: unknown;

  constructor(readonly initialConfig: LayoutConfiguration) {
    initialConfig.layoutManager = this;
    LOGGER.info('config.layoutManager', this);
    this.layoutContainer = VLCR.createInstance(
      { COMP_TYPE: 'PARENT_LAYOUT_CONTAINER' },
      initialConfig,
    );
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

  /** Builds the widget container of a layout, which becomes the current one. */
  getWidgetContainer(config: LayoutConfiguration): WidgetContainer | undefined {
    config.layoutManager = this;
    return this.getLayoutContainerComponent(config);
  }

  /** The name by which the phone's layouts ask for it. */
  widgetSelectionHandler(config: LayoutConfiguration): WidgetContainer | undefined {
    return this.getWidgetContainer(config);
  }

  getLayoutContainerComponent(config: LayoutConfiguration): WidgetContainer | undefined {
    this.widgetContainer =
      VLCR.createInstance({ COMP_TYPE: 'LAYOUT_CONTAINER' }, config) ?? this.widgetContainer;
    return this.widgetContainer;
  }

  getWidgetContainerComponent(): WidgetContainer | undefined {
    return this.widgetContainer;
  }

  getContextAppPanel(config: LayoutConfiguration): unknown {
    config.layoutContainer = this.layoutContainer;
    const panel = VLCR.createInstance({ COMP_TYPE: 'CONTEXT_APP_PANEL' }, config);
    if (!panel) return undefined;
    this.contextApp = panel;
    return this.layoutContainer?.getContextApp();
  }
}

vq.core.LayoutManager = LayoutManager;
