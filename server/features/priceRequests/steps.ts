import { displayTime } from '../../core/indiaTime';
import type { Context } from '../../core/marketplace';
import { inUserFormat } from '../../core/startUp/formats';
import { ledgerOf, makerOf, type PriceRequest, publishedVersion, referenceOf } from './ledger';
import { type Fault, faultsOf, modelId, productKey } from './priceChange';
import type { Sent } from './sent';
import { allows, queueStatuses, type Status } from './states';

/** Changes the request, or returns faults and changes nothing. */
type Step = (request: PriceRequest, sent: Sent, context: Context) => Fault[];

/** Returns whether the request would undo a price that was published after it was made. */
const isPriceOlder = ({ data, madeFor }: PriceRequest, context: Context): boolean =>
  madeFor !== publishedVersion(ledgerOf(context).live, data);

/**
 * Only one request for a product waits for approval, and only if it was made for the price that is published now. So no
 * checker approves one that undoes another.
 */
function faultsOfSubmit(request: PriceRequest, context: Context): Fault[] {
  const { reference, data } = request;
  const pending: Status[] = queueStatuses.PENDING;
  const rival = ledgerOf(context).requests.find(
    (one) =>
      one.reference !== reference &&
      pending.includes(one.status) &&
      productKey(one.data) === productKey(data),
  );
  if (rival) {
    return [{ message: `${rival.reference} is still waiting for approval`, field: data.PRODUCT }];
  }
  if (!isPriceOlder(request, context)) return faultsOf(data);
  const message =
    'The published price has changed since this request was made. Please delete the request, and make a new one.';
  return [{ message }];
}

/** A draft is stored unchecked. The last step of a submission only names the request, without data. */
const store =
  (status: Status): Step =>
  (request, { MODEL_DATA }, context) => {
    const { PRODUCT, REASON, PRICES } = MODEL_DATA ?? request.data;
    const data = { PRODUCT, REASON, PRICES };
    const isSameProduct = productKey(data) === productKey(request.data);
    const madeFor = isSameProduct
      ? request.madeFor
      : publishedVersion(ledgerOf(context).live, data);
    const next = { ...request, status, data, madeFor, madeOn: context.now() };
    const faults = status === 'SAVE_DRAFT' ? [] : faultsOfSubmit(next, context);
    if (faults.length > 0) return faults;
    Object.assign(request, next);
    if (MODEL_DATA) request.version += 1;
    return [];
  };

const steps = {
  SAVE_DRAFT: store('SAVE_DRAFT'),
  PREINIT: store('PREINIT'),
  SUBMIT: store('RA'),

  APPROVE(request, { APPROVAL_COMMENT }, context) {
    const { live } = ledgerOf(context);
    const key = productKey(request.data);
    const isDeletion = request.status === 'DA';
    if (isDeletion) live.delete(key);
    else live.set(key, request.data);
    Object.assign(request, { status: isDeletion ? 'DE' : 'AO', remark: APPROVAL_COMMENT });
    return [];
  },

  REJECT(request, { REJECT_REASON }) {
    if (!REJECT_REASON?.trim()) return [{ message: 'A reason is needed' }];
    Object.assign(request, { status: 'RJ', remark: REJECT_REASON });
    return [];
  },

  /** A request that was never published is deleted without a checker, and completely. */
  DELETE(request, _sent, context) {
    const ledger = ledgerOf(context);
    ledger.requests = ledger.requests.filter((one) => one !== request);
    request.status = 'DE';
    return [];
  },

  DELETE_LIVE_DATA(request, sent, context) {
    const MODEL_DATA = ledgerOf(context).live.get(productKey(sent.RECORD_DATA ?? {}));
    if (!MODEL_DATA) return [{ message: 'The price is no longer listed' }];
    return store('DA')(request, { MODEL_DATA }, context);
  },
} satisfies Record<string, Step>;

type StepName = keyof typeof steps;

export const stepNames = Object.keys(steps) as StepName[];

/** The app sends a version if the user has made the request from a published price. */
function newRequest({ VERSION, MODEL_DATA, RECORD_DATA }: Sent, context: Context): PriceRequest {
  const { live, lastNumber } = ledgerOf(context);
  const data = MODEL_DATA ?? RECORD_DATA ?? {};
  return {
    reference: referenceOf(lastNumber + 1),
    status: 'INIT',
    version: 0,
    data,
    madeFor: VERSION || publishedVersion(live, data),
    maker: makerOf(context),
    madeOn: context.now(),
  };
}

function objection(
  request: PriceRequest,
  action: StepName,
  sent: Sent,
  context: Context,
): string | undefined {
  const isNew = request.status === 'INIT';
  const isAllowed = action === 'DELETE_LIVE_DATA' ? isNew : allows(request.status, action);
  if (!isAllowed) return 'The state of the request does not allow this';
  if (isNew) {
    return isPriceOlder(request, context) ? 'The price has changed since you opened it' : undefined;
  }
  if (sent.VERSION === String(request.version)) return undefined;
  return 'The request has changed since you opened it';
}

const failure = (errors: Fault[]) => ({ status: 'failure', errors });

/** Moves a request to its next state. Without a reference number it is a new one. */
export function takeStep(action: StepName, sent: Sent, context: Context) {
  const ledger = ledgerOf(context);
  const isNew = !sent.REFERENCE_NUMBER;
  const request = isNew
    ? newRequest(sent, context)
    : ledger.requests.find(({ reference }) => reference === sent.REFERENCE_NUMBER);
  if (!request) return failure([{ message: 'The request is no longer there' }]);
  const message = objection(request, action, sent, context);
  const faults = message ? [{ message }] : steps[action](request, sent, context);
  if (faults.length > 0) return failure(faults);
  if (isNew) {
    ledger.lastNumber += 1;
    ledger.requests.unshift(request);
  }
  return {
    status: 'success',
    request: {
      action,
      data: request.data,
      referencenumber: request.reference,
      makerdate: inUserFormat(displayTime(request.madeOn), context.settings),
      makername: request.maker,
      modelid: modelId,
      version: String(request.version),
      status: request.status,
    },
  };
}
