import { isObject } from '#core/values/kinds';
import { ns } from '#core/values/namespace';
import { htmlDecode, htmlEncode } from '#core/values/texts';
import { asMarkup, gridCell, inputMarkup, switchMarkup } from './cellMarkup';

declare global {
  /** Returns the name of a column in the model. */
  function getLogColumnVariableName(columnId: string): string;
}

globalThis.getLogColumnVariableName = (columnId) => columnId;

const numberTypes: Record<string, string> = { integer: 'INT', number: 'INT', float: 'FLOAT' };

function valueIn(value: unknown, columnId: string): unknown {
  if (!isObject(value)) return value ?? '';
  const member = Object.hasOwn(value, columnId) ? value[columnId] : '';
  return member === 0 ? member : member || '';
}

/** Draws the cell for a field of a resource, or only its value if it can't change any more. */
export function consumableInputType(
  status: unknown,
  rowId: unknown,
  columnId: string,
  given: unknown,
  dataType: unknown,
  isReadOnly: unknown,
) {
  ns('vq.zav.dataStore.LOG_MODEL_DATA');
  const value = htmlDecode(valueIn(given, columnId));
  if (!/^(new|saved)$/i.test(String(status))) return asMarkup(htmlEncode(value));
  const variable = getLogColumnVariableName(columnId);
  const cell = gridCell(rowId, columnId, variable, isReadOnly === true);
  const type = String(dataType).toLowerCase();
  if (type === 'boolean') return asMarkup(switchMarkup(cell, value));
  const checks = { vtype: numberTypes[type], 'data-formValidation': true, required: 'required' };
  return asMarkup(inputMarkup({ ...cell, ...checks }, value, variable));
}
