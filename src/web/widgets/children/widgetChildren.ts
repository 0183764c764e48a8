/*
 * Picks the component that shows the children of a container widget, and starts and keeps the
 * children's apps for it. The component calls instantiateApp when a child is due, and later has
 * events raised on the app that is kept under the child's id.
 */
import type { Component } from '#core/components/component';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import type { WidgetAppConfig } from '#workspace/contract/widgetApp';
import type { WebWidgetApp } from '../app/widgetApp';
import { startApp } from '../startApp';
import type { WebViewConfig } from '../viewConfig';
import { type Child, type ChildrenConfig, childrenOf } from './childHosts';
import { ChildrenInColumns } from './columns';

/** Builds the children of a container widget, and finds them again. */
export class WidgetChildren {
  private readonly apps = new Map<string, WebWidgetApp>();
  private readonly container: Component;

  /**
   * The container may ask for its first child while it is still being made. By then `apps` and
   * `config` are set, but `container` is not.
   */
  constructor(private readonly config: WebViewConfig) {
    const { LAYOUT = '' } = config.md.md.MULTI_WIDGET_MD ?? {};
    const whole: ChildrenConfig = { ...config, multiWidgetManager: this };
    const ofLayout = { COMP_TYPE: 'MULTI_APP', LAYOUT } as const;
    // A layout that has no registered component falls back to columns, which show all children at
    // once.
    const container = VLCR.findCmp(ofLayout) && VLCR.createInstance(ofLayout, whole);
    this.container = container ?? new ChildrenInColumns(whole);
  }

  /** The records of all children, also of those that have not been built. */
  get records(): Child[] {
    return childrenOf(this.config);
  }

  getMultiWidgetContainer(): Component {
    return this.container;
  }

  /** The settings replace members of the child's own record. */
  instantiateApp(settings: Partial<WidgetAppConfig> & Record<string, unknown>): void {
    const { LAYOUT_ID } = this.config;
    const child = this.records.find(({ WIDGET_ID }) => WIDGET_ID === settings.WIDGET_ID);
    const app = startApp({ WIDGET_ID: '', LAYOUT_ID, ...child, ...settings });
    // Building a child again replaces its earlier app. An app without an id is started but cannot
    // be found again.
    if (app && settings.WIDGET_ID) this.apps.set(settings.WIDGET_ID, app);
  }

  getAppById(widgetId: string): WebWidgetApp | undefined {
    return this.apps.get(widgetId);
  }

  appActivateHandler(child: Child): void {
    this.getAppById(child.WIDGET_ID)?.raiseEvent(VWEC.CHILD_ACTIVATE, child);
  }

  /**
   * A child that has not been built has no app, so nothing is raised.
   */
  appDeactivateHandler(child: Child): void {
    this.getAppById(child.WIDGET_ID)?.raiseEvent(VWEC.CHILD_DEACTIVATE, child);
  }
}

publish('vq.core.multiAppManager', WidgetChildren);
