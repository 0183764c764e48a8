import type { RequestParams } from '#core/server/requestConfig';
import { applyDynamicFilter } from '../../../common/lists/filterFields';
import { statusOfButton } from '../../statuses';

/** The user's choices. An administrator chooses a status, and all other users a side. */
export interface ListChoice {
  statusButtonId?: string;
  watch?: string;
}

/** The values that a link from outside the app has brought for buyers. */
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
  /** The only incident that the address asks for. */
  addressedId: string;
  /** The page to go back to. */
  page?: number;
}

/** The address decides until the user has chosen something. */
export const isSingle = ({ choice, addressedId }: ListQuestion): boolean =>
  Boolean(addressedId) && !choice.statusButtonId && !choice.watch;

/** Buyers see only the incidents of the post that they have come from, or even of a single order. */
export const postFields = ({ qevPostId, contractNo }: HandedOver): RequestParams => ({
  post_id: qevPostId ?? '',
  ...(contractNo && { contract_number: contractNo }),
});

/** Returns the fields that the list adds to its requests. */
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
