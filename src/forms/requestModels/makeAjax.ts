/*
 * Wraps workflow actions in one common request envelope, with the action name and the encoded data
 * as its variable parts. The answer goes to the caller's callback together with the data that was
 * sent.
 */
import '#core/server/ajax';
import { vq } from '#core/root';
import type { RequestConfig } from '#core/server/requestConfig';
import { encode } from '#core/values/encoding';
import type { ModelData } from '../model/modelData';

/** Sends one request of the workflow. */
export function makeAjax<Answer>(
  this: unknown,
  action: string,
  data: ModelData,
  success: (response: Answer, sent: ModelData) => void,
  settings?: Pick<RequestConfig, 'invokeFailure' | 'isChange' | 'sentForms'>,
): void {
  vq.ajax({
    params: {
      PAGE_CODE_TYPE: 'REQ_MODELER_FORM',
      PRODUCT_NAME: 'VARNEL',
      INPUT_PRODUCT: 'VARNEL',
      INPUT_SUB_PRODUCT: 'VARNEL',
      INPUT_FUNCTION_CODE: 'VSBLTY',
      INPUT_ACTION: action,
      JSON_DATA: encode(data),
      JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
    },
    // An answer without a response reaches the callback as an empty object, and the caller's this
    // is passed on.
    success: (answer?: { response?: Answer }) =>
      success.call(this, answer?.response ?? ({} as Answer), data),
    ...settings,
  });
}
