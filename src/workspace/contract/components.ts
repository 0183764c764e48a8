/*
 * Tells the compiler which classes a binding registers, and what each is built from and offers. An
 * entry ties the criteria of a lookup to the type of the configuration and the type of the
 * instance, and `VLCR.registerCmp` and `VLCR.createInstance` are checked against these entries. A
 * misspelt criterion, a wrong configuration or a call the instance lacks is then a compile error.
 * It holds types only, so nothing here exists at run time.
 */
import type { WidgetInterface } from '#core/communication/appMVRegistry';
import type { Component } from '#core/components/component';
import type { Dialog, DialogConfig } from '#core/needs';
import type { Registration } from '#core/registries/componentMap';
import type { FooterName, HeaderName, LandingPageName } from '#metadata/holders/applicationLayout';
import type { ColumnsKind, WorkspaceKind } from '#metadata/holders/workspaces/definitions';
import type { AppDock } from '#metadata/holders/workspaces/running';
import type { LoadedMultiAppConfig } from '../managers/multiAppManager';
import type { MultiAppConfiguration } from '../multiApp/multiApp';
import type { ViewType } from '../widgets/viewTypes';
import type { WidgetWrapper } from '../widgets/widgetManager';
import type { RendererObject } from '../widgets/widgets';
import type {
  ApplicationConfig,
  ApplicationContainer,
  ChildColumns,
  ChildColumnsConfig,
  Columns,
  ContextAppConfig,
  LayoutConfig,
  LayoutContainer,
  LayoutContainerConfig,
  LoadedLayout,
  LoadedLayoutConfig,
  LoadedWidgetsConfig,
  Portal,
  PortalConfig,
  WidgetContainer,
  WorkspaceConfig,
  WorkspaceContainer,
} from './containers';
import type { DialogWindow, DialogWindowConfig } from './dialog';
import type { Tabs, TabsConfig } from './tabs';
import type { LoadedView, LoadedViewConfig, View, ViewConfig } from './view';
import type {
  DockConfig,
  EdgeConfig,
  Footer,
  HashManager,
  Header,
  LandingPage,
  LandingPageConfig,
  ViewportConfig,
} from './viewport';
import type { WidgetApp, WidgetAppConfig } from './widgetApp';
import type {
  DynamicWidgetConfig,
  FrameConfig,
  LoadedFrame,
  LoadedFrameConfig,
  ToolConfiguration,
  WidgetFrame,
} from './widgetFrame';
import type { ModalWindow, WindowConfiguration } from './window';

/**
 * `OfType<'PORTLET'>` is `{ COMP_TYPE: 'PORTLET' }`.
 */
type OfType<Name> = { COMP_TYPE: Name };
/**
 * `APPLICATION_FW` may be any text, so the compiler does not notice a wrong one.
 */
type OfBinding<Name> = { COMPONENT: Name; APPLICATION_FW: string };

/**
 * The file has imports and is therefore a module, so its interfaces reach the rest of the program
 * only from within this block. They merge with other declarations of the same names.
 */
