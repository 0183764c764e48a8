import details from './appDetails.json';

/** Pages of the marketplace's other web applications, by the key under which the app finds them. */
const partnerPages = [
  'ADMIN_INC_MGT_POLICY',
  'BID_2_5',
  'BUYER_INC_MGT_POLICY',
  'FAQ',
  'INCMG',
  'LISTOFBIDS',
  'MARKET_CATALOG',
  'NT_BID_DOMAIN',
  'NT_CERTIFICATE_DETAILS',
  'NT_EDIT_PROFILE',
  'NT_LATEST_BID_VIEW_ALL',
  'NT_MANAGE_SELLER',
  'NT_VENDOR_ASSESSMENT',
  'SELLER_INC_MGT_POLICY',
  'TRAININGEVENTS',
  'VIDEOGUIDES',
  'ZAV_HOME',
  'ZAV_NEWS',
  'ZAV_PRODUCTS_ADD_NEW',
  'ZAV_PRODUCTS_CATEGORIES',
  'ZAV_PRODUCTS_SEARCH',
  'ZAV_SERVICES_ADD_NEW',
  'ZAV_SERVICES_CATEGORIES',
  'ZAV_SERVICES_SEARCH',
  'ZAV_SUPPORT_DESK',
  'ZUNO_MANAGE_PRODUCTS',
  'ZUNO_MANAGE_SERVICES',
  'ZUNO_MARKETPLACE',
];

/** What the app knows of the user and the marketplace after the start. */
export const appDetails = {
  ...details,
  globals: {
    ...details.globals,
    ...Object.fromEntries(partnerPages.map((key) => [key, `@URL@/market/${key}`])),
  },
};
