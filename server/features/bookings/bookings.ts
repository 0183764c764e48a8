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

interface StoredBooking extends Booking {
  BOOKING_NO: string;
  BOOKED_ON: string;
}

/** A user's bookings, the newest first. */
export const bookingsOf = perUser((): StoredBooking[] => []);

const counterOf = perServer(() => ({ count: 0 }));

function nextNumber(context: Context): string {
  const counter = counterOf(context);
  counter.count += 1;
  return `BK-${String(counter.count).padStart(4, '0')}`;
}

/** Adds a booking, or puts it in the place of a draft, and returns its reference. */
export function book(booking: Booking, context: Context, draft?: StoredBooking): string {
  const bookings = bookingsOf(context);
  if (draft) bookings.splice(bookings.indexOf(draft), 1);
  const BOOKING_NO = draft?.BOOKING_NO ?? nextNumber(context);
  const BOOKED_ON = displayTime(context.now()).slice(0, 10);
  bookings.unshift({ BOOKING_NO, BOOKED_ON, ...booking });
  return BOOKING_NO;
}
