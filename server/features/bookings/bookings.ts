import { displayTime } from '../../core/indiaTime';
import type { Context } from '../../core/marketplace';
import { perServer, perUser } from '../../core/state';

interface Booking {
  KIND: 'Pickup' | 'Payout';
  DETAILS: string;
  STATE: 'Booked' | 'Draft';
  /** The values of the form as they were sent. */
  FORM_DATA: object;
}

/** A user's bookings, the newest first. */
export const bookingsOf = perUser(
  (): (Booking & { BOOKING_NO: string; BOOKED_ON: string })[] => [],
);

const counterOf = perServer(() => ({ count: 0 }));

/** Adds a booking and returns its reference. */
export function book(booking: Booking, context: Context): string {
  const counter = counterOf(context);
  counter.count += 1;
  const BOOKING_NO = `BK-${String(counter.count).padStart(4, '0')}`;
  const BOOKED_ON = displayTime(context.now()).slice(0, 10);
  bookingsOf(context).unshift({ BOOKING_NO, BOOKED_ON, ...booking });
  return BOOKING_NO;
}
