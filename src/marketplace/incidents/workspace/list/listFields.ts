import type { RequestParams } from '#core/server/requestConfig';
import { applyDynamicFilter } from '../../../common/lists/filterFields';
import { statusOfButton } from '../../statuses';

/** Says what the user has chosen to see. An administrator chooses a status, all others a side. */
export interface ListChoice {
  statusButtonId?: string;
  watch?: string;
}

/** A link from outside the app has left these for buyers. */
export interface HandedOver {
  qevPostId?: string | null;
  contractNo?: string | null;
  buyerIncId?: string | null;
  buyerFilterType?: string | null;
}

export interface ListQuestion {
  userType: string;
  choice: ListChoice;
  handedOver: HandedOver;
  /** The address asks for this incident alone. */
  addressedId: string;
  /** Names the page to go back to. */
  page?: number;
}

/** The address counts until the user has chosen what to see. */
export const isSingle = ({ choice, addressedId }: ListQuestion): boolean =>
  Boolean(addressedId) && !choice.statusButtonId && !choice.watch;

/** Buyers see what concerns the post from which they have come, and maybe one order alone. */
export const postFields = ({ qevPostId, contractNo }: HandedOver): RequestParams => ({
  post_id: qevPostId ?? '',
  ...(contractNo && { contract_number: contractNo }),
});

/** Returns what the list sends beside its own fields. */
export function listFields(question: ListQuestion): RequestParams {
  const { choice, handedOver, addressedId, page } = question;
  const { buyerIncId } = handedOver;
  const userType = question.userType.toLowerCase();
  const isBuyer = userType === 'buyer';
  const status = statusOfButton.get(choice.statusButtonId ?? '');
  const watched = choice.watch ?? (isBuyer ? handedOver.buyerFilterType || 'ALL' : undefined);
  const fields: RequestParams = {
    ACTION: 'SEARCH_RECORD',
    ...(isBuyer && postFields(handedOver)),
    ...(isBuyer && buyerIncId && { INCIDENT_ID: buyerIncId }),
    ...(isSingle(question) && { INCIDENT_ID: addressedId }),
    ...(page && { currentPage: page }),
    ...(userType === 'admin' && status !== undefined && { INCIDENT_STATUS: status }),
  };
  if (!watched) return fields;
  const filter = { FILTER_FIELD: 'STATUS', FILTER_CONSTRAINT: 'strEquals', FILTER_VALUE: watched };
  return applyDynamicFilter(fields, [filter]);
}
