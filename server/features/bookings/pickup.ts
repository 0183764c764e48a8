/*
 * Defines the pickup form with its two buttons, and handles what they send. Both reach the same
 * handler, which first looks for an earlier booking with the sent reference, then either keeps a
 * draft or checks the values and books. The list of cities serves the form's choices as well as
 * the handler's check.
 */
import {
  differs,
  equals,
  form,
  formContainer,
  item,
  mandatory,
  options,
  submitAction,
  when,
} from '../../builders/forms';
import type { Context } from '../../core/marketplace';
import { objectInField } from '../../core/transport/jsonField';
import type { Fields } from '../../core/transport/request';
import { isOlder, olderReason } from '../../core/versions';
import { accepted, isCheckOnly, refused } from '../forms/submitAnswers';
import { book, bookingsOf } from './bookings';

const cities = options({ PN: 'Pune', AG: 'Agra', KO: 'Kochi' });

/** The app requests this form when it is first opened. The form for payouts is part of the sync. */
export const pickupForm = form(
  'PICKUP_FORM',
  [
    mandatory('CONTACT', 'TEXT', { minLength: '3', maxLength: '40' }),
    item('MAIL', 'TEXT', { vType: 'EMAIL' }),
    mandatory('CITY', 'COMBO', { includeSelectInd: 'Y' }),
    item('DOCK', 'TEXT', { visibleInd: 'N' }),
    item('PAPERS', 'UPLOADPANEL', { uploadFileFormats: 'pdf,jpg' }),
  ],
  {
    sync: 'never',
    dataDriven: { CITY: cities },
    conditions: [
      when([equals('CITY', 'PN')], { DOCK: 'show' }),
      when([differs('CITY', 'PN')], { DOCK: 'hide' }),
    ],
  },
);

/**
 * Both buttons send the same action, and the handler tells a draft by its status DR.
 */
export const pickupContainer = formContainer('PICKUP_CONT', pickupForm, {
  HELP_IND: 'Y',
  EXPORT_IND: 'Y',
  PRINT_IND: 'Y',
  EXIT_ACTION: 'CANCEL',
  ACTIONS: [
    submitAction('BOOK', 'BOOK_PICKUP / BOOKINGS', {
      EVENT_PRE_PROCESSORS: { PRE_CONFIRM_IND: 'N' },
    }),
    submitAction('KEEP', 'BOOK_PICKUP / BOOKINGS', { TXN_STATUS: 'DR' }),
  ],
});

/**
 * A draft is stored as it is, even if it is incomplete. If the form was opened from one, it also has the draft's reference
 * and version.
 */
export function bookPickup(fields: Fields, context: Context) {
  // The reference and version are split off, so that FORM_DATA holds just the form's own values,
  // from which the list derives the next version.
  const { BOOKING_NO, VERSION, ...values } = objectInField(fields, 'JSON_DATA');
  const earlier = bookingsOf(context).find((one) => one.BOOKING_NO === BOOKING_NO);
  if (earlier?.STATE === 'Booked') return refused(`${BOOKING_NO} is booked already.`);
  if (earlier && isOlder({ version: VERSION, stored: earlier.FORM_DATA, next: values })) {
    return refused(olderReason('The draft'));
  }
  const city = cities.find(({ rawKey }) => rawKey === values.CITY);
  // Missing parts are dropped, so a draft with only the city PN shows "Pune" without a comma.
  const DETAILS = [city?.rawValue, values.CONTACT].filter(Boolean).join(', ');
  // Nothing is stored until this is called. With an earlier draft, the booking replaces it and
  // keeps its reference.
  const add = (STATE: 'Booked' | 'Draft') =>
    book({ KIND: 'Pickup', DETAILS, STATE, FORM_DATA: values }, context, earlier);
  const refuse = (marks: Record<string, string>) => refused('The pickup was not booked.', marks);

  // Drafts leave here, before the checks that a booking must pass.
  if (fields.INPUT_TXN_STATUS === 'DR') return accepted(`Your draft is kept as ${add('Draft')}.`);
  if (!values.CONTACT) return refuse({ CONTACT: 'Name a contact' });
  if (!city) return refuse({ CITY: 'Choose a city' });
  if (city.rawKey === 'KO') return refuse({ CITY: 'No pickup in Kochi this week' });
  // A mere check must not call `add`, or it would book the pickup.
  return isCheckOnly(fields) ? accepted() : accepted(`Your pickup is booked as ${add('Booked')}.`);
}
