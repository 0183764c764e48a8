/*
 * Supplies the notices on the dashboard: fixed bulletins and announcements, and for sellers the
 * incidents raised against them. `bulletins` also goes into the app details, so both places show
 * the same texts. The account notices are computed from the incidents for each request, whose
 * fields give the last login and the sanctions to look for.
 */
import { forDevice, templateTile, withoutHeader } from '../../builders/screenTemplates';
import type { Context } from '../../core/marketplace';
import { onlyFor } from '../../core/sessions/roles';
import type { User } from '../../core/sessions/user';
import type { Fields } from '../../core/transport/request';
import type { Incident } from '../incidents/incident';
import { incidentsFor } from '../incidents/state';
import { dayFromNow } from './days';

/**
 * These names serve three times: as fields of the request, as values of `ACTION_TAKEN`, and as
 * keys of the reply.
 */
const sanctions = ['WATCHLIST', 'NOTIFIED', 'DISABLE', 'SUSPEND'];

/** The descriptions are markup that is encoded with character references. */
export const bulletins = (context: Context) => ({
  DashboardNotification: [
    {
      DESC: 'Goods that were ordered before the end of the quarter must be delivered within ten working days, unless the buyer allows more time.',
    },
    { DESC: 'Invoices need the &lt;b&gt;HSN code&lt;/b&gt; of each item.' },
    { DESC: 'The support desk is open on Saturdays until noon.' },
  ],
  latestAnnouncement: [
    {
      DATE: dayFromNow(-2, context),
      TITLE: 'Faster payments',
      DESC: 'From next month buyers must pay within &lt;b&gt;ten days&lt;/b&gt; of accepting a delivery. The marketplace reminds them on the seventh day, and tells the head of the department on the eleventh. Check that your bank account is verified, so that no payment is held up.',
    },
    {
      DATE: dayFromNow(-9, context),
      TITLE: 'ANNOUNCEMENT',
      DESC: 'The portal is closed for maintenance on Sunday from 2 to 4 in the morning.',
    },
  ],
});

/** Reads a time in the form `10/03/2026 12:00:00`. */
const timeOf = (text = '') =>
  Date.parse(text.replace(/^(\d+)\/(\d+)\/(\d+) (.*)/, '$3-$2-$1T$4+05:30'));

/** What the seller reads about the first two sanctions asks for an answer to the notice. */
const isToBeTold = ({ ACTION_TAKEN, INCIDENT_STATUS }: Incident) =>
  INCIDENT_STATUS === 'SCNSENT' || ACTION_TAKEN === 'DISABLE' || ACTION_TAKEN === 'SUSPEND';

/** Returns the incidents since the last login, and those that have led to the requested sanctions. */
function accountNotices(fields: Fields, context: Context) {
  const incidents = incidentsFor(context, 'RAISED_AGAINST');
  // A login at `10/03/2026 12:00:00` is read as `2026-03-10T12:00:00+05:30`, which is Indian time.
  // A missing one gives NaN, and since no time is greater than NaN, the count is then 0.
  const lastLogin = timeOf(fields.LAST_LOGIN);
  const COUNT = incidents.filter(({ CREATED_AT }) => Date.parse(CREATED_AT) > lastLogin).length;
  // An incident has to pass three tests: the request asks for the sanction with `Y`, the incident
  // has led to it, and the seller is to be told. For the first two sanctions the last test needs
  // the status `SCNSENT`, while the other two pass in any status.
  const behind = (sanction: string) =>
    incidents
      .filter((one) => fields[sanction] === 'Y' && one.ACTION_TAKEN === sanction && isToBeTold(one))
      .map(({ INCIDENT_ID, PERIOD = '' }) => ({ incident_id: INCIDENT_ID, period: PERIOD }));
  // Each sanction gets a key, with an empty list if it was not requested or has no incidents.
  const TOTAL_DEVIATION_RECORDS = Object.fromEntries(sanctions.map((one) => [one, behind(one)]));
  return [{ LAST_LOGIN_RECORDS: { COUNT }, TOTAL_DEVIATION_RECORDS }];
}

/**
 * The account notices are limited to the role of seller. The other two tiles take their records
 * from `bulletins` whatever the role, and the user otherwise only decides between the two
 * templates of each tile.
 */
export const noticeTiles = (user: User) => [
  templateTile('DISABLE_APP', forDevice(user, 'DisableSeller', 'DisableSeller_Mobile'), {
    ...withoutHeader,
    records: onlyFor(['seller'], accountNotices),
  }),
  templateTile('NOTIFICATION_APP', forDevice(user, 'Notifications', 'Notifications_Mobile'), {
    ...withoutHeader,
    records: (_, context) => bulletins(context).DashboardNotification,
  }),
  templateTile(
    'SELLER_NOTIFIY_APP',
    forDevice(user, 'sellerNotifications', 'sellerNotifications_mobile'),
    { records: (_, context) => bulletins(context).latestAnnouncement },
  ),
];
