import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { replaceApp } from '#device/facades/browser/leaveApp';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { getValueForKey } from '../../common/session/settings';
import { userDetails } from '../../common/session/userDetails';

function openBids(): void {
  const organisation = encodeURIComponent(String(userDetails.getDetails('primaryOrgName') ?? ''));
  replaceApp(`${getValueForKey('BID_2_5')}${organisation}/0/0`);
}

/** Leads from the dashboard's bids form to the bids of the seller's organisation. */
class BidsListener {
  readonly fm: FormManager;

  constructor({ fm }: { fm: FormManager }) {
    this.fm = fm;
  }

  registerHandlers(): void {
    this.fm.registerHandler(VFEC.CLICK, 'MORE_BIDS', openBids);
  }
}

VFLR.registerListener('BID_2_5', BidsListener);
publish('vq.form.listeners.bid_2_5', BidsListener);
