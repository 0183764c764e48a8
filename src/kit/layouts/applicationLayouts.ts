import { VLCR } from '#core/registries/componentRegistry';
import type { LandingPageName, LayoutConfiguration } from '#metadata/holders/applicationLayout';

/** The name decides which header and footer the layout has. */
const configurationOf = (name: string, landingPage?: LandingPageName): LayoutConfiguration => ({
  appDockEnabled: true,
  landingPage: { enabled: landingPage !== undefined, component: landingPage },
  headerConfig: { enabled: true, component: `${name.toLowerCase()}header` },
  footerConfig: { enabled: true, component: `${name.toLowerCase()}footer` },
});

/** Lets the users choose an application layout by this name. */
export function registerApplicationLayout(name: string, landingPage?: LandingPageName): void {
  VLCR.registerCmp(
    { CONFIG: 'APPLICATION_LAYOUT', LAYOUT: name },
    class {
      constructor() {
        Object.assign(this, configurationOf(name, landingPage));
      }
    },
  );
}
