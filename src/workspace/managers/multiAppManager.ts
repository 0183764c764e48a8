import { Observable } from '#core/events/observable';
import { VLCR } from '#core/registries/componentRegistry';
import { vq } from '#core/root';
import { apply } from '#core/values/copy';
import type { AppEventRegistry } from '../widgets/appEvents';
import type { MultiWidgetMetadata } from '../widgets/widgetRecords';

export interface LoadedMultiAppConfig {
  /** The frame of the container widget. */
  parentPortlet: unknown;
  widgetMetadata: MultiWidgetMetadata;
  viewId?: string;
  widgetId: string;
  appEvents: AppEventRegistry;
  scope?: unknown;
}

declare global {
  interface VqCore {
    MultiAppManager: typeof MultiAppManager;
  }
}

/** Builds the container for the children of a container widget, which depends on its layout. */
export class MultiAppManager extends Observable {
  declare config: LoadedMultiAppConfig;
  declare multiAppConfig: MultiWidgetMetadata;
  declare portlet: unknown;
  declare parentContainer: unknown;

  override construct(config: LoadedMultiAppConfig): void {
    super.construct();
    apply(this, config);
    this.config = config;
    this.multiAppConfig = config.widgetMetadata;
    this.portlet = config.parentPortlet;
    this.createMultiAppContainer();
  }

  createMultiAppContainer(): void {
    const { LAYOUT = '' } = this.multiAppConfig;
    this.parentContainer = VLCR.createInstance({ COMP_TYPE: 'MULTI_APP', LAYOUT }, this.config);
  }

  getContainer(): unknown {
    return this.parentContainer;
  }

  /** Bindings override this to learn which child the user has selected. */
  appSelectHandler(_config: object): void {}
  appDeSelectHandler(_config: object): void {}
}

vq.core.MultiAppManager = MultiAppManager;
