import type { Action } from '../../../core/feature';
import type { Context } from '../../../core/marketplace';
import { recordAnswer } from '../../../core/transport/envelopes';
import { objectInField } from '../../../core/transport/jsonField';
import { html } from '../../../core/transport/page';
import type { Fields } from '../../../core/transport/request';
import { refused } from '../../orders/records/outcome';
import type { Side } from '../records/cycles';
import type { Diary } from '../records/diary';
import { diariesOf, sidesOf } from '../state';

/** An operation that cannot be done now. The message tells the user why. */
class Refusal extends Error {}

export function refuse(reason: string): never {
  throw new Refusal(reason);
}

/** Makes an operation of the services' view. It succeeds unless it refuses, and may add fields. */
export const operation =
  (step: (fields: Fields, context: Context) => object | undefined): Action =>
  (fields, context) => {
    try {
      return recordAnswer({ responseCode: 'SUCCESS', ...step(fields, context) });
    } catch (error) {
      if (error instanceof Refusal) return recordAnswer(refused(error.message));
      throw error;
    }
  };

/** Writes a record as the app reads it: as JSON with character references. */
export const recordText = (record: object): string => html`${JSON.stringify(record)}`.text;

/** Returns the records of a list that a request carries as JSON. */
export const recordsIn = (fields: Fields, field: string): Record<string, unknown>[] =>
  Object.values(objectInField(fields, field)).map((record) => Object(record));

/** Returns what was found, if the user stands on one of the sides. An unknown id is refused alike. */
export function openFor<Place extends { diary: Diary }>(
  context: Context,
  place: Place | undefined,
  ...allowed: Side[]
): Place {
  const sides = place ? sidesOf(place.diary, context) : [];
  const isAllowed = sides.some((side) => allowed.length === 0 || allowed.includes(side));
  if (place && isAllowed) return place;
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
