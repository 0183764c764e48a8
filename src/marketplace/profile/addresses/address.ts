/*
 * Names the fields of an address and joins some of them into the single line that a row of the
 * wizard holds.
 */
import { isEmpty } from '#core/values/kinds';
import type { ModelData } from '#forms/model/modelData';

/** A row of the wizard and the address form both have these fields. */
export const addressFields = [
  'ADDR_TYPE_OF_ADDRESS',
  'ADDR_TINCST',
  'ADDR_TINVAT',
  'ADDR_COUNTRY',
  'ADDR_PINCODE',
  'ADDR_AREA_LOC',
  'ADDR_EMAIL_ID',
  'ADDR_ROAD_NUM',
  'ADDR_TOWN_CITY',
  'ADDR_PHONE_NUM',
  'ADDR_STATE_FLD',
  'ADDR_FLAT_NUM',
  'ADDR_NAME_PREMISES',
];

/**
 * The order here is the order of the parts in the line.
 */
const lineFields = [
  'ADDR_TYPE_OF_ADDRESS',
  'ADDR_NAME_PREMISES',
  'ADDR_ROAD_NUM',
  'ADDR_TOWN_CITY',
  'ADDR_STATE_FLD',
  'ADDR_COUNTRY',
  'ADDR_PINCODE',
  'ADDR_PHONE_NUM',
  'ADDR_EMAIL_ID',
];

/**
 * Empty parts are skipped, so no stray commas appear: addcomma('Pune', 'MG Road') gives "MG Road,
 * Pune".
 */
const addcomma = (value: unknown, text?: string): string =>
  [text, value].filter((part) => !isEmpty(part)).join(', ');

export const addressLine = (address: ModelData): string =>
  lineFields.reduce((line, itemId) => addcomma(address[itemId], line), '');

Object.assign(globalThis, { addcomma });
