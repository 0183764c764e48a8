import { LOGGER } from '#core/log/logger';
import { ajax } from '#core/server/ajax';
import { encode } from '#core/values/encoding';
import { isFunction, isObject } from '#core/values/kinds';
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

/** For each scope and item, holds the number of the newest request that has answered. */
const answered = new WeakMap<object, Map<string, number>>();
const noScope = {};
let requestCount = 0;

/** Returns false if a newer request has already brought the options of this item. */
function isNewest(request: number, scope: unknown, item: string): boolean {
  const owner = isObject(scope) ? scope : noScope;
  const requests = answered.get(owner) ?? new Map<string, number>();
  if ((requests.get(item) ?? 0) > request) return false;
  answered.set(owner, requests.set(item, request));
  return true;
}

/** Requests the options that match the given values, and calls back for each item that has some. */
export function addDataItemAjax(
  formId: string,
  fieldValueList: unknown,
  index: number | undefined,
  callback?: (result: FilterResult) => void,
  scope?: unknown,
): void {
  const request = ++requestCount;
  const fields = { ITEMS_VALUE_LIST: encode(fieldValueList), FORM_ID: formId };
  ajax({
    params: requestFields('FILTER_ITEM_VAL_ACTION', fields),
    success(answer) {
      const lists = listOf<AdditionalData>(answer ?? {}).flatMap((one) => Object.entries(one));
      for (const [itemId, rows] of lists) {
        LOGGER.info(itemId);
        const isCurrent = isNewest(request, scope, encode([formId, index, itemId]));
        if (!isCurrent || !rows?.length || !isFunction(callback)) continue;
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
