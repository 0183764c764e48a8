import type { Context } from '../../core/marketplace';
import { detailOf, hasRole } from '../../core/sessions/roles';
import type { User } from '../../core/sessions/user';
import { perServer } from '../../core/state';
import { findOrderFor, ordersOf } from '../orders/state';
import type { Incident, Role, Side } from './incident';
import { Incidents } from './records/incidents';
import { sampleIncidents } from './samples/sampleIncidents';
import type { Actor } from './steps/step';

/** All users of a server share the same incidents. */
export const incidentsOf = perServer(
  (marketplace) => new Incidents(sampleIncidents(marketplace.now(), ordersOf(marketplace).all)),
);

/** The consignees of an order are on the same side as its buyer. */
function isBuyerOf({ BUYER_DEPARTMENT, ORDER_NO }: Incident, context: Context): boolean {
  const department = detailOf(context.user, 'departmentName');
  return (
    (department !== '' && department === BUYER_DEPARTMENT) ||
    findOrderFor(context, ORDER_NO) !== undefined
  );
}

/** Returns the side of the user's organisation. Administrators and all others are on neither. */
function sideOn(incident: Incident, context: Context): Side | undefined {
  const { user } = context;
  const { RAISED_AGAINST_ROLE, MAKER_ROLE } = incident;
  if (hasRole(user, 'admin')) return undefined;
  const isSeller = hasRole(user, 'seller');
  const role = isSeller ? 'SELLER' : 'BUYER';
  const belongs = (orgId: string) =>
    isSeller ? detailOf(user, 'primaryOrgId') === orgId : isBuyerOf(incident, context);
  if (RAISED_AGAINST_ROLE === role && belongs(incident.SELLER_ORG_ID)) return 'RAISED_AGAINST';
  const isMaker =
    incident.CREATED_BY === detailOf(user, 'userId') ||
    (MAKER_ROLE === role && belongs(incident.MAKER_ORG_ID));
  return isMaker ? 'RAISED_BY' : undefined;
}

export const roleOf = ({ user }: Context): Role => detailOf(user, 'userType').toUpperCase() as Role;

export const nameOfUser = (user: User): string =>
  String(user.settings?.setLoggedInUserName ?? detailOf(user, 'firstName'));

export const actorOn = (incident: Incident, context: Context): Actor => ({
  userId: detailOf(context.user, 'userId'),
  name: nameOfUser(context.user),
  role: roleOf(context),
  side: sideOn(incident, context),
  now: context.now(),
});

/** An administrator sees all incidents. Other users see those that they have raised, and those against them. */
const isVisible = (incident: Incident, context: Context) =>
  hasRole(context.user, 'admin') || sideOn(incident, context) !== undefined;

/** Returns the user's incidents, or only those in which the user is on this side. */
export const incidentsFor = (context: Context, side?: Side): Incident[] =>
  incidentsOf(context).all.filter((incident) =>
    side ? sideOn(incident, context) === side : isVisible(incident, context),
  );

/** Finds an incident, if the user may see it. */
export function findIncidentFor(context: Context, id: unknown): Incident | undefined {
  const incident = incidentsOf(context).find(id);
  return incident && isVisible(incident, context) ? incident : undefined;
}
