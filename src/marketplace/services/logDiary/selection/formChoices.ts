import type { FormManager } from '#forms/manager/formManager';
import { isNoChoice } from '#forms/values/options/optionList';
import { type Choices, nothingChosen } from './choices';

/** Bindings store different values while nothing is chosen. */
export function chosenIn({ model }: FormManager, itemId: string): string {
  const value = model.getValue(itemId);
  return isNoChoice(value) ? nothingChosen : String(value);
}

/** Replaces the choices of a field, and chooses one for the user. Without a key the field is empty. */
export function offerIn(
  form: FormManager,
  itemId: string,
  { keys, vals }: Choices = { keys: [], vals: [] },
  key = nothingChosen,
): void {
  // The field would report the loss of its chosen key like a choice of the user.
  form.model.updateField(itemId, nothingChosen);
  form.updateComboRawStore(itemId, keys, vals);
  form.model.setValue(itemId, key);
  // The user has not had the chance to choose.
  if (key === nothingChosen) form.clearInvalid(itemId);
}
