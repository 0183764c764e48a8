/*
 * Stores the products that a seller sends and shows them in a list widget. The action built by
 * keep calls faultOf first and stores the trimmed values if it finds nothing. Both the title check
 * and the widget read through productsOf, so a product counts for both as soon as it is stored.
 */
import { column, widget } from '../../builders/widgets';
import type { Context } from '../../core/marketplace';
import { parcelList } from '../gallery/parcels';
import { bundle } from './exampleForm';
import { type Fault, isAboveZero, keep, keptOf, textOf, type Values } from './keeping';
import { liesIn } from './places';

/**
 * The id lives here because the product form imports this module for its widgets, and importing it
 * from there would make a cycle.
 */
export const productFormId = 'PRODUCT_FORM';

/** Every seller has listed one product before. */
const productsOf = (context: Context): Values[] => [
  { TITLE: 'Wall clock', PRICE: '100', CURRENCY: 'INR' },
  ...keptOf(productFormId, context),
];

function faultOf(values: Values, context: Context): Fault | undefined {
  const title = textOf(values.TITLE).toLowerCase();
  if (!title) return ['The product needs a title.', 'TITLE'];
  // Case and outer spaces don't count, so "WALL clock " clashes with the first product. An
  // unchanged repeat of the last product doesn't get this far, as keep confirms it beforehand.
  if (productsOf(context).some(({ TITLE }) => textOf(TITLE).toLowerCase() === title)) {
    return ['A product with this title is listed already.', 'TITLE'];
  }
  if (values.CONDITION === 'USED' && !textOf(values.FLAWS)) {
    return ['Name the flaws of a used product.', 'FLAWS'];
  }
  if (!isAboveZero(values.PRICE)) return ['The price must be above zero.', 'PRICE'];
  if (!liesIn(values.STATE, values.CITY)) return ['Choose a city of that state.', 'CITY'];
}

export const listProduct = keep(productFormId, {
  faultOf,
  // Since keep compares trimmed values, a repeat that differs in the PIN alone still counts as the
  // same product.
  trim: ({ SELLER_PIN: _, ...values }) => values,
  confirmation: 'Your product is listed.',
});

export const listedProducts = widget('LISTED_PRODUCTS_APP', 'LIST', {
  sync: 'never',
  base: { BUNDLE_KEY: bundle },
  records: (_, context) =>
    productsOf(context).map(({ TITLE, PRICE, CURRENCY }) => ({ TITLE, PRICE, CURRENCY })),
  additionalData: { UNIQUE_COLUMN: 'TITLE' },
  view: {
    VIEW_DISPLAY_NM: 'LBL_LISTED',
    FLD_BUNDLE_KEY: bundle,
    TEMPLATE_ID: 'NONE',
    FLD_TOOLS_LIST: 'REFRESH',
    FLD_RECORDS_PER_PAGE: '10',
    FLD_COLUMN_LIST: [column('TITLE'), column('PRICE', 'float'), column('CURRENCY')],
  },
});

export const parcelLookup = parcelList('PARCEL_LOOKUP_APP', 'LIST', {
  sync: 'never',
  view: { VIEW_DISPLAY_NM: 'LBL_PARCEL_LOOKUP', FLD_TOOLS_LIST: '', FLD_RECORDS_PER_PAGE: '10' },
});
