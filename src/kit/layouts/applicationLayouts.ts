import { VLCR } from '#core/registries/componentRegistry';
import type { LandingPageName, LayoutConfiguration } from '#metadata/holders/applicationLayout';

/** A binding gives these where its layouts differ from the others'. */
interface OwnSettings extends Omit<LayoutConfiguration, 'landingPage'> {
  /** Tells how header and footer stand on the page. */
  position?: string;
}

/** The name decides which header and footer the layout has. */
const configurationOf = (
  name: string,
  landingPage?: LandingPageName,
  { position, ...own }: OwnSettings = {},
): LayoutConfiguration => ({
  appDockEnabled: true,
  landingPage: { enabled: landingPage !== undefined, component: landingPage },
  headerConfig: { enabled: true, component: `${name.toLowerCase()}header`, position },
  footerConfig: { enabled: true, component: `${name.toLowerCase()}footer`, position },
  ...own,
});

/** Lets the users choose an application layout by this name. */
export function registerApplicationLayout(
  name: string,
  landingPage?: LandingPageName,
  own?: OwnSettings,
): void {
  VLCR.registerCmp(
    { CONFIG: 'APPLICATION_LAYOUT', LAYOUT: name },
    class {
      constructor() {
        Object.assign(this, configurationOf(name, landingPage, own));
      }
    },
  );
}
