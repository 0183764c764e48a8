/*
 * Builds the catalogue from the goods that orders use and answers questions about it. It is
 * computed once on loading, and the position of a product in PRODUCTS decides its id, so a change
 * of order there changes the ids. An incident about an offer takes its product data from here,
 * while an order is linked to an offer only by the title of its first item.
 */
import { marks } from '../../../core/transport/marks';
import { type Offer, PRODUCTS } from '../../orders/records/offers';
import type { Order } from '../../orders/records/order';
import { SELLER } from '../../orders/records/parties';
import { CATEGORIES, type Category, nameOfCategory } from './officers';

export interface SellerParty {
  orgId: string;
  name: string;
}

export const QUICK_SUPPLIES: SellerParty = { orgId: 'ORG-2', name: 'Quick Supplies' };

interface Specification {
  code: string;
  display_string: string;
  sub_specs: { code: string; display_string: string; value: string }[];
}

/**
 * Derives the code of each line from its name, so "HSN code" becomes "HSN_CODE".
 */
const specification = (
  code: string,
  display_string: string,
  values: Record<string, string>,
): Specification => ({
  code,
  display_string,
  sub_specs: Object.entries(values).map(([name, value]) => ({
    code: name.toUpperCase().replaceAll(' ', '_'),
    display_string: name,
    value,
  })),
});

/** An offer of the catalogue, as the app gets it for a report on a fault. */
export interface CatalogueOffer {
  PRODUCT_DETAILS: {
    catalog_id: string;
    title: string;
    description: string;
    brand: string;
    model: string;
    category: { category_id: string; name: string };
    images: { medium: string }[];
    /**
     * productDetailsOf reads the price of the first variant only.
     */
    variants: { 'Offer Price': { value: number } }[];
    technical_specifications: Specification[];
  };
  SELLERS: {
    seller_details: { company_id: string; name: string; master_company_id: string; oem: string };
    offer_price: { currency: string; value: number };
  }[];
}

/** Each seller is its own master company. */
const soldBy = ({ orgId, name }: SellerParty, value: number) => ({
  seller_details: { company_id: orgId, name, master_company_id: orgId, oem: 'N' },
  offer_price: { currency: 'INR', value },
});

/**
 * The key type demands an entry for each product, so a new product without a category does not
 * compile.
 */
const categories: Record<keyof typeof PRODUCTS, Category> = {
  officeChair: CATEGORIES.chairs,
  ledLamp: CATEGORIES.lighting,
  extensionBoard: CATEGORIES.appliances,
  laserPrinter: CATEGORIES.computers,
  steelCupboard: CATEGORIES.cupboards,
  ceilingFan: CATEGORIES.appliances,
  desktopComputer: CATEGORIES.computers,
  waterPurifier: CATEGORIES.appliances,
  copierPaper: CATEGORIES.stationery,
  whiteboard: CATEGORIES.stationery,
  fireExtinguisher: CATEGORIES.safety,
  woollenBlanket: CATEGORIES.safety,
};

const chairSpecifications = [
  specification('SIZE', 'Size', { Width: '60 cm', Height: '110 cm' }),
  specification('MATERIAL', 'Material', { Frame: 'Steel' }),
];

/** Nobody sells the blankets any more. */
function sellersOf(title: string): SellerParty[] {
  // The offer itself stays in the catalogue, so it can still be reported, though only without a
  // seller.
  if (title === PRODUCTS.woollenBlanket.title) return [];
  return title === PRODUCTS.officeChair.title ? [SELLER, QUICK_SUPPLIES] : [SELLER];
}

/**
 * The index counts from 0, so the first product becomes "P1" with the model "S-100". Within
 * SELLERS the inner index counts the sellers instead: at a price of 1000 the first asks 1000 and
 * the second 1250.
 */
function catalogueOffer({ title, price, hsn_code }: Offer, index: number, category: Category) {
  // This compares the objects themselves, which works because the table of categories refers to
  // the entries of CATEGORIES and does not copy them.
  const isChair = category === CATEGORIES.chairs;
  return {
    PRODUCT_DETAILS: {
      catalog_id: `P${index + 1}`,
      title,
      description: `${title} for offices, with a warranty of one year.`,
      brand: 'Sample',
      model: `S-${100 + index}`,
      category: { category_id: category.id, name: nameOfCategory(category) },
      images: [
        { medium: `${marks.url}/market/pictures/${title.toLowerCase().replaceAll(' ', '-')}.svg` },
      ],
      variants: [{ 'Offer Price': { value: price } }],
      technical_specifications: isChair
        ? chairSpecifications
        : [specification('TAX', 'Tax', { 'HSN code': hsn_code })],
    },
    SELLERS: sellersOf(title).map((seller, index) => soldBy(seller, price + index * 250)),
  };
}

/** The goods of the catalogue. The first is the office chair, which two sellers offer. */
export const CATALOGUE: CatalogueOffer[] = Object.entries(PRODUCTS).map(([name, offer], index) =>
  catalogueOffer(offer, index, categories[name as keyof typeof PRODUCTS]),
);

/**
 * Accepts any value from a form. A missing id becomes the text "undefined", which matches no
 * offer, so the result is undefined as for an unknown id.
 */
export const findOffer = (id: unknown): CatalogueOffer | undefined =>
  CATALOGUE.find(({ PRODUCT_DETAILS }) => PRODUCT_DETAILS.catalog_id === String(id));

/** Returns the data about an offer that an incident stores. */
export function productDetailsOf({ PRODUCT_DETAILS }: CatalogueOffer) {
  const { catalog_id, title, category, variants, description, brand, model } = PRODUCT_DETAILS;
  // The price is stored as a text, and is empty if the offer has no variants.
  return {
    productId: catalog_id,
    productName: title,
    productCategoryId: category.category_id,
    productCategoryName: category.name,
    productPrice: String(variants[0]?.['Offer Price'].value ?? ''),
    description,
    brand,
    model,
  };
}

/** Returns the category of an order by its first item. */
export function categoryOf({ order_items: [first] }: Order): { category_id: string; name: string } {
  // The services stand in for an order without items, or for a first item whose title is not
  // exactly that of an offer.
  const { id, path } = CATEGORIES.services;
  const offer = CATALOGUE.find(({ PRODUCT_DETAILS }) => PRODUCT_DETAILS.title === first?.title);
  return offer?.PRODUCT_DETAILS.category ?? { category_id: id, name: nameOfCategory({ path }) };
}
