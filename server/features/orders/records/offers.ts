/*
 * Holds the goods and services from which orders are made. Goods are plain offers found by key,
 * while services form a list and carry more fields. Small helpers build the services' parameters
 * and logging fields, and a last step adds what all services have in common. makeOrder copies an
 * offer's fields into an item without copying nested lists, so orders share those and must not
 * change them.
 */
import type { Parameter, UnitField } from './order';

/** A product or a service that the sample seller offers. */
export interface Offer {
  /**
   * The address of the item's picture is made from this too, so a new title changes that address.
   */
  title: string;
  hsn_code: string;
  /**
   * In rupees for one unit, with paise as decimals: 262.25 becomes "262.25" in an order, and 2500
   * becomes "2500.00".
   */
  price: number;
}

export interface Service extends Offer {
  offer_params: Parameter[];
  /**
   * A text and not a boolean, so compare it with 'true'. The text 'false' would count as true in a
   * condition.
   */
  isFulfilmentRequired: 'true' | 'false';
  log_level: 'aggregate' | 'consumable_unit';
  version: '2.0';
  billing_cycle: 'monthly';
  /**
   * Goes with the log level 'consumable_unit'. byUnit sets both, so that neither is forgotten.
   */
  consumable_unit_fields?: { elements: UnitField[] };
}

/**
 * With "satisfies" each entry is checked as an Offer, yet the keys stay known, so a misspelt
 * product is a compile error.
 */
export const PRODUCTS = {
  officeChair: { title: 'Office chair', hsn_code: '9403', price: 2500 },
  ledLamp: { title: 'LED lamp', hsn_code: '9405', price: 200 },
  extensionBoard: { title: 'Extension board', hsn_code: '8536', price: 500 },
  laserPrinter: { title: 'Laser printer', hsn_code: '8443', price: 18000 },
  steelCupboard: { title: 'Steel cupboard', hsn_code: '9403', price: 8250 },
  ceilingFan: { title: 'Ceiling fan', hsn_code: '8414', price: 1449.5 },
  desktopComputer: { title: 'Desktop computer', hsn_code: '8471', price: 41990 },
  waterPurifier: { title: 'Water purifier', hsn_code: '8421', price: 9499 },
  copierPaper: { title: 'Copier paper', hsn_code: '4802', price: 262.25 },
  whiteboard: { title: 'Whiteboard', hsn_code: '9610', price: 1820 },
  fireExtinguisher: { title: 'Fire extinguisher', hsn_code: '8424', price: 2135.75 },
  woollenBlanket: { title: 'Woollen blanket', hsn_code: '6301', price: 715 },
} satisfies Record<string, Offer>;

/**
 * Keeps the values as a list and as one text: "fire safety" and "first aid" also give "fire
 * safety, first aid".
 */
const parameter = (display: string, ...values: string[]): Parameter => ({
  display,
  values,
  value: values.join(', '),
});

/**
 * Like parameter, but marked with the type 'core'. Parameters made without this have no type at
 * all.
 */
const core = (display: string, ...values: string[]): Parameter => ({
  type: 'core',
  ...parameter(display, ...values),
});

/**
 * Two services, the guard and the data entry, use this same array, so a change to it reaches both.
 */
const person: UnitField[] = [
  { code: 'name', display_name: 'Name', data_type: 'string' },
  { code: 'badge', display_name: 'Badge no.', data_type: 'string' },
];

const car: UnitField[] = [
  { code: 'registration', display_name: 'Registration no.', data_type: 'string' },
  { code: 'seats', display_name: 'Seats', data_type: 'integer' },
];

/** For such a service the seller names the persons or vehicles, and logs each of them. */
const byUnit = (elements: UnitField[]) =>
  ({ log_level: 'consumable_unit', consumable_unit_fields: { elements } }) as const;

/**
 * The version and the billing cycle are left out of the type, so they can't be set here for a
 * single service.
 */
const SERVICE_OFFERS: Omit<Service, 'version' | 'billing_cycle'>[] = [
  {
    title: 'Security guard',
    hsn_code: '998525',
    price: 18500,
    offer_params: [core('shift', '8 hours'), core('training', 'fire safety', 'first aid')],
    isFulfilmentRequired: 'true',
    ...byUnit(person),
  },
  {
    title: 'Office cleaning',
    hsn_code: '998533',
    price: 14250,
    offer_params: [core('rhythm', 'daily'), parameter('material', 'included')],
    isFulfilmentRequired: 'true',
    log_level: 'aggregate',
  },
  {
    title: 'Car with driver',
    hsn_code: '996601',
    price: 32000,
    offer_params: [core('distance', '2000 km a month'), core('fuel', 'diesel')],
    isFulfilmentRequired: 'true',
    ...byUnit(car),
  },
  {
    title: 'Canteen meals',
    hsn_code: '996333',
    price: 26750.5,
    offer_params: [core('meals', 'breakfast', 'lunch')],
    isFulfilmentRequired: 'true',
    log_level: 'aggregate',
  },
  {
    title: 'Lift maintenance',
    hsn_code: '998718',
    price: 7800,
    offer_params: [core('visits', 'monthly')],
    isFulfilmentRequired: 'false',
    log_level: 'aggregate',
  },
  {
    title: 'Data entry',
    hsn_code: '998513',
    price: 16900,
    offer_params: [core('languages', 'english', 'hindi')],
    isFulfilmentRequired: 'true',
    ...byUnit(person),
  },
];

export const SERVICES: Service[] = SERVICE_OFFERS.map((offer) => ({
  ...offer,
  version: '2.0',
  billing_cycle: 'monthly',
}));
