import { choice, form, formContainer, item } from '../../builders/forms';
import { column, recordMenu, widget } from '../../builders/widgets';
import { layout, workspace } from '../../builders/workspaces';
import type { User } from '../../core/sessions/user';
import { versionOf } from '../../core/versions';
import { usualRanges } from '../forms/dateRanges';
import { bookingsOf } from './bookings';

/** The form in the list's top bar. Its listener adds the chosen kind to each request. */
export const barForm = form(
  'BOOKINGS_BAR_FORM',
  [choice('SHOWN_KIND', 'COMBO', { ALL: 'All bookings', Pickup: 'Pickups', Payout: 'Payouts' })],
  { sync: 'never' },
);

const shown = (id: string, type: string, displayNmKey = id) =>
  item(id, type, { displayNmKey, editableInd: 'N' });

/** The form that a row's menu opens, with the row's record as its data. */
export const bookingForm = form(
  'BOOKING_FORM',
  [
    shown('BOOKING_NO', 'TEXT'),
    shown('KIND', 'TEXT', 'BOOKING_KIND'),
    shown('STATE', 'TEXT', 'BOOKING_STATE'),
    shown('DETAILS', 'TEXT', 'BOOKING_DETAILS'),
    shown('BOOKED_ON', 'DATE'),
  ],
  { sync: 'never' },
);

export const bookingContainer = formContainer('BOOKING_CONT', bookingForm, { PRINT_IND: 'Y' });

/** The ranges are computed on the day on which the server starts. */
const dateRanges = usualRanges(new Date()).map((range) => ({ ...range, COLUMN_ID: 'BOOKED_ON' }));

/** On a web page these don't stand above the records. */
const aboveRecords = {
  FLD_TBAR_BUTTONS: { TBAR_CONFIG: [{ FORM_ID: barForm.id }] },
  FLD_GLOBAL_DATE_FILTER_IND: 'Y',
  FLD_POSSIBLE_DATE_FILTERS: dateRanges,
};

export const bookingsFor = ({ binding }: User) =>
  widget('BOOKINGS_APP', 'LIST', {
    sync: 'never',
    records: ({ SHOWN_KIND = 'ALL' }, context) =>
      bookingsOf(context)
        .filter(({ KIND }) => SHOWN_KIND === 'ALL' || KIND === SHOWN_KIND)
        .map((booking) => ({ ...booking, ...versionOf(booking.FORM_DATA) })),
    additionalData: { UNIQUE_COLUMN: 'BOOKING_NO' },
    menu: recordMenu(['SHOW_BOOKING']),
    view: {
      VIEW_ID: 'BOOKINGS_VIEW',
      VIEW_DISPLAY_NM: 'LBL_BOOKINGS',
      TEMPLATE_ID: 'NONE',
      FLD_TOOLS_LIST: 'REFRESH',
      FLD_RECORDS_PER_PAGE: '10',
      FLD_TOTAL_RESULT_IND: 'Y',
      FLD_CONTEXT_ACTION_IND: 'Y',
      FLD_CONTEXT_COLUMN: 'Y',
      ...(binding !== 'web' && aboveRecords),
      FLD_COLUMN_LIST: [
        column('BOOKING_NO'),
        column('KIND', 'string', { FLD_COLUMN_DISPLAY_NAME_KEY: 'BOOKING_KIND' }),
        column('STATE', 'string', { FLD_COLUMN_DISPLAY_NAME_KEY: 'BOOKING_STATE' }),
        column('DETAILS', 'string', {
          FLD_COLUMN_DISPLAY_NAME_KEY: 'BOOKING_DETAILS',
          FLD_PRIORITY: '2',
        }),
        column('BOOKED_ON', 'date', { FLD_PRIORITY: '2' }),
      ],
    },
  });

/**
 * On touch screens, the date filter takes the focus when the list opens. In a page with other forms, the user would
 * lose sight of these.
 */
export const bookingsWorkspaceFor = (user: User) =>
  workspace('BOOKINGS_WS', [layout('BOOKINGS', [bookingsFor(user)])]);
