import { Observable } from '#core/events/observable';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { LayoutConfiguration } from '#metadata/holders/applicationLayout';

/** Only the binding that shows each workspace in a tab of its own reads this. */
const workSpaceLayout = {
  config: {
    activeTab: 0,
    autoHeight: false,
    autoWidth: true,
    baseCls: '',
    border: true,
    enableTabScroll: '',
    frame: true,
    headerCfg: { cls: 'hide-header' },
    onDestroy(this: { destroy(): void }): void {
      this.destroy();
    },
    plain: true,
  },
};

/**
 * The marketplace's own layout. The address always names a workspace, so there is no landing page.
 */
export class MarketplaceLayout extends Observable {
  varnelDockEnabled = true;
  appDockEnabled = true;
  landingPage = { enabled: false, component: 'sample-landing-page' } as const;
  workSpaceLayout = workSpaceLayout;
  headerConfig: LayoutConfiguration['headerConfig'] = {
    enabled: true,
    heightInPx: 80,
    cssClass: '',
    component: 'zavheader',
  };
  footerConfig: LayoutConfiguration['footerConfig'] = { enabled: true, component: 'zavfooter' };
}

/** Shows only the workspaces. Pages that embed the app in a frame use it. */
export class FrameLayout extends MarketplaceLayout {
  override varnelDockEnabled = false;
  override appDockEnabled = false;
  override headerConfig = {
    enabled: false,
    heightInPx: 80,
    cssClass: '',
    component: 'zaviframeheader',
  } as const;
  override footerConfig = { enabled: false, component: 'zaviframefooter' } as const;
}

VLCR.registerCmp({ CONFIG: 'APPLICATION_LAYOUT', LAYOUT: 'ZAV' }, MarketplaceLayout);
VLCR.registerCmp({ CONFIG: 'APPLICATION_LAYOUT', LAYOUT: 'ZAV_IFRAME' }, FrameLayout);

publish('zav.applnlayout.menu.component', MarketplaceLayout);
publish('zav.iframelayout.menu.component', FrameLayout);
