import type { RequestParams } from '#core/server/requestConfig';

/** The server checks every request of the marketplace against this product. */
export const productFields = {
  INPUT_FUNCTION_CODE: 'VSBLTY',
  INPUT_SUB_PRODUCT: 'VUSER',
  PRODUCT_NAME: 'VUSER',
};

/** Returns the fields of a request for one action of a page code. */
export const actionEnvelope = (
  action: string,
  pageCode: string,
  fields: RequestParams = {},
): RequestParams => ({
  ...productFields,
  INPUT_ACTION: action,
  INPUT_PRODUCT: 'VUSER',
  PAGE_CODE_TYPE: pageCode,
  ...fields,
});
