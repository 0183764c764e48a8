import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import { masterClass } from './master';
import './bannerPage.css';

/** A landing page without workspaces. The header or the footer leads to them. */
const BannerPage = masterClass({
  template: 'al-landing-page.vqtpl',
  getItems: () => ({}),
  isPage: true,
});

VLCR.registerCmp({ COMPONENT: 'sample-landing-page', APPLICATION_FW: 'JQM' }, BannerPage);
publish('vq.applnlayout.landingpage', BannerPage);
