/*
 * A click on MORE_BIDS joins a configured address and the user's organisation, and opens the
 * result in place.
 */
import { VFEC } from '#forms/formEvents';
import { listenToForm } from '../../common/forms/formListener';
import { openInPlace } from '../../common/session/leavePage';
import { getValueForKey } from '../../common/session/settings';
import { userDetails } from '../../common/session/userDetails';

function openBids(): void {
  // Encoding keeps a name such as "A/B" in one path segment, "A%2FB". A missing name gives an
  // empty segment.
  const organisation = encodeURIComponent(String(userDetails.getDetails('primaryOrgName') ?? ''));
  openInPlace(`${getValueForKey('BID_2_5')}${organisation}/0/0`);
}

/** Links the dashboard's bids form to the bids of the seller's organisation. */
listenToForm(
  'BID_2_5',
  (form) => form.registerHandler(VFEC.CLICK, 'MORE_BIDS', openBids),
  'vq.form.listeners.bid_2_5',
);
