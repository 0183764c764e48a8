import type { RequestParams } from '#core/server/requestConfig';
import { piggyback } from './piggyback';

const page = 'ALERTSUMMARY_LIST_VIEW';

/** Returns the fields of a request for alerts. */
export const alertFields = (action: string): RequestParams =>
  piggyback.generatePiggybackRequest({
    PAGE_CODE_TYPE: page,
    INPUT_ACTION: action,
    PRODUCT_NAME: 'VARNEL',
    INPUT_FUNCTION_CODE: 'VSBLTY',
    INPUT_SUB_PRODUCT: 'VARNEL',
  });

/** Says whether a request is for alerts. The user hasn't asked for it, so it must not disturb them. */
export const isForAlerts = (options: { params: RequestParams }): boolean =>
  piggyback.isPiggybackRequest(options) && options.params.PAGE_CODE_TYPE === page;