declare global {
  /**
   * The classes that a binding must provide. Its widgets start either through `vq.lib.app` or
   * through the app loader, so it registers frames and views for one of the two.
   */
  interface VqComponents {
    /**
     * The type `object` for the instance means that callers get nothing they can call on it.
     */
    viewport: Registration<{ VIEW_TYPE: 'VIEWPORT' }, ViewportConfig, object>;
    header: Registration<OfBinding<HeaderName>, EdgeConfig, Header>;
    footer: Registration<OfBinding<FooterName>, EdgeConfig, Footer>;
    landingPage: Registration<OfBinding<LandingPageName>, LandingPageConfig, LandingPage>;
    appDock: Registration<OfType<'APPDOCK'>, DockConfig, AppDock>;

    application: Registration<
      OfType<'APPLICATION_CONTAINER'>,
      ApplicationConfig,
      ApplicationContainer
    >;
    workspace: Registration<OfType<'WORKSPACE_CONTAINER'>, WorkspaceConfig, WorkspaceContainer>;
    /**
     * The template stands for one text per workspace kind, plus `PARENT_LAYOUT_CONTAINER`. The
     * latter is also the criterion of `loadedLayout`, which takes another configuration.
     */
    layouts: Registration<
      OfType<`${'PARENT' | WorkspaceKind}_LAYOUT_CONTAINER`>,
      LayoutContainerConfig,
      LayoutContainer
    >;
    columns: Registration<OfType<ColumnsKind>, LayoutConfig, Columns>;
    widgets: Registration<OfType<'LAYOUT_CONTAINER'>, LayoutConfig, WidgetContainer>;
    loadedLayout: Registration<OfType<'PARENT_LAYOUT_CONTAINER'>, LoadedLayoutConfig, LoadedLayout>;
    portal: Registration<{ COMP_TYPE: 'PORTAL'; LAYOUT: 'STACK' }, PortalConfig, Portal>;
    /**
     * Has the same criteria as `widgets`. Only the configuration and the instance differ, as with
     * the pairs for multi apps and frames below.
     */
    loadedWidgets: Registration<OfType<'LAYOUT_CONTAINER'>, LoadedWidgetsConfig, WidgetContainer>;
    contextApp: Registration<OfType<'CONTEXT_APP_PANEL'>, ContextAppConfig, object>;
    tabs: Registration<{ COMP_TYPE: 'LAYOUT'; LAYOUT_TYPE: 'TAB' }, TabsConfig, Tabs>;

    multiApp: Registration<OfMultiApp, MultiAppConfiguration, WidgetInterface>;
    loadedMultiApp: Registration<OfMultiApp, LoadedMultiAppConfig, object>;
    childColumns: Registration<OfType<'MULTI-COLUMN'>, ChildColumnsConfig, ChildColumns>;

    frame: Registration<OfType<'PORTLET'>, FrameConfig, WidgetFrame>;
    loadedFrame: Registration<OfType<'PORTLET'>, LoadedFrameConfig, LoadedFrame>;
    view: Registration<{ COMP_TYPE: 'APP'; VIEW_TYPE: ViewType }, ViewConfig, View>;
    /**
     * Here the view type itself is the `COMP_TYPE`, whereas `view` has 'APP' there and the view
     * type beside it.
     */
    loadedView: Registration<OfType<ViewType>, LoadedViewConfig, LoadedView>;
    wrapper: Registration<OfType<'WIDGET_WRAPPER'>, RendererObject, WidgetWrapper>;
    /**
     * Callers may rely on `getItem` alone, whatever else the class has.
     */
    dynamicWidget: Registration<
      { COMPONENT: 'DYNAMIC_WIDGET_RENDERER'; LAYOUT: string },
      DynamicWidgetConfig,
      Pick<Component, 'getItem'>
    >;

    /**
     * This one is looked up by `compName` and has no `COMP_TYPE`.
     */
    customizer: Registration<{ compName: 'customizationBasePanel' }, ToolConfiguration, object>;

    window: Registration<OfType<'MODAL_WINDOW'>, WindowConfiguration, ModalWindow>;
    /**
     * Shares 'APP' with the views, so `VIEW_TYPE` is what tells a dialog from them.
     */
    dialog: Registration<{ COMP_TYPE: 'APP'; VIEW_TYPE: 'MODAL_DIALOG' }, DialogConfig, Dialog>;
  }

  // `HashManager` can be absent, so callers must check for it, while `Window` must be there in
  // every binding.
  interface VqRoot {
    HashManager?: HashManager;
    Window: new (config: DialogWindowConfig) => DialogWindow;
  }

  interface VqLib {
    /**
     * Optional, because a binding can start its widgets through the app loader instead.
     */
    app?: new (config: WidgetAppConfig) => WidgetApp;
    /** Shows a message with the caller's own buttons. */
    dialogBoxConfig: new (
      config: DialogWindowConfig,
    ) => DialogWindow;
  }
}

type OfMultiApp = { COMP_TYPE: 'MULTI_APP'; LAYOUT: string };
