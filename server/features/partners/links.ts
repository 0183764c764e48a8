/*
 * Describes the pages that stand in for the marketplace's other web applications, and derives
 * their addresses from the same keys. Each key serves as the name of a setting, as the part of the
 * address after "/market/" and as the key under which partnerPage finds the title and purpose. An
 * entry added to partnerPages therefore gets its setting, its address and its text in one step,
 * and a renamed key changes the setting's name and the address together.
 */
import { marks } from '../../core/transport/marks';

/** The title and the purpose of each page of the other web applications, by the keys of their settings. */
export const partnerPages: Record<string, [title: string, purpose: string]> = {
  ADMIN_INC_MGT_POLICY: ['Incident policy', 'It says how incidents are raised and decided.'],
  ADMIN_ORDER_DETAILS: ['Order', 'It shows administrators all that is known of an order.'],
  ASSET_SERVER: ['Documents', "It holds the marketplace's policies and guides."],
  BID_2_5: ['Bids for your organisation', 'It lists the bids in which a seller may take part.'],
  BUYER_INC_MGT_POLICY: [
    'Incident manual for buyers',
    'It tells buyers how to raise and answer an incident.',
  ],
  FAQ: ['FAQs', 'It answers the questions that users ask most often.'],
  INCMG: ['Incident management', 'It explains how to report and follow an incident.'],
  LISTOFBIDS: ['List of bids', 'It lists the open bids and reverse auctions.'],
  MARKET_CATALOG: ['Catalogue', 'It shows the offers of one category.'],
  NEFT_CHALLAN_URL: ['Bank challan', 'It lets sellers print the challan for a transfer once more.'],
  NT_BID_DOMAIN: ['Bid', 'It shows a bid or an auction, and takes offers for it.'],
  NT_CERTIFICATE_DETAILS: ['Certificate', "It shows a seller's certificate of registration."],
  NT_EDIT_PROFILE: [
    'Your account',
    'It lets users complete their registration and change their account.',
  ],
  NT_LATEST_BID_VIEW_ALL: [
    'Latest bids',
    'It lists the bids and auctions that were published last.',
  ],
  NT_MANAGE_SELLER: ['Seller account', "It lets sellers manage their organisation's account."],
  NT_VENDOR_ASSESSMENT: [
    'Vendor assessment',
    'It lets sellers apply to have their business assessed.',
  ],
  SELLER_INC_MGT_POLICY: [
    'Incident manual for sellers',
    'It tells sellers how to raise and answer an incident.',
  ],
  TRAININGEVENTS: ['Training events', 'It lists the courses for buyers and sellers.'],
  VIDEOGUIDES: ['Video guides', 'It shows short films on how to use the marketplace.'],
  ZAV_HOME: ['Home page', "It is the marketplace's public front page."],
  ZAV_NEWS: ['News', 'It tells what is new on the marketplace.'],
  ZAV_PRODUCTS_ADD_NEW: ['Add a product', 'It lets sellers offer a further product.'],
  ZAV_PRODUCTS_CATEGORIES: [
    'Product categories',
    'It lists the categories in which products are offered.',
  ],
  ZAV_PRODUCTS_SEARCH: ['Search products', 'It finds products in the catalogue.'],
  ZAV_SERVICES_ADD_NEW: ['Add a service', 'It lets sellers offer a further service.'],
  ZAV_SERVICES_CATEGORIES: [
    'Service categories',
    'It lists the categories in which services are offered.',
  ],
  ZAV_SERVICES_SEARCH: ['Search services', 'It finds services in the catalogue.'],
  ZAV_SUPPORT_DESK: ['Support desk', 'It takes questions and complaints.'],
  ZUNO_MANAGE_PRODUCTS: ['Manage products', 'It lets sellers change the products that they offer.'],
  ZUNO_MANAGE_SERVICES: ['Manage services', 'It lets sellers change the services that they offer.'],
  ZUNO_MARKETPLACE: ['Market', 'It lets buyers compare offers and place orders.'],
};

/** The app adds a path to these addresses. */
const prefixes = ['ADMIN_ORDER_DETAILS', 'BID_2_5', 'MARKET_CATALOG'];

/**
 * The addresses are built once, when the module loads. FAQ ends in "/market/FAQ", but
 * MARKET_CATALOG ends in "/market/MARKET_CATALOG/", because the text that follows it, such as
 * "C-7", brings no slash of its own. Without the slash, partnerPage would read "MARKET_CATALOGC-7"
 * as the key, find no entry, and show a title made from that key with no purpose. A key whose
 * appended path starts with a slash, such as NT_BID_DOMAIN with "/bid/7", must stay out of the
 * prefixes.
 */
export const partnerLinks = Object.fromEntries(
  Object.keys(partnerPages).map((key) => [
    key,
    `${marks.url}/market/${key}${prefixes.includes(key) ? '/' : ''}`,
  ]),
);
