import { vq } from '#core/root';
import { htmlEncode } from '#core/values/texts';
import type { FormManager } from '#forms/manager/formManager';
import { emptyPanel, fillPanel } from '../../common/forms/fillPanel';
import { isSuccess } from '../../common/requests/responseCode';
import { showError } from '../../common/screens/dialogBox';
import { registerForm } from '../forms/registerForm';
import type { IncidentResult } from '../requests/askIncident';
import './bid_form_details.vqtpl';
import { followSubject, settleSubject, subjectFields } from './subjectLookUp';

interface BidData {
  BID_DETAILS: {
    /** The ids of the sellers stand in the same order as their names. */
    COMP_IDS: string[];
    SELLER_NAMES: string[];
    /** The template reads the facts about both parties. */
    BUYER_DETAILS: object;
    /** Is the empty text when no seller is known. */
    SELLER_DETAILS: object | '';
  };
}

declare global {
  interface VqZav {
    /** Holds what was found for the bid that the form shows. */
    bidResponseDetails?: BidData;
  }
  var updateBidDetails: typeof showBid;
}

const ids = { bid: 'BID_LOOKUP', parties: 'BID_PANEL', sellers: 'BID_SELLERS_DROPDOWN' };

function offerSellers(form: FormManager, companyIds: string[], names: string[]): void {
  form.clearValues([ids.sellers]);
  form.updateComboRawStore(ids.sellers, companyIds, names);
}

function clearBid(form: FormManager): void {
  offerSellers(form, [], []);
  emptyPanel(form, ids.parties);
  vq.zav.bidResponseDetails = undefined;
}

/** Fills the form from what has been found for its bid, or tells why the bid cannot be used. */
function showBid(form: FormManager, data: BidData, outcome: IncidentResult): void {
  if (outcome.responseCode === 'FAILURE') {
    showError(htmlEncode(outcome.message));
    form.clearValues([ids.bid]);
    clearBid(form);
  }
  if (!isSuccess(outcome)) return;
  const { BID_DETAILS: bid } = data;
  offerSellers(form, bid.COMP_IDS, bid.SELLER_NAMES);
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
      show: (_, answer) => showBid(form, answer.BID_DATA as BidData, answer),
    });
  },
  settle: settleSubject,
  complete: subjectFields,
});
globalThis.updateBidDetails = showBid;
