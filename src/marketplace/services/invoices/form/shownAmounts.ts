/*
 * Links the amount rules to the form: amounts are read from its model, computed, and written back
 * at index 0 under `amountsId`, except the total due, which is a field of its own. Nothing is
 * cached, so a result that builds on another must be shown after it.
 */
import type { FormManager } from '#forms/manager/formManager';
import { setItemValue } from '#forms/manager/itemValues';
import {
  type Amounts,
  amountsId,
  amountsIn,
  isRefused,
  results,
  totalDue,
  typedIds,
} from './amounts';

export const shownAmounts = (form: FormManager): Amounts => amountsIn(form.getModelData());

export const showAmount = (form: FormManager, itemId: string, value: unknown): void =>
  setItemValue(itemId, value, 0, form, amountsId);

export const showResult = (form: FormManager, itemId: keyof typeof results): void =>
  showAmount(form, itemId, results[itemId](shownAmounts(form)));

export const showTotalDue = (form: FormManager): void =>
  form.model.setValue('SERVICE_TOTAL_AMOUNT_DUE', totalDue(shownAmounts(form)));

/** Marks the amounts below 0, and returns false if there are any. */
export function judgeAmounts(form: FormManager): boolean {
  const amounts = shownAmounts(form);
  // All refused amounts are collected first, so that each gets its mark and not just the first.
  const refused = typedIds.filter((itemId) => isRefused(amounts[itemId]));
  for (const itemId of refused) form.markInvalid(itemId, 'Invalid amount', 0, amountsId);
  return refused.length === 0;
}
