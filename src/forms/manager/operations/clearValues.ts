import { isArray, isEmpty } from '#core/values/kinds';
import { notifyAmounts } from '../../values/numbers/linkedCurrency';
import { atOnce, queuedForField } from '../callQueue';
import { flaggedFieldAt, isRowWaiting, whenRowDrawn } from '../findField';
import type { LiveForm, Row } from '../liveForm';
import { isUndrawn } from '../undrawnFields';
import { holdsRows } from '../wrapperRequests';

const reset = queuedForField((form, itemId: string, row: Row) => {
  flaggedFieldAt(form, itemId, row)?.reset?.();
});

/** Raises no event, and does not mark the form as changed. */
function empty(form: LiveForm, itemId: string, row: Row): void {
  const field = flaggedFieldAt(form, itemId, row);
  if (!field) return;
  field.value = '';
  form.model.updateField(itemId, '', ...row);
  if (field.showCleared) field.showCleared();
  else if (holdsRows(field)) field.setValue?.('', false);
  else field.setFieldValue?.('');
  notifyAmounts(form.model, itemId);
}

/** Only the screen waits. Otherwise the step that waits would delete a value that was set after it. */
function emptyLater(form: LiveForm, itemId: string, row: Row): void {
  const holdsValue = (now: Row) => !isEmpty(form.model.getValue(itemId, ...now));
  const show = (now: Row) => {
    if (!holdsValue(now)) empty(form, itemId, now);
  };
  if (holdsValue(row)) form.model.updateField(itemId, '', ...row);
  if (isRowWaiting(form, row)) whenRowDrawn(form, row, show);
  else form.add_to_queue(() => show(row));
}

const isDrawn = (form: LiveForm, itemId: string, row: Row) =>
  form.formPanelRendered && !isUndrawn(form, itemId) && !isRowWaiting(form, row);

/** Empties the fields. With `resets`, it restores their initial values. */
export const clearValues = atOnce((form, itemIds: string[], resets?: boolean, ...row: Row) => {
  if (!isArray(itemIds)) return;
  for (const itemId of itemIds) {
    if (resets === true) reset.call(form, itemId, row);
    else if (isDrawn(form, itemId, row)) empty(form, itemId, row);
    else emptyLater(form, itemId, row);
  }
});
