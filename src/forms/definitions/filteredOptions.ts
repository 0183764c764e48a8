import { LOGGER } from '#core/log/logger';
import { ajax } from '#core/server/ajax';
import { encode } from '#core/values/encoding';
import { isFunction } from '#core/values/kinds';
import type { AdditionalData } from '../contract/definition';
import { failedRequest, listOf, requestFields } from './requests';

/** The new options of one item. Callers rely on these names, including the misspelt ones. */
export interface FilterResult {
  keyArrray: (string | number)[];
  valArrray: string[];
  item_Id: string;
  formId: string;
  index?: number;
}

/** Requests the options that match the given values, and calls back for each item that has some. */
export function addDataItemAjax(
  formId: string,
  fieldValueList: unknown,
  index: number | undefined,
  callback?: (result: FilterResult) => void,
  scope?: unknown,
): void {
  const fields = { ITEMS_VALUE_LIST: encode(fieldValueList), FORM_ID: formId };
  ajax({
    params: requestFields('FILTER_ITEM_VAL_ACTION', fields),
    success(answer) {
      const lists = listOf<AdditionalData>(answer ?? {}).flatMap((one) => Object.entries(one));
      for (const [itemId, rows] of lists) {
        LOGGER.info(itemId);
        if (!rows?.length || !isFunction(callback)) continue;
        callback.call(scope, {
          keyArrray: rows.map((row) => row.rawKey),
          valArrray: rows.map((row) => row.rawValue),
          item_Id: itemId,
          formId,
          index,
        });
      }
    },
    failure: () => LOGGER.error(failedRequest),
  });
}
