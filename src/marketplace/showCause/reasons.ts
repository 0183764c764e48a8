import { vq } from '#core/root';
import type { RequestParams } from '#core/server/requestConfig';
import { VRB } from '#core/texts/resourceBundle';
import { encode } from '#core/values/encoding';
import { isString } from '#core/values/kinds';
import { actionEnvelope } from '../common/requests/envelope';
import { isSuccess } from '../common/requests/responseCode';
import { sendChange, sendRequest } from '../common/requests/sendRequest';
import { showError } from '../common/screens/dialogBox';
import { userDetails } from '../common/session/userDetails';

type ReasonId = number | string;

/** One reason of a show-cause notice. */
export interface Reason {
  response_id: ReasonId;
  short_message: string;
  detailed_message: string;
  /** The app sets this to "Y" when the seller has acknowledged the reason. */
  ackIndexFlag?: 'Y' | 'N';
}

interface NoticeAnswer {
  responseCode?: string;
  message?: { data?: { showCauseReasons?: Reason[]; scnAckFlagData?: { responseId: ReasonId }[] } };
}

declare global {
  interface VqZav {
    /** The answer from which the list of reasons is drawn. */
    ackData?: NoticeAnswer;
    /** The reasons with the id that was chosen last. The details are drawn from them. */
    ackSelection?: Reason[];
    /** The server's answer to the last acknowledgement. */
    scnFlagData?: { responseId: ReasonId }[];
  }
}

export const reasons = (): Reason[] => vq.zav.ackData?.message?.data?.showCauseReasons || [];

export const isAcknowledged = ({ ackIndexFlag }: Reason): boolean => ackIndexFlag === 'Y';

/** The server may send an id as a number, but a button returns it as text. */
const withId = (id: ReasonId): Reason[] =>
  reasons().filter(({ response_id }) => String(response_id) === String(id));

export function selectReason(id: ReasonId): Reason[] {
  vq.zav.ackSelection = withId(id);
  return vq.zav.ackSelection;
}

const requestFor = (action: string, fields: RequestParams): RequestParams =>
  actionEnvelope(action, 'ZAV_FULFILMENT', fields);

/** Loads and keeps the reasons that the seller has not acknowledged yet. */
export async function loadReasons(): Promise<void> {
  const request = requestFor('SCN_ACKNOWLEDGE', {
    sellerOrgId: userDetails.getPrimaryOrgId(),
    userType: 'seller',
    qevUserId: userDetails.getUserId(),
  });
  const answer = (await sendRequest(request)) as NoticeAnswer | undefined;
  if (!answer || !isSuccess(answer)) return;
  vq.zav.ackData = answer;
  for (const reason of reasons()) reason.ackIndexFlag = 'N';
}

/** A refusal may have its reason where a success has its data. */
const refusalText = ({ message }: { message?: unknown }): string =>
  (isString(message) && message) || VRB.getFWBundleValue('SYSERROR');

/**
 * Resolves when the request has ended, also with a refusal. The seller is told of that, since the window only closes
 * once all reasons are acknowledged.
 */
export async function acknowledge(id: ReasonId): Promise<void> {
  const request = requestFor('SCN_ACK_UPDATE', {
    read_ind: true,
    acknowledged_ind: true,
    JSON_DATA: encode({ response_id: selectReason(id).map(({ response_id }) => response_id) }),
    JSON_TO_HASH_MAP_SUPPORT_FLAG: 'JSON_DATA',
    user_id: userDetails.getUserId(),
    org_id: userDetails.getPrimaryOrgId(),
  });
  const answer = await sendChange(request, (given) => given as NoticeAnswer);
  if (!answer) return;
  if (!isSuccess(answer)) {
    showError(refusalText(answer));
    return;
  }
  const flags = answer.message?.data?.scnAckFlagData;
  vq.zav.scnFlagData = flags;
  // If the answer names no reason, or another one, the chosen reason counts. Otherwise the seller could never leave
  // the window.
  const named = flags?.[0]?.responseId ?? id;
  for (const reason of [...withId(id), ...withId(named)]) reason.ackIndexFlag = 'Y';
}
