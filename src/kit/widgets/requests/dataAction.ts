import type { RequestParams } from '#core/server/requestConfig';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';

/** These codes stand for the system itself. */
export const systemCodes = {
  PRODUCT_CODE: 'VARNEL',
  SUB_PRODUCT_CODE: 'VARNEL',
  FUNCTION_CODE: 'VSBLTY',
} satisfies ViewMetadata;

/** Asks for the records of a view, in the product that the view belongs to. */
export const dataAction = ({
  PRODUCT_CODE,
  SUB_PRODUCT_CODE,
  FUNCTION_CODE,
}: ViewMetadata = {}): RequestParams => ({
  PAGE_CODE_TYPE: 'VDF_CODE',
  INPUT_ACTION: 'INIT_DATA_ACTION',
  PRODUCT_NAME: PRODUCT_CODE,
  INPUT_PRODUCT: PRODUCT_CODE,
  INPUT_SUB_PRODUCT: SUB_PRODUCT_CODE,
  INPUT_FUNCTION_CODE: FUNCTION_CODE,
});
