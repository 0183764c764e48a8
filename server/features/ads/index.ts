import type { Feature } from '../../core/feature';
import { bannerPage } from './banners';

const ad = (ADS_IMAGE_NAME: string, ADS_RULE = '') => ({
  ADS_IMAGE_NAME,
  PRODUCT_CODE: 'VUSER',
  ADS_RULE,
});

/** The last of the ads only shows to users who read Hindi. */
const details = {
  ADS_TARGET_MAP_DATA: [],
  ADS_MAP_DATA: [
    ad('pickup.png'),
    ad('credit.png', '(PRODUCT = VUSER)'),
    ad('hindi.png', '(LANGUAGE = hi_IN)'),
  ],
  WS_DEF_ADS_MAP_DATA: [{ WORKSPACE_ID: 'APPS_WS', ADS_IMAGE_NAME: 'pickup.png' }],
};

/** Advertises the services of the marketplace and of its partners. */
export const ads: Feature = {
  actions: { 'INIT_ACTION / ADS_ENGINE': () => ({ ADS_DETAILS: [details] }) },
  routes: { '/fulfilment/WuxAdsSrc.jsp': bannerPage },
};
