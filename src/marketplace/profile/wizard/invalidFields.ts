import type { ItemDefinition } from '#forms/contract/definition';
import type { FormManager } from '#forms/manager/formManager';

/** Returns the ids of the required fields that fail their check, separated by commas. */
export const getInvalidFields = (fields: ItemDefinition[], form: FormManager): string =>
  fields
    .filter(
      ({ itemId = '', requiredInd }) =>
        requiredInd === 'Y' && form.validateFields(itemId) === false,
    )
    .map(({ itemId }) => itemId)
    .join(',');

Object.assign(globalThis, { getInvalidFields });
