/*
 * Provides the menu of workspaces for the side panel. A tap on an item opens its workspace by
 * address and then closes the popup. The taps are exported, so that a menu with another template
 * can react in the same way.
 */
import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { LandingPage } from '#workspace/contract/viewport';
import { utility } from '../../page/utility';
import { type MasterConfig, masterClass } from './master';
import { openByAddress } from './openByAddress';
import './menuMaster.css';

declare global {
  interface VqComponents {
    /** Lists the workspaces in the side panel. */
    panelMenu: Registration<
      { COMPONENT: `${string}MENUMASTER`; APPLICATION_FW: string },
      MasterConfig,
      LandingPage
    >;
  }
}

export const menuTaps = {
  '[data-itemtype="workspaceid"]'(item: HTMLElement) {
    openByAddress(item);
    utility.closeHeaderPopup();
  },
};

/**
 * Without getItems, the template receives the list of workspaces with componentName added to it.
 */
const MenuMaster = masterClass({ template: 'menumaster.vqtpl', taps: menuTaps });

VLCR.registerCmp({ COMPONENT: 'MENUMASTER', APPLICATION_FW: 'JQM' }, MenuMaster);
publish('vq.applnlayout.menumaster', MenuMaster);
