import { isArray, isBoolean, isObject } from '#core/values/kinds';
import { VFEC } from '../formEvents';
import type { FormManager } from '../manager/formManager';
import type { Row } from '../manager/liveForm';
import { isInRow } from '../model/modelData';

/** Both validation handlers get this record, with everything that the caller has added. */
export interface ValidationRecord {
  isPreValid?: unknown;
  isDefaultValid?: boolean;
  [member: string]: unknown;
}

export interface FieldsRequest {
  fieldNames?: string[];
  index?: number;
  /** The id of the repeated sub-form. */
  parent?: string;
}

type Fields = Pick<FormManager, 'findField'>;

/**
 * Runs a check between its two handlers. PRE_VALIDATE may decide on its own. POST_VALIDATE may
 * overrule the check, but not the final one.
 */
export function validateWithHandlers(
  runHandler: (event: string) => unknown,
  record: ValidationRecord,
  check: () => boolean,
  lastCheck = () => true,
): boolean {
  const before = runHandler(VFEC.PRE_VALIDATE);
  if (isBoolean(before)) return before;
  if (isObject(before)) {
    record.isPreValid = before.isPreValid;
    if (before.defaultValidation !== true) return Boolean(before.isPreValid);
  }
  const isDefaultValid = check();
  record.isDefaultValid = isDefaultValid;
  const verdict = runHandler(VFEC.POST_VALIDATE) ?? isDefaultValid;
  return lastCheck() && Boolean(verdict);
}

type RefusedForm = Pick<
  FormManager,
  'wrapper' | 'hasWrapperEnded' | 'isHandlingChange' | 'isOpening'
>;

/** Leads the user to what a check has marked. */
export function showFirstFault(form: RefusedForm): void {
  // The user may be busy elsewhere while code checks the form by itself.
  const isUsersStep = !form.isOpening && !form.isHandlingChange;
  // A handler may have marked fields of its own, or closed the form.
  if (isUsersStep && !form.hasWrapperEnded) form.wrapper.showFirstFault?.();
}

type CheckedForm = RefusedForm & Pick<FormManager, 'runFormHandler' | 'isUploadPanelValid'>;

export const isFormValid = (form: CheckedForm, given?: ValidationRecord | null): boolean => {
  const record = given ?? {};
  const hasLedElsewhere = form.hasWrapperEnded ? undefined : form.wrapper.watchFocus?.();
  const isValid = validateWithHandlers(
    (event) => form.runFormHandler(event, record),
    record,
    () => !form.hasWrapperEnded && form.wrapper.doFormValidation(),
    () => form.isUploadPanelValid(),
  );
  // A handler may have chosen where the user goes on.
  if (!isValid && !hasLedElsewhere?.()) showFirstFault(form);
  return isValid;
};

/**
 * Returns the results by item id, and for items in a row by "SUBFORM_ITEM_index". Moves the focus
 * to the first invalid field.
 */
export function isFieldsValid(
  form: Fields,
  { fieldNames = [], index, parent }: FieldsRequest,
): Record<string, boolean> {
  const isRow = isInRow({ index, multiFormId: parent });
  const results: Record<string, boolean> = {};
  let hasFocused = false;
  for (const itemId of fieldNames) {
    const field = form.findField(itemId, index, parent);
    if (!field?.validate) continue;
    const isValid = field.validate();
    results[isRow ? `${parent}_${itemId}_${index}` : itemId] = isValid;
    if (isValid || hasFocused) continue;
    field.focus?.();
    hasFocused = true;
  }
  return results;
}

/** Outside a row, a field that is missing or has no check leaves a gap in the list. */
export function isFieldValid(
  form: Fields,
  itemIds: string | string[],
  ...[index, multiFormId]: Row
): (boolean | undefined)[] {
  const fieldNames = isArray(itemIds) ? itemIds : [itemIds];
  const results = isFieldsValid(form, { fieldNames, index, parent: multiFormId });
  return isInRow({ index, multiFormId })
    ? Object.values(results)
    : fieldNames.map((itemId) => results[itemId]);
}

/** Checks all the listed fields without moving the focus. */
export const isFormFieldsValid = (
  form: Fields,
  { children = [] }: { children?: { itemId?: string }[] },
): boolean =>
  !children.map(({ itemId = '' }) => form.findField(itemId)?.validate?.()).includes(false);
