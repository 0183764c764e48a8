import type { Feature } from '../../core/feature';
import { bookingsList } from './bookings';
import { payOut, payoutContainer, payoutForm, signPayout } from './payout';
import { bookPickup, pickupContainer, pickupForm } from './pickup';
import texts from './texts.json';

/** Lets a seller book pickups and request payouts, and lists both. */
export const bookings: Feature = {
  forms: [pickupForm, payoutForm],
  formContainers: [pickupContainer, payoutContainer],
  widgets: [bookingsList],
  texts,
  actions: {
    'BOOK_PICKUP / BOOKINGS': bookPickup,
    'PAY_OUT / BOOKINGS': payOut,
    'SIGN_PAYOUT / BOOKINGS': signPayout,
  },
};
