import type { Action } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import { perUser } from '../../core/state';
import { objectInField } from '../../core/transport/jsonField';
import { accepted, refused } from '../forms/submitAnswers';

export type Values = Record<string, unknown>;

/** A fault without an item id belongs to no single field. */
export type Fault = [reason: string, itemId?: string];

const keptFormsOf = perUser(() => new Map<string, Values[]>());

/** Returns everything that a user has sent with a form, the oldest first. */
export const keptOf = (formId: string, context: Context): Values[] =>
  keptFormsOf(context).get(formId) ?? [];

interface Rules {
  faultOf(values: Values, context: Context): Fault | undefined;
  /** Returns the values to store. By default these are all values. */
  trim?(values: Values): Values;
  confirmation: string;
}

/** Builds the action that stores a form's values until the server stops, or answers why it doesn't. */
export const keep =
  (formId: string, { faultOf, trim = (values) => values, confirmation }: Rules): Action =>
  (fields, context) => {
    const values = objectInField(fields, 'JSON_DATA');
    const earlier = keptOf(formId, context);
    const stored = trim(values);
    // The answer may have got lost, so the user sends the same form again.
    if (JSON.stringify(stored) === JSON.stringify(earlier.at(-1))) return accepted(confirmation);
    const [reason, itemId] = faultOf(values, context) ?? [];
    if (reason) return refused(reason, itemId ? { [itemId]: reason } : undefined);
    keptFormsOf(context).set(formId, [...earlier, stored]);
    return accepted(confirmation);
  };

export const textOf = (value: unknown) => String(value ?? '').trim();

/** Compares names, without regard to case. */
export const isSame = (one: unknown, other: unknown): boolean =>
  textOf(one).toLowerCase() === textOf(other).toLowerCase();

/** The app sends amounts without a format, whatever the user's is. */
export const isAboveZero = (value: unknown) =>
  /^\d+(\.\d+)?$/.test(textOf(value)) && Number(value) > 0;
