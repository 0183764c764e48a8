import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { inUserLanguage } from '../../../core/startUp/texts';
import { recordAnswer } from '../../../core/transport/envelopes';
import { objectInField } from '../../../core/transport/jsonField';
import { html } from '../../../core/transport/page';
import type { Fields } from '../../../core/transport/request';
import { refused } from '../../orders/records/outcome';
import type { Side } from '../records/cycles';
import type { Diary } from '../records/diary';
import { diariesOf, sidesOf } from '../state';

/** Thrown by an operation that is impossible now. The message tells the user why. */
class Refusal extends Error {}

export function refuse(reason: string): never {
  throw new Refusal(reason);
}

/** Makes an operation of the services' view. The step returns further fields for the answer, or refuses. */
export const operation =
  (step: (fields: Fields, context: Context) => object | undefined): Action =>
  (fields, context) => {
    try {
      return recordAnswer({ responseCode: 'SUCCESS', ...step(fields, context) });
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      return recordAnswer(refused(inUserLanguage(error.message, context)));
    }
  };

/** Writes a record in the form that the app reads: JSON with character references. */
export const recordText = (record: object): string => html`${JSON.stringify(record)}`.text;

/** Returns the records of a list that a request sends as JSON. */
export const recordsIn = (fields: Fields, field: string): Record<string, unknown>[] =>
  Object.values(objectInField(fields, field)).map((record) => Object(record));

/** Returns the argument if the user is on one of the allowed sides. An unknown id is refused in the same way. */
export function openFor<Found extends { diary: Diary }>(
  context: Context,
  found: Found | undefined,
  ...allowed: Side[]
): Found {
  const sides = found ? sidesOf(found.diary, context) : [];
  const isAllowed = sides.some((side) => allowed.length === 0 || allowed.includes(side));
  if (found && isAllowed) return found;
  return refuse(
    `Only the ${allowed[0] ?? 'seller and the consignee'} of this service may do that.`,
  );
}

/** Finds the diary that a request names by its service and its consignee. */
export function askedDiary(fields: Fields, context: Context, ...sides: Side[]): Diary {
  const { order_item_id = '', consignee_qev_id = '' } = fields;
  const diary = diariesOf(context).find(order_item_id, consignee_qev_id);
  return openFor(context, diary && { diary }, ...sides).diary;
}
