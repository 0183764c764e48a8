import { frameworkText } from '#core/texts/frameworkText';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { createPicture } from '../../toolkit/base/picture';
import { Panel } from '../../toolkit/panel/panel';
import type { Tabs } from '../../toolkit/tabs/tabs';
import { createCatalogueWindow } from './catalogueWindow';
import './cardFooter.css';

/** The pointer may only cross the banner, and the window covers the page. */
const pointingDelay = 200;

function createBanner(): HTMLElement {
  const banner = document.createElement('button');
  banner.type = 'button';
  banner.className = 'floatingbanner';
  banner.append(createPicture('icon-up'), frameworkText('LBL_CLOSED_APPS', 'Closed apps'));
  return banner;
}

/** Has a banner from which the closed widgets open. The landing page leaves its place empty. */
export class CardFooter extends Panel {
  constructor() {
    const banner = createBanner();
    super({
      id: 'floaterIconPanel',
      keepsPlace: true,
      items: { xtype: 'container', id: 'floatIcon', html: banner },
    });
    const window = createCatalogueWindow(banner);
    this.own(() => window.destroy());
    this.listen(banner, 'click', () => window.show());
    let stopPointing = () => {};
    this.listen(banner, 'pointerenter', ({ pointerType }) => {
      if (pointerType === 'mouse') stopPointing = this.later(pointingDelay, () => window.show());
    });
    this.listen(banner, 'pointerleave', () => stopPointing());
    const tabs = workspaceMetadata.getWorkspaceManager() as Tabs | undefined;
    for (const tab of tabs?.items ?? []) {
      this.listen(tab, 'beforerender', () => this.setVisible(tab.itemId !== 'MASTER_PANEL'));
    }
  }
}
