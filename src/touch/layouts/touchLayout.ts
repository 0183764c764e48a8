/*
 * Turns a short description of a touch layout into the full settings that
 * registerApplicationLayout takes. The caller gives what differs between layouts; the constants
 * supply the fixed bars of 80 pixels, the side panel and the context page, so a change to one of
 * them reaches each layout that is registered here.
 */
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
  // A layout without a footer still passes a footer entry, with enabled false and component
  // undefined.
  registerApplicationLayout(name, landingPage, {
    appDockEnabled,
    headerConfig: { enabled: true, component: header, cssClass: '', heightInPx, position },
    footerConfig: { enabled: Boolean(footer), component: footer, heightInPx, position },
    panelPage: hasSidePanel ? sidePanel : { enabled: false },
    contextAppPage,
  });
}
