import type { RequestParams } from '#core/server/requestConfig';

/** Holds the fields of one filter without their number, such as `_FIELD` and `_CONSTRAINT`. */
export type FilterSlot = RequestParams;

const numbered = /^FILTER(\d+)(_.+)$/;

/** Returns the number of filters that a request says it has. */
export const countIn = ({ COLUMN_COUNT }: RequestParams): number =>
  Math.trunc(Number(COLUMN_COUNT)) || 0;

/**
 * Returns the filters of a request in the order of their numbers. A missing number gives a filter
 * without fields.
 */
export function slotsIn(fields: RequestParams): FilterSlot[] {
  const slots: FilterSlot[] = Array.from({ length: countIn(fields) }, () => ({}));
  for (const [name, value] of Object.entries(fields)) {
    const [, number, member] = numbered.exec(name) ?? [];
    if (!member) continue;
    const index = Number(number) - 1;
    while (slots.length <= index) slots.push({});
    Object.assign(slots[index] as FilterSlot, { [member]: value });
  }
  return slots;
}

/** Replaces the filters of a request. */
export function writeSlots(fields: RequestParams, slots: FilterSlot[]): void {
  if (slotsIn(fields).length) {
    for (const name of Object.keys(fields)) if (numbered.test(name)) delete fields[name];
    delete fields.COLUMN_COUNT;
    delete fields.IS_FILTER_FORM;
  }
  if (!slots.length) return;
  for (const [index, slot] of slots.entries()) {
    for (const [member, value] of Object.entries(slot))
      fields[`FILTER${index + 1}${member}`] = value;
  }
  Object.assign(fields, { IS_FILTER_FORM: 'true', COLUMN_COUNT: slots.length });
}
