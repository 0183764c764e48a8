/*
 * Builds the widgets for suppliers and prices, and lays them out in one workspace. The two lists
 * compute their rows from the context when their functions are called, so they show the prices and
 * ratings stored by then. The form, the terms and the steps have fixed records, which are made
 * once when the module loads and shown through templates. Containers take finished widgets, so the
 * terms and steps have to be defined before the tabs and cards that hold them.
 */
import { plainColumn, plainList } from '../../builders/plainList';
import {
  button,
  column,
  container,
  recordMenu,
  type View,
  type Widget,
  widget,
} from '../../builders/widgets';
import { layout, slot, workspace } from '../../builders/workspaces';
import { amountFormats, amountInUserFormat } from '../../core/startUp/formats';
import { versionOf } from '../../core/versions';
import { marketOffers } from '../catalogue/offers';
import { SUPPLIERS } from '../catalogue/suppliers';
import { pricesOf } from './prices';
import { ownRatings } from './ratings';
import { enquiry, paragraph, priceRow, step } from './templates';

/**
 * Factor from the net to the gross price: 250 becomes 295.00.
 */
const TAX = 1.18;

const suppliers = widget('SUPPLIERS_APP', 'OUTLOOK', {
  view: {
    VIEW_DISPLAY_NM: 'LBL_SUPPLIERS_APP',
    FLD_TOOLS_LIST: '',
    FLD_RECORDS_PER_PAGE: '10',
    FLD_CONTEXT_ACTION_IND: 'Y',
    FLD_COLUMN_LIST: [
      column('SUPPLIER', 'string', { FLD_DD_REQ_IND: 'Y' }),
      column('SUPPLIER_CITY'),
      column('RATINGS_PREV'),
      column('RATINGS_CURR'),
      column('OFFERS_MADE', 'int'),
      column('PRICE_TGT_CURR', 'int'),
    ],
  },
  menu: recordMenu(['CALL_SUPPLIER', 'RATE_SUPPLIER']),
  // The user's own rating replaces the second catalogue rating, and only in that user's rows.
  // Offers are counted anew on each call, so a supplier without offers shows 0.
  records: (_, context) =>
    SUPPLIERS.map(({ id, name, city, phone, ratings, target }) => ({
      SUPPLIER_ID: id,
      SUPPLIER: name,
      SUPPLIER_CITY: city,
      PHONE: phone,
      RATINGS_PREV: ratings[0],
      RATINGS_CURR: ownRatings(context).get(id) ?? ratings[1],
      OFFERS_MADE: marketOffers(context).filter(({ SUPPLIER_ID }) => SUPPLIER_ID === id).length,
      PRICE_TGT_CURR: target,
    })),
});

/**
 * The script computes the price with tax again when the user changes the other price. The columns can't be sorted,
 * since the server would send its own rows again.
 */
const priceList = plainList(
  'PRICE_LIST_APP',
  [
    plainColumn('ARTICLE'),
    plainColumn('NET_PRICE', 'NET_PRICE', 'float'),
    plainColumn('GROSS_PRICE', 'GROSS_PRICE', 'float'),
  ],
  ({ AMOUNT_FORMAT = '' }, context) => {
    // A window that was open before the user chose another format goes on with the former one.
    const isKnown = Object.hasOwn(amountFormats, AMOUNT_FORMAT);
    // The format name comes from the request, so it is used as a key only if it is the object's
    // own. Otherwise the user's settings supply the format.
    const format = (isKnown && amountFormats[AMOUNT_FORMAT]) || context.settings;
    // ARTICLE and OFFER_ID pass through unchanged. Only the net price follows the user's format,
    // while the gross price has a point and two decimals.
    return pricesOf(context).list.map(({ NET_PRICE, ...price }) => ({
      ...price,
      NET_PRICE: amountInUserFormat(NET_PRICE, format),
      GROSS_PRICE: (NET_PRICE * TAX).toFixed(2),
    }));
  },
  {
    // The user saves the whole list, so it is on one page.
    FLD_RECORDS_PER_PAGE: '100',
    FLD_SELECTION_TYPE: 'ROW_MULTIPLE',
    TEMPLATE_CONFIG: priceRow,
    FLD_BBAR_BUTTONS: {
      POSITIVE_BUTTONS: [button('SAVE_PRICES')],
      NEGATIVE_BUTTONS: [button('ADD_ARTICLE'), button('REMOVE_ARTICLES')],
    },
  },
);

