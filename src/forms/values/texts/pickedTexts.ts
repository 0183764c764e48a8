import { isObject, isString } from '#core/values/kinds';
import type { ItemConfig } from '../../contract/itemConfig';
import { VFEC } from '../../formEvents';
import type { FormModel } from '../../model/formModel';
import { type ModelData, readValue, writeValue } from '../../model/modelData';
import { readTexts } from './loadedTexts';

interface FilledForm {
  model: FormModel;
  formData?: ItemConfig;
}

/**
 * Runs a handler that fills a form from what the user has picked in a lookup's list. Its values are read like loaded
 * data, so texts are stored as the list shows them, and ids and keys as they came.
 */
export function fillFromPicked<Result>(
  { model, formData }: FilledForm,
  picked: unknown,
  fill: () => Result,
): Result {
  const written = new Set([picked].flat().filter(isObject).flatMap(Object.values));
  const scope = {};
  const read = (
    _: string,
    itemId: string,
    value: unknown,
    index?: number,
    multiFormId?: string,
  ) => {
    if (!isString(value) || !written.has(value)) return;
    const address = { itemId, index, multiFormId };
    const data: ModelData = {};
    writeValue(data, address, value);
    readTexts(data, formData?.children);
    const text = readValue(data, address);
    if (text !== value) model.setValue(itemId, text, false, index, multiFormId);
  };
  model.on(VFEC.APP_CHANGE, read, scope);
  try {
    return fill();
  } finally {
    model.purgeListeners(VFEC.APP_CHANGE, scope);
  }
}
