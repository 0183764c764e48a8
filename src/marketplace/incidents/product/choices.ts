import { vq } from '#core/root';
import { htmlDecode } from '#core/values/texts';
import type { FormManager } from '#forms/manager/formManager';
import { getItemValue } from '#forms/manager/itemValues';
import type { Row } from '#forms/manager/liveForm';
import type { Specification } from './productRecord';
import type { SpecificationFault } from './report';

declare global {
  interface VqZav {
    /** The sellers that the form offers, by their ids, with each one's price. */
    productSellerIndexer?: Record<string, { offer_price: string }>;
    /** The values of each specification that the form offers. */
    tpIndexer?: Record<string, Specification['sub_specs']>;
  }
  var loadSellerDetailsOnPriceSectionForm: typeof offerProduct;
  var loadSpecTypeDetailsOnProdSpecForm: typeof offerSpecifications;
}

/** The rows of this sub-form are the specifications that the user reports. */
const rowsId = 'INCIDENT_SPEC_FORM';

const countRows = (form: FormManager): number => form.getNumberOfSubForms(rowsId) ?? 0;

type Choice = [key: string, text: string];

/** Replaces the choices of a field, and clears what was chosen among the earlier ones. */
function offer(form: FormManager, itemId: string, choices: Choice[], ...row: Row): void {
  const keys = choices.map(([key]) => key);
  const texts = choices.map(([, text]) => text);
  form.clearValues([itemId], false, ...row);
  form.updateComboRawStore(itemId, keys, texts, ...row);
}

const choicesOf = (entries: { code: string; display_string: string }[] = []): Choice[] =>
  entries.map(({ code, display_string }) => [code, display_string]);

const valuesFor = (form: FormManager, index: number) =>
  vq.zav.tpIndexer?.[getItemValue('SPEC_TYPES', index, form, rowsId)];

/** Shows the product's own value for the specification that is chosen in a row. */
export function showValue(form: FormManager, index: number): void {
  const code = getItemValue('SPEC_NAME', index, form, rowsId);
  const chosen = valuesFor(form, index)?.find((one) => one.code === code);
  form.model.setValue('SPEC_VALUE', htmlDecode(chosen?.value), true, index, rowsId);
}

/** Offers the choices that belong to the specification of a row. */
export function offerValues(form: FormManager, index: number): void {
  offer(form, 'SPEC_NAME', choicesOf(valuesFor(form, index)), index, rowsId);
  showValue(form, index);
}

function fillRow(form: FormManager, index: number): void {
  const { technical_specifications } = vq.zav.incidentProductDet ?? {};
  offer(form, 'SPEC_TYPES', choicesOf(technical_specifications), index, rowsId);
  offerValues(form, index);
}

export function addRow(form: FormManager): void {
  form.addNext(rowsId);
  fillRow(form, countRows(form) - 1);
}

/** If the last row is removed, an empty one replaces it. */
export function removeRow(form: FormManager, index: number): void {
  form.removeAt(index, rowsId);
  if (countRows(form) === 0) addRow(form);
}

/** Returns what the user has entered in the rows, with the labels of the choices. */
export const specificationFaults = (form: FormManager): SpecificationFault[] =>
  Array.from({ length: countRows(form) }, (_, index) => {
    const read = (itemId: string) => getItemValue(itemId, index, form, rowsId);
    const readText = (itemId: string) =>
      String(form.getDropDownDisplayValue(itemId, read(itemId), index, rowsId) ?? '');
    return {
      specificationType: read('SPEC_TYPES'),
      specificationPrimaryName: readText('SPEC_TYPES'),
      specificationCode: read('SPEC_NAME'),
      specificationName: readText('SPEC_NAME'),
      specificationValue: read('SPEC_VALUE'),
      specificationCorrectValue: read('SPEC_CORRECT_VALUE'),
    };
  });

function offerSpecifications(form: FormManager): void {
  const specifications = vq.zav.incidentProductDet?.technical_specifications ?? [];
  vq.zav.tpIndexer = Object.fromEntries(
    specifications.map(({ code, sub_specs }) => [code, sub_specs]),
  );
  for (let index = 0; index < countRows(form); index++) fillRow(form, index);
}

/** Shows the chosen seller's price for the product. */
export function showPrice(form: FormManager): void {
  const seller = vq.zav.productSellerIndexer?.[getItemValue('SELLER_NAME', undefined, form)];
  form.model.setValue('OFFERED_PRICE', seller?.offer_price ?? '', true);
}

/** Offers the sellers and the specifications of the product that is on the screen, if there is one. */
export function offerProduct(form: FormManager): void {
  const sellers = vq.zav.productSellers ?? [];
  vq.zav.productSellerIndexer = Object.fromEntries(
    sellers.map(({ seller_details, offer_price: price }) => [
      seller_details.company_id,
      { offer_price: price ? `${price.currency} ${price.value}` : '' },
    ]),
  );
  const choices = sellers.map(
    ({ seller_details: { company_id, name } }): Choice => [company_id, name],
  );
  offer(form, 'SELLER_NAME', choices);
  showPrice(form);
  offerSpecifications(form);
}

Object.assign(globalThis, {
  loadSellerDetailsOnPriceSectionForm: offerProduct,
  loadSpecTypeDetailsOnProdSpecForm: offerSpecifications,
});
