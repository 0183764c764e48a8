import { displayTime } from '../../core/indiaTime';
import type { Context } from '../../core/marketplace';
import { inUserFormat } from '../../core/startUp/formats';
import { versionOf } from '../../core/versions';
import { ledgerOf, shownData } from './ledger';
import { modelId, productKey } from './priceChange';
import type { Sent } from './sent';
import { openedAs, stateActions } from './states';

const STATES = { states_actions: stateActions };

const notFound = (message: string) => ({ STATUS: 'FAILURE', errors: [{ message }] });

const found = (sent: Sent, record: object, IS_LIVE_WIDGET: boolean) => ({
  STATUS: 'SUCCESS',
  RECORDS: { MODEL_ID: modelId, ...record },
  BUSINESS_KEY: 'PRODUCT',
  IS_LIVE_WIDGET,
  ...(sent.GET_STATE_ACTION && { STATES }),
});

/** These answers open a form, and change nothing. */
export const lookups = {
  GET_STATE_ACTIONS: () => ({ STATUS: 'SUCCESS', MODEL_ID: modelId, STATES }),

  FETCH_REQ_MODEL_RECORD(sent: Sent, context: Context) {
    const { requests } = ledgerOf(context);
    const request = requests.find(({ reference }) => reference === sent.REFERENCE_NUMBER);
    if (!request) return notFound('The request is no longer there');
    const record = {
      MODEL_DATA: shownData(request),
      STATE_ID: request.reference,
      STATUS: openedAs(request.status),
      VERSION: String(request.version),
      MAKER_NAME: request.maker,
      // The form only has room for the date.
      MAKER_DATE: inUserFormat(displayTime(request.madeOn).slice(0, 10), context.settings),
    };
    return found(sent, record, false);
  },

  FETCH_LIVE_DATA(sent: Sent, context: Context) {
    const MODEL_DATA = ledgerOf(context).live.get(productKey(sent.RECORD_DATA ?? {}));
    if (!MODEL_DATA) return notFound('The price is no longer listed');
    // The app edits a record that is marked as live. For any other one it shows the actions of the state.
    const record = { MODEL_DATA, STATUS: 'LIVE', ...versionOf(MODEL_DATA) };
    return found(sent, record, sent.LIVE_MODE !== 'DELETE');
  },
};
