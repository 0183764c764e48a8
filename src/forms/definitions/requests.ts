import type { RequestParams } from '#core/server/requestConfig';
import { decode } from '#core/values/encoding';
import { isArray } from '#core/values/kinds';
import type { ServerAnswer } from '#metadata/cache/recordLoader';
import { expandShortKeys } from '#metadata/shortKeys/shortKeys';

export const unreadableCache = 'Error while fetching Form cached data';
export const failedRequest = 'getFormMetadata :: AJAX Failure';

/** The fields that all requests for a form's definition have in common. */
export const requestFields = (action: string, fields: RequestParams): RequestParams => ({
  INPUT_ACTION: action,
  INPUT_FUNCTION_CODE: 'VSBLTY',
  INPUT_SUB_PRODUCT: 'VARNEL',
  PAGE_CODE_TYPE: 'FDF_CODE',
  PRODUCT_NAME: 'VARNEL',
  ...fields,
});

/** The extra parameters of a form may replace all fields except the last one. */
export const openingFields = (
  action: string,
  fields: RequestParams,
  extraParams?: RequestParams,
): RequestParams => ({
  ...requestFields(action, fields),
  forceCallbacks: true,
  __FRAMEWORK_REQUEST: true,
  ...extraParams,
  __PIGGYBACKREQUEST: 'Y',
});

/** Returns the content of an answer with full names, or undefined if it cannot be read. */
export function contentOf({ response }: ServerAnswer): unknown {
  try {
    return decode(expandShortKeys(response)).value.HEADER_FORM_METADATA;
  } catch {
    return undefined;
  }
}

export function listOf<Element>(answer: ServerAnswer): Element[] {
  const content = contentOf(answer);
  return isArray(content) ? (content.filter(Boolean) as Element[]) : [];
}
