/*
 * Builds the product form from one array of items per field set, and puts the sets in order in
 * productForm. Tab pages, the discount row and the contact form are forms of their own, which the
 * arrays embed and the list at the end exports beside the main form. Behaviour that joins several
 * items, such as cities by state, holidays and the hidden flaws field, is declared in the last
 * argument of productForm and refers to items by id. The server action in products.ts reads the
 * same ids, so a renamed item must be changed in both places.
 */
import {
  buttonRow,
  choice,
  differs,
  equals,
  group,
  item,
  mandatory,
  subForm,
  table,
  when,
} from '../../builders/forms';
import { bidLists } from '../gallery/widgets';
import {
  bannerPanel,
  exampleForm,
  extensible,
  fieldSet,
  foldable,
  heading,
  required,
  tabPanel,
  twoColumns,
  wide,
  withHelp,
} from './exampleForm';
import { holidayOptions } from './holidays';
import { citiesByState, states, weekdays } from './places';
import { listedProducts, parcelLookup, productFormId } from './products';

const withSelect = { includeSelectInd: 'Y' };
/** Bindings have different names for this option. */
const formatsWhileTyping = { enableKeyPressAction: true, keyPressFormatting: true };
/**
 * linkedCurrComp holds the id of the CURRENCY item in the price set, so a new id there must be
 * repeated here and in STOCK_VALUE.
 */
const inChosenCurrency = { linkedCurrComp: 'CURRENCY', appendCurrMode: 'SUF_CODE' };
/**
 * Two items share these settings, so the sample parcel and the return parcel are picked from the
 * same list by the same key column.
 */
const fromParcels = { widgetId: parcelLookup.id, dsKeyColumnId: 'NO' };

const summaryTab = exampleForm(
  'PRODUCT_SUMMARY',
  [item('SUMMARY', 'TEXTAREA', { maxLength: '300', maxNumLines: '5', ...withHelp })],
  { plainLbl: 'In short' },
);

const descriptionTab = exampleForm('PRODUCT_DESCRIPTION', [item('DESCRIPTION', 'HTMLEDITOR')], {
  plainLbl: 'In full',
});

/**
 * The price set repeats this small form as the rows of its discounts table, so both fields exist
 * once per row and not once per product.
 */
const discountRow = exampleForm('PRODUCT_DISCOUNT', [
  item('FROM_QUANTITY', 'TEXT', { vType: 'NUMBER' }),
  item('DISCOUNT', 'RATE_FIELD'),
]);

/**
 * The listing action removes SELLER_PIN by this very id before it stores the product. Under
 * another id the PIN would be kept with the other values.
 */
const contactForm = exampleForm(
  'PRODUCT_CONTACT',
  [
    item('CONTACT_MAIL', 'TEXT', { vType: 'EMAIL' }),
    item('SELLER_PIN', 'PASSWORD', { minLength: '4', maxLength: '12', ...withHelp }),
  ],
  twoColumns,
);

/**
 * FLAWS starts hidden, and the conditions of productForm show it while CONDITION is USED and hide
 * it otherwise. The server follows the same rule: it asks for flaws if the value is USED and
 * ignores the field for NEW.
 */
const product = [
  mandatory('TITLE', 'TEXT', { minLength: '3', maxLength: '60', ...withHelp }),
  choice(
    'CATEGORY',
    'ICONCOMBO',
    { FU: 'Furniture', LI: 'Lighting', ST: 'Stationery' },
    withSelect,
  ),
  choice('BRAND', 'AUTO_SUGGEST', { AR: 'Aruna', AS: 'Ashoka', KA: 'Kaveri', NI: 'Nilgiri' }),
  choice(
    'MATERIALS',
    'ITEMSELECTOR',
    { BA: 'Bamboo', GL: 'Glass', SL: 'Steel', WO: 'Wood' },
    { rowSpan: '3', leftTitle: 'All materials', rightTitle: 'In this product' },
  ),
  item('COLOUR', 'COLOR_FIELD'),
  choice('CONDITION', 'RADIO_GROUP', { NEW: 'New', USED: 'Used' }, required),
  item('FLAWS', 'TEXT', { conditionalInd: 'Y', visibleInd: 'N', ...wide }),
  { ...tabPanel('PRODUCT_TEXTS', [summaryTab, descriptionTab]), ...wide },
];

/**
 * TITLE from the set above, and PRICE and CURRENCY from this one, are the values that the widget
 * of listed products shows as columns.
 */
const price = [
  choice('CURRENCY', 'COMBO', { INR: 'Indian rupee', KWD: 'Kuwaiti dinar' }, required),
  mandatory('PRICE', 'AMOUNT', { ...inChosenCurrency, ...withHelp }),
  item('STOCK_VALUE', 'AMOUNT', { linkedCurrComp: 'CURRENCY', ...formatsWhileTyping }),
  item('TAX_RATE', 'RATE_FIELD'),
  item('LEAST_ORDER', 'TEXT', { vType: 'NUMBER' }),
  item('EMPTY_BESIDE_LEAST_ORDER', 'EMPTY-CELL'),
  item('DISCOUNTS_TITLE', 'TITLE', heading('Discounts for large orders')),
  table(discountRow, 1, { ...extensible, ...wide }),
  item('FEES_LINK', 'HYPERLINK', { hideLabel: 'Y' }),
];

