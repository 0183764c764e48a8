import { matches, VFVR } from '#core/registries/validationTypes';
import { VRB } from '#core/texts/resourceBundle';
import { format } from '#core/values/format';
import { isArray } from '#core/values/kinds';
import type { Count } from '../contract/definition';

export interface Verdict {
  isValid: boolean;
  /** Empty for a valid value, and for one that business code has refused. */
  message: string;
}

/** A bound that is missing or empty does not apply. Both bounds are inclusive. */
export interface LengthLimits {
  minLength?: Count;
  maxLength?: Count;
}

export interface MeasuredItem extends LengthLimits {
  itemType?: string;
}

/** The members have the names of a field's own members, so a field can pass itself. */
export interface CheckRules extends MeasuredItem {
  /** The field's label in messages. It is complete and has no marker. */
  elemLabel?: string;
  /** The name of a type in `VFVR`. */
  dataType?: string;
  allowBlank?: boolean;
  /**
   * While this message is set, every value is invalid. It belongs to a text that the field has
   * refused to store, or to an error that code has set, if such errors stay in the binding.
   */
  standingFault?: string;
  /** Returns the message for a value that breaks a rule of this kind of field. */
  ownFault?(text: string, value: unknown): string | undefined;
  /** Checks the length of a text in place of `fitsLength`. */
  doMinMaxValidation?(text: string, limits: MeasuredItem): boolean;
  /** Runs the form's VALIDATE handler, which refuses a value by returning false. */
  handleValidateEvent?(text: string): unknown;
}

/**
 * These types display a different value than they store, or measure their length in their own way.
 */
const unmeasuredTypes = ['lookup', 'spinner', 'date', 'wux-editablelookup', 'wux-lookup', 'amount'];

export const refusedWith = (message: string): Verdict => ({ isValid: false, message });

export const checkMessage = (key: string, ...values: unknown[]): string =>
  format(VRB.getFWBundleValue(key), ...values);

export const mandatoryMessage = (label?: string): string => checkMessage('ERR_MANDATORY', label);

const boundOf = (bound?: Count) => Number.parseInt(String(bound), 10);

export const isTooShort = (length: number, { minLength }: LengthLimits): boolean =>
  length < boundOf(minLength);

export const isTooLong = (length: number, { maxLength }: LengthLimits): boolean =>
  length > boundOf(maxLength);

export const fitsLength = (text: string, item: MeasuredItem): boolean =>
  unmeasuredTypes.includes(item.itemType?.toLowerCase() ?? '') ||
  !(isTooShort(text.length, item) || isTooLong(text.length, item));

/** An item's `minValue` and `maxValue` replace its lengths, unless they are 0. */
export const lengthLimitsOf = (
  item: LengthLimits & { minValue?: Count; maxValue?: Count },
): LengthLimits => ({
  minLength: item.minValue || item.minLength,
  maxLength: item.maxValue || item.maxLength,
});

/**
 * Returns the trimmed text of a value. It is empty for false, the number 0 and a list of empty
 * texts.
 */
export function judgedText(value: unknown): string {
  if (isArray(value) && !value.some(judgedText)) return '';
  return String(value || '').trim();
}

function faultOf(text: string, value: unknown, rules: CheckRules): string | undefined {
  if (text === '')
    return rules.allowBlank === false ? mandatoryMessage(rules.elemLabel) : undefined;
  const type = VFVR.getVtype(rules.dataType);
  if (type?.globalRe && !matches(text, type.globalRe)) return type.text;
  const ownFault = rules.ownFault?.(text, value);
  if (ownFault !== undefined) return ownFault;
  const fits = rules.doMinMaxValidation?.(text, rules) ?? fitsLength(text, rules);
  return fits ? undefined : checkMessage('ERR_MIN_MAX', rules.elemLabel);
}

/**
 * Checks the type's pattern, the field's own rule and the lengths, or for an empty value the
 * mandatory rule. Business code gets only values that have passed these checks. Nothing is stored
 * or marked.
 */
export function judge(value: unknown, rules: CheckRules): Verdict {
  const text = judgedText(value);
  const fault = rules.standingFault ?? faultOf(text, value, rules);
  if (fault !== undefined) return refusedWith(fault);
  return { isValid: rules.handleValidateEvent?.(text) !== false, message: '' };
}

/** Checks the value of a kind of field that has a single message for all errors. */
export function judgeWithMessage(value: unknown, rules: CheckRules, messageKey: string): Verdict {
  const verdict = judge(value, rules);
  if (verdict.isValid) return verdict;
  return refusedWith(rules.standingFault ?? checkMessage(messageKey, rules.elemLabel));
}

/** Adds changes to the rules. The rules may be a field, whose methods a shallow copy would lose. */
export const rulesWith = (rules: CheckRules, changes: CheckRules): CheckRules => ({
  elemLabel: rules.elemLabel,
  itemType: rules.itemType,
  dataType: rules.dataType,
  allowBlank: rules.allowBlank,
  minLength: rules.minLength,
  maxLength: rules.maxLength,
  standingFault: rules.standingFault,
  ownFault: rules.ownFault?.bind(rules),
  doMinMaxValidation: rules.doMinMaxValidation?.bind(rules),
  handleValidateEvent: rules.handleValidateEvent?.bind(rules),
  ...changes,
});
