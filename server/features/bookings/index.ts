import type { Feature } from '../../core/feature';
import { barForm, bookingContainer, bookingForm, bookingsFor, bookingsWorkspaceFor } from './list';
import { payOut, payoutContainer, payoutForm, signPayout } from './payout';
import { bookPickup, pickupContainer, pickupForm } from './pickup';
import texts from './texts.json';

/** Lets a seller book pickups and request payouts, and lists both. */
export const bookings: Feature = {
  workspaces: (user) => [bookingsWorkspaceFor(user)],
  forms: [pickupForm, payoutForm, barForm, bookingForm],
  formContainers: [pickupContainer, payoutContainer, bookingContainer],
  widgets: (user) => [bookingsFor(user)],
  texts,
  modules: { WSPACE_BOOKINGS_WS: '' },
  // The list's listeners load with the forms that add to it.
  dependencies: { WSPACE_BOOKINGS_WS: ['WSPACE_FORMS_WS'] },
  actions: {
    'BOOK_PICKUP / BOOKINGS': bookPickup,
    'PAY_OUT / BOOKINGS': payOut,
    'SIGN_PAYOUT / BOOKINGS': signPayout,
  },
};
