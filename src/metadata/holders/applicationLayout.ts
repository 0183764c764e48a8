import type { Registration } from '#core/registries/componentMap';
import { untypedRegistry, VLCR } from '#core/registries/componentRegistry';
import { isEmpty } from '#core/values/kinds';
import { metadataCache } from '../cache/metadataCache';
import { preferences, systemPreferences } from '../preferences/preferences';

declare global {
  interface VqMetadata {
    applicationLayout: typeof applicationLayout;
  }
  interface VqComponents {
    applicationLayout: Registration<
      { CONFIG: 'APPLICATION_LAYOUT'; LAYOUT: string | null },
      undefined,
      LayoutConfiguration
    >;
  }
}

export type HeaderName = `${string}header`;
export type FooterName = `${string}footer`;
export type LandingPageName = 'CARDMASTER' | `${string}landing-page`;

interface Edge<Name = string> {
  enabled?: boolean;
  heightInPx?: number;
  position?: string;
  /** The name under which its class is registered. */
  component?: Name;
}

export interface SidePage {
  enabled?: boolean;
  component?: string;
  elem?: string;
  swipeEnabled?: boolean;
  dataPosition?: string;
  dataTrancisition?: string;
}

/** Describes the frame around all screens. The layout modules register it. */
export interface LayoutConfiguration {
  headerConfig?: Edge<HeaderName> & { cssClass?: string };
  footerConfig?: Edge<FooterName>;
  workSpaceLayout?: { config?: object };
  landingPage?: { enabled?: boolean; component?: LandingPageName };
  panelPage?: SidePage;
  contextAppPage?: SidePage;
  appDockEnabled?: boolean;
  varnelDockEnabled?: boolean;
}

let layout: LayoutConfiguration | undefined;
let layoutComponent: object | null = null;

const criteria = () => ({ CONFIG: 'APPLICATION_LAYOUT', LAYOUT: preferences.getLayout() }) as const;

/** Returns an empty record until the module of the layout has loaded. */
function inUse(): LayoutConfiguration {
  const Configuration = layout ? undefined : VLCR.findCmp(criteria());
  if (Configuration) layout = new Configuration(undefined);
  return layout ?? {};
}

/** Returns the configured value, and keeps returning it if none is found later. */
function remembering<Value>(initial: Value, find: () => Value | undefined | false | null) {
  let remembered = initial;
  return (): Value => {
    const found = find();
    if (found && !isEmpty(found)) remembered = found;
    return remembered;
  };
}

const height = (edge?: Edge) => edge?.enabled && edge.heightInPx;

function makeComponent(edge?: Edge): object | undefined {
  if (!edge?.enabled || !edge.component) return undefined;
  const binding = systemPreferences.getFramework()?.toUpperCase();
  // Only server scripts request a component in this way, and theirs take no configuration.
  const Component = untypedRegistry.getCmp({ COMPONENT: edge.component, APPLICATION_FW: binding });
  return Component && new Component();
}

/** Reads the application layout that the user prefers. */
export const applicationLayout = {
  initializeApplicationLayoutMetadata(): void {
    layout = VLCR.createInstance(criteria(), undefined) ?? undefined;
  },

  isHeaderEnabled: () => Boolean(inUse().headerConfig?.enabled),
  getHeaderCls: () => inUse().headerConfig?.cssClass,
  getHeaderComponentName: () => inUse().headerConfig?.component,
  getHeaderComponent: remembering<object | undefined>(undefined, () =>
    makeComponent(inUse().headerConfig),
  ),
  getHeaderHeightInPx: remembering(0, () => height(inUse().headerConfig)),
  getHeaderPosition: remembering('', () => inUse().headerConfig?.position),

  isFooterEnabled: () => Boolean(inUse().footerConfig?.enabled),
  getFooterComponentName: () => inUse().footerConfig?.component,
  getFooterComponent: remembering<object | undefined>(undefined, () =>
    makeComponent(inUse().footerConfig),
  ),
  getFooterHeightInPx: remembering(0, () => height(inUse().footerConfig)),
  getFooterPosition: remembering('', () => inUse().footerConfig?.position),

  getWorkSpaceLayoutConfig: remembering<object>({}, () => inUse().workSpaceLayout?.config),

  isLandingPageRequired: () => Boolean(inUse().landingPage?.enabled),
  getLandingPageComponentName: () => inUse().landingPage?.component,
  isPanelPageRequired: () => Boolean(inUse().panelPage?.enabled),
  getpanelPageConfig: () => inUse().panelPage,
  getcontextAppPanelConfig: () => inUse().contextAppPage,

  isAppDockRequired: () => Boolean(inUse().appDockEnabled),
  isVarnelDockRequired: () => Boolean(inUse().varnelDockEnabled),

  setApplicationLayoutComponent(component: object): void {
    layoutComponent = component;
  },
  getApplicationLayoutComponent: () => layoutComponent,
};

Object.assign(metadataCache, { applicationLayout });