const fees = [item('FEES_NOTE', 'INFOPANEL', heading('What a listing costs'))];

/**
 * CITY has no options here, because productForm filters them by STATE: MH offers MU, NG and PN.
 * The server checks the pair against the same table, so a city added there is both offered and
 * accepted. AVAILABLE_FROM likewise gets its holidays from the dataDriven entry.
 */
const delivery = [
  choice('STATE', 'COMBO', states, { ...required, ...withSelect }),
  mandatory('CITY', 'COMBO', { ...withSelect, ...withHelp }),
  item('AVAILABLE_FROM', 'DATE', { highlightHolidaysInd: 'Y', ...withHelp }),
  item('BREAK_AFTER_DATE', 'EMPTY-ROW'),
  choice('DISPATCH_DAYS', 'CHECKBOX_GROUP', weekdays, { rowSpan: '3' }),
  item('DELIVERY_DAYS', 'SLIDER_FIELD', { minValue: '1', maxValue: '30' }),
  item('FREE_DELIVERY', 'TOGGLE', { readOnlyInd: 'N' }),
  group('PARCEL_SIZE', 'FORMCOMPOSIT', [
    item('LENGTH', 'TEXT', { vType: 'NUMBER' }),
    item('WIDTH', 'TEXT', { vType: 'NUMBER' }),
    item('HEIGHT', 'TEXT', { vType: 'NUMBER' }),
  ]),
  item('SAMPLE_PARCEL', 'LOOKUP', { ...fromParcels, ...withHelp }),
  item('RETURN_PARCEL', 'INDPNDNT_LKUP', fromParcels),
  // On the desktop a lookup is a button without a value, so the script shows this field beside it.
  item('RETURN_PARCEL_NO', 'TEXT', { readOnlyInd: 'Y', visibleInd: 'N' }),
  item('OFFERED_UNTIL', 'DATE', { jqm_datePicker_mode: 'native' }),
];

const pictures = [
  bannerPanel('BANNERS'),
  item('PHOTO', 'IMAGE_PICKER'),
  item('PHOTOS', 'UPLOADPANEL', { uploadFileFormats: 'jpg,png', ...withHelp }),
];

const seller = [
  group('SELLER_CARD', 'PANEL', [
    item('SELLER_LOGO', 'LOGO', { rawValues: ['pictures/logo.png'], anchor: '108px' }),
    item('SELLER_NAME', 'DISPLAYFIELD'),
    item('CHANNEL', 'HIDDEN'),
  ]),
  subForm(contactForm),
  item('SELLER_LINE', 'LINE', wide),
  group('DECLARATION', 'DESIGNER_PANEL', [
    item('DECLARATION_NOTE', 'LABEL'),
    choice('IS_TRUE', 'CHECKBOX', { Y: 'These details are true' }, required),
  ]),
];

/**
 * The carousel takes each bid list's widget id as both key and text, so lists that are added to
 * the gallery appear here without a change.
 */
const market = [
  item('LISTED', 'WIDGET', { widgetId: listedProducts.id, hideLabel: 'Y', ...wide }),
  choice('BIDS', 'WIDGET_CAROUSEL', Object.fromEntries(bidLists.map(({ id }) => [id, id]))),
];

/** This form has every type of item but the spinner. A binding that cannot draw one leaves it out. */
export const productForm = exampleForm(
  productFormId,
  [
    item('MANDATORY_NOTE', 'MAND_TEXT'),
    item('CONDITIONAL_NOTE', 'COND_MAND_TEXT'),
    fieldSet('PRODUCT_SET', product, twoColumns),
    fieldSet('PRICE_SET', price, twoColumns),
    fieldSet('FEES_SET', fees, { ...foldable, collapsibleFirstInd: 'Y', ...twoColumns }),
    fieldSet('DELIVERY_SET', delivery, { ...foldable, ...twoColumns }),
    fieldSet('PICTURES_SET', pictures, twoColumns),
    fieldSet('SELLER_SET', seller, twoColumns),
    fieldSet('MARKET_SET', market, { ...foldable, ...twoColumns }),
    buttonRow('FORM_BUTTONS', ['PREVIEW', 'LIST_PRODUCT'], 'LIST_PRODUCT'),
  ],
  {
    dataDriven: { AVAILABLE_FROM: (_, context) => holidayOptions(context) },
    filtered: { CITY: { by: 'STATE', options: citiesByState } },
    conditions: [
      when([equals('CONDITION', 'USED')], { FLAWS: 'show' }),
      when([differs('CONDITION', 'USED')], { FLAWS: 'hide' }),
    ],
  },
);

/**
 * The nested forms follow the form that embeds them. A new tab page or row form has to be added
 * here too, as nothing collects them from productForm.
 */
export const productForms = [productForm, summaryTab, descriptionTab, discountRow, contactForm];
