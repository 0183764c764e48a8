import type { RequestParams } from '#core/server/requestConfig';
import type { OrderResult } from '../../orders/requests/answers';
import { askView } from '../../orders/requests/requests';

type Ask = (
  operation: string,
  fields: RequestParams,
  tellLoss?: () => void,
) => Promise<OrderResult | undefined>;

/** Requests an operation on the log of a service. Resolves like `askView`. */
export const askLog: Ask = (LOG_API, fields, tellLoss) =>
  askView('SERVICES_VIEW', { LOG_API, ...fields }, tellLoss);

/** Requests an operation on the units of a service, or the submission of its log. */
export const askUnits: Ask = (CONSUMABLE_API, fields, tellLoss) =>
  askView('SERVICES_VIEW', { CONSUMABLE_API, ...fields }, tellLoss);
