/*
 * Registers a set of application layouts as soon as the module is loaded. The loop at the end
 * hands each entry of the table to registerTouchLayout, which adds the shared settings, registers
 * the layout and then publishes what the registration returned. Importing the module is therefore
 * enough to get the layouts.
 */
import { publish } from '#core/registries/publish';
import { registerApplicationLayout } from '#kit/layouts/applicationLayouts';
import type {
  FooterName,
  HeaderName,
  LandingPageName,
  SidePage,
} from '#metadata/holders/applicationLayout';

interface TouchLayout {
  header: HeaderName;
  footer?: FooterName;
  landingPage?: LandingPageName;
  hasSidePanel?: boolean;
  appDockEnabled?: boolean;
}

const position = 'fixed';
const heightInPx = 80;

const sidePanel: SidePage = {
  enabled: true,
  swipeEnabled: true,
  component: 'MENUMASTER',
  dataPosition: 'left',
  dataTrancisition: 'overlay',
};

const contextAppPage: SidePage = {
  enabled: true,
  elem: '#app',
  swipeEnabled: false,
  dataPosition: 'left',
  dataTrancisition: 'turn',
};

/** Lets the users of the touch binding choose an application layout by this name. */
export function registerTouchLayout(
  name: string,
  { header, footer, landingPage, hasSidePanel = true, appDockEnabled = true }: TouchLayout,
): void {
  const Configuration = registerApplicationLayout(name, landingPage, {
    appDockEnabled,
    headerConfig: { enabled: true, component: header, cssClass: '', heightInPx, position },
    footerConfig: { enabled: Boolean(footer), component: footer, heightInPx, position },
    panelPage: hasSidePanel ? sidePanel : { enabled: false },
    contextAppPage,
  });
  // The layout is registered under its name as given but published in lower case: EXCARD becomes
  // vq.applnlayout.excard.component. Names that differ in case alone would share one key.
  publish(`vq.applnlayout.${name.toLowerCase()}.component`, Configuration);
}

/**
 * An entry states just what departs from the defaults. TAB gives a header, so it has no footer and
 * no landing page, but does have the side panel and the app dock.
 */
const layouts: Record<string, TouchLayout> = {
  APP: { header: 'appheader', footer: 'appfooter', hasSidePanel: false },
  CARD: { header: 'cardheader', footer: 'cardfooter', landingPage: 'CARDMASTER' },
  EXCARD: { header: 'excardheader', footer: 'cardfooter' },
  MENU: { header: 'menuheader', footer: 'menufooter' },
  MORVANE: {
    header: 'menuheader',
    footer: 'menufooter',
    landingPage: 'morvane-sample-landing-page',
    appDockEnabled: false,
  },
  TAB: { header: 'tabheader' },
  TABLETOP: { header: 'tabletopheader', footer: 'tabletopfooter', hasSidePanel: false },
};

for (const [name, layout] of Object.entries(layouts)) registerTouchLayout(name, layout);
