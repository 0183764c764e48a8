/*
 * Supplies a landing page with workspace tiles and side panel buttons, and a menu with its own
 * template. Both classes come from masterClass, which draws the template and connects the taps.
 * The menu shares its taps with the common one, while the tiles open workspaces by address.
 */
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { frameworkText } from '#core/texts/frameworkText';
import type { SidePanelSettings } from '../../page/sidePanel/sidePanel';
import { utility } from '../../page/utility';
import { masterClass } from '../masters/master';
import { menuTaps } from '../masters/menuMaster';
import { openByAddress } from '../masters/openByAddress';
import { workspaceItems } from '../masters/workspaceItems';
import '../card/cardMaster.css';
import './masters.css';

const displays = ['overlay', 'push', 'reveal'];

/**
 * For 'push' the text key is LBL_MENU_PUSH, and the fallback label is 'push'.
 */
const panelWays = () =>
  displays.map((display) => ({
    display,
    label: frameworkText(`LBL_MENU_${display.toUpperCase()}`, display),
  }));

/** The landing page has a tile for each workspace, and lets the user choose how the side panel opens. */
const LandingPage = masterClass({
  template: 'morvane/al-landing-page.vqtpl',
  // The extra members are put on the array itself. workspaceItems returns a new array each time,
  // so the metadata's own list doesn't receive them.
  getItems: (componentName) =>
    Object.assign(workspaceItems(), { componentName, ways: panelWays() }),
  isPage: true,
  taps: {
    '.workspaceIconBlock': openByAddress,
    '[data-itemtype="transitionType"]'({ dataset }) {
      // HTML lowercases attribute names, so data-transitionType is read as transitiontype, without
      // a capital.
      utility.openHeaderPopup({ display: dataset.transitiontype as SidePanelSettings['display'] });
    },
  },
});

const MenuMaster = masterClass({ template: 'morvane/menumaster.vqtpl', taps: menuTaps });

const APPLICATION_FW = 'JQM';
VLCR.registerCmp({ COMPONENT: 'morvane-sample-landing-page', APPLICATION_FW }, LandingPage);
VLCR.registerCmp({ COMPONENT: 'morvane-MENUMASTER', APPLICATION_FW }, MenuMaster);
publish('vq.applnlayout.morvane.landingpage', LandingPage);
publish('vq.applnlayout.morvanemaster', MenuMaster);
