import { LOGGER } from '#core/log/logger';
import { ajax } from '#core/server/ajax';
import { encode } from '#core/values/encoding';
import { isFunction, isNumber, isObject } from '#core/values/kinds';
import type { AdditionalData } from '../contract/definition';
import type { FormModel } from '../model/formModel';
import type { RowPlace } from '../model/rowPlaces';
import { failedRequest, listOf, requestFields } from './requests';

/** The new options of one item. Callers rely on these names, including the misspelt ones. */
export interface FilterResult {
  keyArrray: (string | number)[];
  valArrray: string[];
  item_Id: string;
  formId: string;
  index?: number;
}

/** For each row or scope and each item, holds the number of the newest request that has answered. */
const answered = new WeakMap<object, Map<string, number>>();
const noScope = {};
let requestCount = 0;

/** Returns false if a newer request has already brought the options of this item. */
function isNewest(request: number, place: unknown, item: string): boolean {
  const owner = isObject(place) ? place : noScope;
  const requests = answered.get(owner) ?? new Map<string, number>();
  if ((requests.get(item) ?? 0) > request) return false;
  answered.set(owner, requests.set(item, request));
  return true;
}

/** A live form is the scope itself, and knows where its rows are. */
function rowIn(scope: unknown, formId: string, index?: number): RowPlace | undefined {
  const { model } = (isObject(scope) ? scope : {}) as { model?: Partial<FormModel> };
  return isNumber(index) ? model?.rowPlaces?.placeOf(formId, index) : undefined;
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
  // Until the answer comes, the user may remove rows.
  const row = rowIn(scope, formId, index);
  const fields = { ITEMS_VALUE_LIST: encode(fieldValueList), FORM_ID: formId };
  ajax({
    params: requestFields('FILTER_ITEM_VAL_ACTION', fields),
    success(answer) {
      if (row && row.index === undefined) return;
      const lists = listOf<AdditionalData>(answer ?? {}).flatMap((one) => Object.entries(one));
      for (const [itemId, rows] of lists) {
        LOGGER.info(itemId);
        const item = encode([formId, row ? undefined : index, itemId]);
        const isCurrent = isNewest(request, row ?? scope, item);
        if (!isCurrent || !rows?.length || !isFunction(callback)) continue;
        callback.call(scope, {
          keyArrray: rows.map(({ rawKey }) => rawKey),
          valArrray: rows.map(({ rawValue }) => rawValue),
          item_Id: itemId,
          formId,
          index: row ? row.index : index,
        });
      }
    },
    failure: () => LOGGER.error(failedRequest),
  });
}
