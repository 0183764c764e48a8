import { VWEH } from '#core/registries/widgetEventHandlers';
import { VWEC } from '#core/registries/widgetEvents';
import { getValueForKey } from '../../common/session/settings';
import { userDetails } from '../../common/session/userDetails';

/** The seller's flag that asks for each kind of notice. */
const flags = {
  NOTIFIED: 'slrDefaulterInd',
  DISABLE: 'slrDisabledInd',
  WATCHLIST: 'slrWatchlistInd',
  SUSPEND: 'slrSuspendedInd',
};

/** Only adds fields. It doesn't answer, so the request still goes to the server. */
function addSellerState(_widgetId: string, request: Record<string, unknown>): void {
  request.LAST_LOGIN = userDetails.getLastLoginDate();
  for (const [field, flag] of Object.entries(flags)) {
    if (getValueForKey(flag)) request[field] = 'Y';
  }
}

VWEH.registerHandler('DISABLE_APP', VWEC.BEFORE_DATA_LOAD, addSellerState);
