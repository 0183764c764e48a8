import { type Option, options } from '../../builders/forms';
import type { Context } from '../../core/marketplace';
import { hasRole } from '../../core/sessions/roles';
import type { Fields } from '../../core/transport/request';
import type { Accused } from './incident';
import { CATEGORIES } from './records/officers';
import { REASONS } from './records/reasons';
import { RECOMMENDATION_TYPES } from './steps/byAdministrators';
import { REASON_OF_INCIDENT } from './steps/watchList';

/** Returns the reasons for which a buyer, a seller or an offer can be reported. */
export const reasonOptions = (subject: keyof typeof REASONS): Option[] =>
  REASONS[subject].map(({ id, text }) => ({ rawKey: id, rawValue: text }));

/** An incident about an offer has a reason that none of the others names. */
export const sellerActionReasons: Option[] = [
  { rawKey: REASON_OF_INCIDENT, rawValue: 'As in the incident' },
  ...reasonOptions('SELLER'),
];

/** The reason of an entry on a watch list may differ from that of the incident. */
export const watchReasonOptions = (accused: Accused): Option[] => [
  ...reasonOptions(accused),
  { rawKey: 'other', rawValue: 'Other' },
];

export const categoryOptions: Option[] = Object.values(CATEGORIES).map(({ id, path }) => ({
  rawKey: id,
  rawValue: path,
}));

/** A party can only involve the marketplace. Administrators can also recommend an action. */
export const escalationOptions = (_: Fields, { user }: Context): Option[] =>
  options({
    ESCALATE: 'Escalate',
    ...(hasRole(user, 'admin') && RECOMMENDATION_TYPES),
  });

export const sellerActionOptions = options({
  WATCHLIST: 'Put on the watch list',
  SUSPEND: 'Suspend for 30 days',
});

export const buyerStatusOptions = options({
  Delayed_buyer: 'Payment delayed',
  Delayed_CRAC: 'Acceptance delayed',
  Revoked: 'Revoked',
});
