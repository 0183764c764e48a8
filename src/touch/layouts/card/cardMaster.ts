import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { tellOpening } from '#device/lifeCycle/backKey';
import { masterClass } from '../masters/master';
import './cardMaster.css';

/** The landing page has a card for each workspace. A tap on a card doesn't change the address. */
const CardMaster = masterClass({
  template: 'cardmaster.vqtpl',
  isPage: true,
  taps: {
    '.workspaceIconBlock'({ dataset }, appContainer) {
      tellOpening();
      appContainer?.switchWorkspace?.(dataset.itemid ?? '');
    },
  },
});

VLCR.registerCmp({ COMPONENT: 'CARDMASTER', APPLICATION_FW: 'JQM' }, CardMaster);
publish('vq.applnlayout.cardmaster', CardMaster);
