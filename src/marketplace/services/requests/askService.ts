import type { RequestParams } from '#core/server/requestConfig';
import type { OrderResult } from '../../orders/requests/answers';
import { askView, changeInView } from '../../orders/requests/requests';

/** Requests an operation on the log of a service. Resolves like `askView`. */
export const askLog = (
  LOG_API: string,
  fields: RequestParams,
  tellLoss?: () => void,
): Promise<OrderResult | undefined> => askView('SERVICES_VIEW', { LOG_API }, fields, tellLoss);

/** Changes the units of a service, or submits its log. Resolves like `sendChange`. */
export const changeUnits = (
  CONSUMABLE_API: string,
  fields: RequestParams,
  reload?: () => void,
): Promise<OrderResult | undefined> =>
  changeInView('SERVICES_VIEW', { CONSUMABLE_API }, fields, reload);
