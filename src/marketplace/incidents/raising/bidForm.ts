import { vq } from '#core/root';
import { isArray } from '#core/values/kinds';
import type { FormManager } from '#forms/manager/formManager';
import { emptyPanel, fillPanel } from '../../common/forms/fillPanel';
import { isSuccess } from '../../common/requests/responseCode';
import { showError } from '../../common/screens/dialogBox';
import { errorMessage } from '../../common/session/errorMessage';
import { registerForm } from '../forms/registerForm';
import type { IncidentResult } from '../requests/askIncident';
import './bid_form_details.vqtpl';
import { followSubject, settleSubject, subjectFields } from './subjectLookUp';

interface Bid {
  /** The ids of the sellers stand in the same order as their names. Without sellers there may be no lists. */
  COMP_IDS?: string[] | '' | null;
  SELLER_NAMES?: string[] | '' | null;
  /** The template reads the facts about both parties. */
  BUYER_DETAILS: object;
  /** An empty text when no seller is known. */
  SELLER_DETAILS: object | '';
}

interface BidData {
  BID_DETAILS?: Bid;
}

declare global {
  interface VqZav {
    /** The server's data for the bid that the form shows. */
    bidResponseDetails?: BidData;
  }
  var updateBidDetails: typeof showBid;
}

const ids = { bid: 'BID_LOOKUP', parties: 'BID_PANEL', sellers: 'BID_SELLERS_DROPDOWN' };

const listOf = (texts: unknown): unknown[] => (isArray(texts) ? texts : []);

function offerSellers(form: FormManager, { COMP_IDS, SELLER_NAMES }: Partial<Bid> = {}): void {
  form.clearValues([ids.sellers]);
  form.updateComboRawStore(ids.sellers, listOf(COMP_IDS), listOf(SELLER_NAMES));
}

function clearBid(form: FormManager): void {
  offerSellers(form);
  emptyPanel(form, ids.parties);
  vq.zav.bidResponseDetails = undefined;
}

/** Fills the form with the data of its bid, or tells the user why the bid cannot be used. */
function showBid(form: FormManager, data: BidData | undefined, outcome: IncidentResult): void {
  const bid = data?.BID_DETAILS;
  if (!isSuccess(outcome) || !bid) {
    showError(outcome.message || errorMessage());
    form.clearValues([ids.bid]);
    clearBid(form);
    return;
  }
  offerSellers(form, bid);
  void fillPanel(form, ids.parties, 'bid_form_details.vqtpl', bid);
  vq.zav.bidResponseDetails = data;
}

registerForm('INICDENT_BID_FORM', {
  name: 'incidentbidraForm',
  start(form) {
    followSubject(form, {
      itemId: ids.bid,
      action: 'GET_BID_DETAILS',
      clear: clearBid,
      show: (_, answer) => showBid(form, answer.BID_DATA as BidData | undefined, answer),
    });
  },
  settle: settleSubject,
  complete: subjectFields,
});
globalThis.updateBidDetails = showBid;
