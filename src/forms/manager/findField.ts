import { isEmpty, isNumber } from '#core/values/kinds';
import type { FormField, MultiForm } from '../contract/field';
import { isInRow } from '../model/modelData';
import type { LiveForm, Row } from './liveForm';

type Searched = Pick<LiveForm, 'wrapper' | 'hasWrapperEnded'>;

export const namesRow = ([index, multiFormId]: Row): boolean => isInRow({ index, multiFormId });

/** Also returns null if the wrapper's search fails, which may happen before the form is drawn. */
export function findField(form: Searched, itemId: string, ...row: Row): FormField | null {
  if (form.hasWrapperEnded || isEmpty(itemId)) return null;
  try {
    return form.wrapper.findField('name', itemId, ...row)?.[0] ?? null;
  } catch {
    return null;
  }
}

/** The id may belong to a plain sub-form or a field, so every member of the result is optional. */
export const findRows = (form: Searched, multiFormId: string): Partial<MultiForm> | null =>
  findField(form, multiFormId) as Partial<MultiForm> | null;

/** Returns the component at an address. For a field in a row, the sub-form is searched. */
export function fieldAt(form: Searched, itemId: string, [index, multiFormId]: Row = []) {
  const row = { index, multiFormId };
  const field = isInRow(row)
    ? findRows(form, row.multiFormId)?.findField?.(row.index, itemId)
    : findField(form, itemId);
  return field ?? undefined;
}

const laterRowsAt = (form: Searched, [index, multiFormId]: Row) =>
  isNumber(index) && multiFormId ? findRows(form, multiFormId)?.laterRows : undefined;

/** Draws the rows of a long form whose fields are still to come. */
export function drawAllRows({ wrapper }: Pick<Searched, 'wrapper'>): void {
  for (const { laterRows } of wrapper.findSubForms()) laterRows?.drawAll();
}

/** Returns whether the fields of this row are still to be drawn. */
export const isRowWaiting = (form: Searched, row: Row): boolean =>
  laterRowsAt(form, row)?.isWaiting(Number(row[0])) === true;

/** Runs a step for a field with this row: at once, or when the fields of the row are drawn. */
export function whenRowDrawn(form: Searched, row: Row, step: (row: Row) => void): void {
  const [index, multiFormId] = row;
  const rows = laterRowsAt(form, row);
  if (rows) rows.whenDrawn(Number(index), (now) => step([now, multiFormId]));
  else step(row);
}

/** Works like `fieldAt`, but a component in a row counts as a form field from then on. */
export function flaggedFieldAt(form: Searched, itemId: string, row: Row) {
  const field = fieldAt(form, itemId, row);
  if (field && namesRow(row)) field.isFormField = true;
  return field;
}

/** Only a form field can be marked or focused. */
export function formFieldAt(form: Searched, itemId: string, row: Row = []) {
  const field = flaggedFieldAt(form, itemId, row);
  return field?.isFormField === true ? field : undefined;
}
