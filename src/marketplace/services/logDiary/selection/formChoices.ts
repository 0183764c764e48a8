import type { FormManager } from '#forms/manager/formManager';
import { isNoChoice } from '#forms/values/options/optionList';
import { type Choices, nothingChosen } from './choices';

/** Returns the key that is chosen in a field. Bindings store different values if there is none. */
export function chosenIn({ model }: FormManager, itemId: string): string {
  const value = model.getValue(itemId);
  return isNoChoice(value) ? nothingChosen : String(value);
}

/** Replaces the choices of a field, and selects one of them. Without a key nothing is selected. */
export function offerIn(
  form: FormManager,
  itemId: string,
  { keys, vals }: Choices = { keys: [], vals: [] },
  key = nothingChosen,
): void {
  // Otherwise the field would report the removal of the selected key as a choice of the user.
  form.model.updateField(itemId, nothingChosen);
  form.updateComboRawStore(itemId, keys, vals);
  form.model.setValue(itemId, key);
  // An empty field is no error before the user has had the chance to choose.
  if (key === nothingChosen) form.clearInvalid(itemId);
}
