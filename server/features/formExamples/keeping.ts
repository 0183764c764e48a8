import type { Action } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import { perUser } from '../../core/state';
import { objectInField } from '../../core/transport/jsonField';
import { accepted, refused } from '../forms/submitAnswers';

export type Values = Record<string, unknown>;

/** A fault without an item id belongs to no single field. */
export type Fault = [reason: string, itemId?: string];

const keptFormsOf = perUser(() => new Map<string, Values[]>());

/** Returns all that a user has sent with a form, the oldest first. */
export const keptOf = (formId: string, context: Context): Values[] =>
  keptFormsOf(context).get(formId) ?? [];

interface Rules {
  faultOf(values: Values, context: Context): Fault | undefined;
  /** Returns the values that are worth keeping. The default is all of them. */
  trim?(values: Values): Values;
  confirmation: string;
}

/** Builds the action that keeps a form's values until the server ends, or says why it doesn't. */
export const keep =
  (formId: string, { faultOf, trim = (values) => values, confirmation }: Rules): Action =>
  (fields, context) => {
    const values = objectInField(fields, 'JSON_DATA');
    const [reason, itemId] = faultOf(values, context) ?? [];
    if (reason) return refused(reason, itemId ? { [itemId]: reason } : undefined);
    keptFormsOf(context).set(formId, [...keptOf(formId, context), trim(values)]);
    return accepted(confirmation);
  };

export const textOf = (value: unknown) => String(value ?? '').trim();

/** The app sends amounts plain, whatever the user's format is. */
export const isAboveZero = (value: unknown) =>
  /^\d+(\.\d+)?$/.test(textOf(value)) && Number(value) > 0;
