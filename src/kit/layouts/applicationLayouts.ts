import { Observable } from '#core/events/observable';
import { VLCR } from '#core/registries/componentRegistry';
import type { LandingPageName, LayoutConfiguration } from '#metadata/holders/applicationLayout';

/** A binding sets these where its layouts differ from those of the others. */
interface OwnSettings extends Omit<LayoutConfiguration, 'landingPage'> {
  /** How the header and the footer are positioned on the page. */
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

/** Offers an application layout to the users under this name, and returns the class of its configuration. */
export function registerApplicationLayout(
  name: string,
  landingPage?: LandingPageName,
  own?: OwnSettings,
): new () => LayoutConfiguration {
  class ApplicationLayout extends Observable {
    declare headerConfig: LayoutConfiguration['headerConfig'];

    constructor() {
      super();
      Object.assign(this, configurationOf(name, landingPage, own));
    }
  }
  VLCR.registerCmp({ CONFIG: 'APPLICATION_LAYOUT', LAYOUT: name }, ApplicationLayout);
  return ApplicationLayout;
}
