import { frameworkText } from '#core/texts/frameworkText';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { VCDM } from '#workspace/dock/dockModel';
import { onDockChange } from '../../docks/followDockModel';
import { createPicture } from '../../toolkit/base/picture';
import { Panel } from '../../toolkit/panel/panel';
import type { Tabs } from '../../toolkit/tabs/tabs';
import type { FrameworkWindow } from '../../windows/frameworkWindow';
import { createCatalogueWindow } from './catalogueWindow';
import './cardFooter.css';

/** In milliseconds. The pointer may only cross the banner, and the catalogue would cover the page. */
const pointingDelay = 200;

function createBanner(): HTMLElement {
  const banner = document.createElement('button');
  banner.type = 'button';
  banner.className = 'floatingbanner';
  banner.append(createPicture('icon-up'), frameworkText('LBL_CLOSED_APPS', 'Closed apps'));
  return banner;
}

/**
 * Shows a banner that opens the catalogue of the closed widgets. On the landing page the banner is hidden, but keeps
 * its room.
 */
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
    this.letOpen(window, banner);
    const tabs = workspaceMetadata.getWorkspaceManager() as Tabs | undefined;
    for (const tab of tabs?.items ?? []) {
      this.listen(tab, 'beforerender', () => this.setVisible(tab.itemId !== 'MASTER_PANEL'));
    }
  }

  /** Opens the catalogue when the user presses the banner, or keeps the mouse on it. */
  private letOpen(window: FrameworkWindow, banner: HTMLElement): void {
    const isEmpty = () => !VCDM.getAppDockItems().length;
    const markEmpty = () => {
      banner.ariaDisabled = String(isEmpty());
    };
    markEmpty();
    onDockChange(this, markEmpty);
    const open = () => {
      if (!isEmpty()) window.show();
    };
    this.listen(banner, 'click', open);
    let stopPointing = () => {};
    // Only a movement counts: the browser also raises "enter" when the catalogue above the mouse closes, as by
    // Escape.
    this.listen(banner, 'pointermove', ({ pointerType }) => {
      stopPointing();
      if (pointerType === 'mouse') stopPointing = this.later(pointingDelay, open);
    });
    this.listen(banner, 'pointerleave', () => stopPointing());
  }
}
