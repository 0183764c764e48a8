import { ns } from '#core/values/namespace';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { ids } from '../ids';
import { addressFields, addressLine } from './address';

/** The addresses as the server has sent them, in the order of the rows. */
export const updateProfile = ns('vq.zav.updateProfile') as { addressDetails?: unknown[] };

/** The server reads the locality from the rows themselves. */
const submittedFields = addressFields.filter((itemId) => itemId !== 'ADDR_AREA_LOC');

/** The model holds one list of values for each field of the rows. */
const listsOf = (wizard: FormManager) =>
  (wizard.model.getValue(ids.addressRows) ?? {}) as Record<string, unknown[] | undefined>;

const countAddresses = (wizard: FormManager) => listsOf(wizard).ADDR_TYPE_OF_ADDRESS?.length ?? 0;

/** Returns the values of a row, by default those of all its fields. */
export function readRow(wizard: FormManager, index: number, itemIds?: string[]): ModelData {
  const lists = listsOf(wizard);
  return Object.fromEntries(
    (itemIds ?? Object.keys(lists)).map((itemId) => [itemId, lists[itemId]?.[index] ?? '']),
  );
}

/** The seller enters the address in another form, so only this tells the wizard that it would be lost. */
export function writeRow(wizard: FormManager, index: number, address: ModelData): void {
  const { entries, md } = wizard.model;
  entries.note(md, { itemId: ids.addressLine, index, multiFormId: ids.addressRows });
  const write = (itemId: string, value: unknown) =>
    wizard.model.setValue(itemId, value ?? '', false, index, ids.addressRows);
  for (const itemId of addressFields) write(itemId, address[itemId]);
  write('OFFICE_TYPE', address.ADDR_TYPE_OF_ADDRESS);
  write(ids.addressLine, addressLine(address));
}

/** However many rows the model holds, a repeated sub-form starts with a fixed number of them. This adds the others. */
export function showAllAddresses(wizard: FormManager): void {
  const drawn = wizard.getNumberOfSubForms(ids.addressRows);
  if (drawn === undefined) return;
  const { dataChanged } = wizard.model;
  for (let row = drawn; row < countAddresses(wizard); row++) wizard.addNext(ids.addressRows);
  wizard.model.setDataChanged(dataChanged);
}

/** If the last row is deleted, an empty one replaces it, so that the seller can enter another address. */
export function deleteAddress(wizard: FormManager, index: number): void {
  const count = wizard.getNumberOfSubForms(ids.addressRows) ?? 0;
  if (!(index >= 0 && index < count)) return;
  updateProfile.addressDetails?.splice(index, 1);
  wizard.removeAt(index, ids.addressRows);
  if (count === 1) wizard.addNext(ids.addressRows);
}

/** Stands in the empty row. Whether a profile needs an address is up to the server. */
export const missingAddress = 'Tap Edit to enter an address.';

export const submittedAddresses = (wizard: FormManager): ModelData[] =>
  Array.from({ length: countAddresses(wizard) }, (_, index) =>
    readRow(wizard, index, submittedFields),
  );