/**
 * Adds the version of the stored list to the widget. It is computed from the same list that
 * savePrices hands to refuseOlder, so both must go on using versionOf on pricesOf.
 */
const prices: Widget = {
  ...priceList,
  additionalData: (_, context) => versionOf(pricesOf(context).list),
};

/**
 * The given view is spread last, so its fields win over the defaults here.
 */
const templated = (id: string, TEMPLATE_CONFIG: string, record: object, view: View = {}) =>
  widget(id, 'TEMPLATE', {
    view: { VIEW_DISPLAY_NM: `LBL_${id}`, FLD_TOOLS_LIST: '', TEMPLATE_CONFIG, ...view },
    records: [record],
  });

/**
 * The single record holds all suppliers, because the template loops over them to fill its select.
 * The option values are the ids by which sendEnquiry finds the supplier.
 */
const enquiryForm = widget('ENQUIRY_APP', 'FORM', {
  view: { VIEW_DISPLAY_NM: 'LBL_ENQUIRY_APP', FLD_TOOLS_LIST: '', TEMPLATE_CONFIG: enquiry },
  records: [{ SUPPLIERS: SUPPLIERS.map(({ id, name }) => ({ SUPPLIER_ID: id, SUPPLIER: name })) }],
});

const terms = Object.entries({
  DELIVERY_TERMS_APP: 'Suppliers deliver within 15 days of the order, to the place that it names.',
  PAYMENT_TERMS_APP: 'You pay within 10 days of the acceptance, through the marketplace.',
  RETURN_TERMS_APP: 'Goods with a fault go back within 30 days, at the cost of the supplier.',
}).map(([id, TEXT]) => templated(id, paragraph, { TEXT }));

/**
 * The position gives both the id and the flags: index 0 becomes BUYING_STEP_1_APP with "Back"
 * disabled, and index 2 becomes BUYING_STEP_3_APP with "Next" disabled.
 */
const steps = [
  'Tell several suppliers what you need, and by which day.',
  'Tick their offers in the catalogue, and compare them.',
  'Place the order with one of them. The others are told.',
].map((TEXT, index, { length }) =>
  templated(`BUYING_STEP_${index + 1}_APP`, step, {
    TEXT,
    IS_FIRST: index === 0,
    IS_LAST: index === length - 1,
  }),
);

const termsTabs = container('TERMS_APP', 'TAB', terms, { WGT_DISPLAY_NM: 'LBL_TERMS_APP' });
const stepCards = container('STEPS_APP', 'CARD', steps, { WGT_DISPLAY_NM: 'LBL_STEPS_APP' });

export const supplierWidgets = [
  suppliers,
  prices,
  enquiryForm,
  ...terms,
  ...steps,
  termsTabs,
  stepCards,
];

const atRight = { BLOCK_POSITION: 'RIGHT' };

/** The map comes from the gallery. */
export const suppliersWorkspace = (widgets: Map<string, Widget>) => {
  // Without this widget in the given ones, the spread below adds no slot, and the rest of the
  // workspace stays the same.
  const map = widgets.get('MAP_EXAMPLE_APP');
  return workspace('SUPPLIERS_WS', [
    layout('SUPPLIERS', [suppliers, prices]),
    layout(
      'SUPPLIERS_MORE',
      [
        slot(enquiryForm),
        slot(termsTabs),
        slot(stepCards, atRight),
        // A map shows its title as it is.
        ...(map ? [slot(map, { WGT_TITLE: 'Stores', ...atRight })] : []),
      ],
      { LAYOUT_LAYOUT: 'TWO-COLUMN', LAYOUT_PROPORTION: '50,50', POSITION: '2' },
    ),
  ]);
};
