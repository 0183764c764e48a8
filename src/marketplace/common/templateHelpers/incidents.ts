/*
 * Decides what a template shows of an incident: which blocks are drawn for its status and for the
 * signed-in user, and which name stands for a party to it. The blocks are tests wrapped by
 * condition, and those about the user ask userDetails when they run, not when the module loads.
 * The values turn the codes and names of a record into shown text.
 */
import { isArray } from '#core/values/kinds';
import { htmlEncode } from '#core/values/texts';
import { condition } from '#kit/templateHelpers/conditions';
import { engine } from '#workspace/templates/engine';
import { userDetails } from '../session/userDetails';
import { ownText } from '../values/ownText';
import { shownName } from '../values/texts';

/**
 * chkSCNStatus looks for the exact text in this list, which is why closed and rejected stand here
 * in two spellings.
 */
const answeredStatuses = [
  'RECOMMENDED_ACTION',
  'RECOMMEND_ACTION',
  'RESPONDED_TO_SCN',
  'TOOK_ACTION',
  'closed',
  'Closed',
  'rejected',
  'Rejected',
];

/** The marketplace itself raises incidents too. */
const ownNames = new Map<unknown, string>([
  ['ADMIN', 'Zav Admin'],
  ['SYSTEM', 'System'],
]);

/**
 * Null and undefined become an empty text, so two missing values count as the same.
 */
const inAnyCase = (value: unknown): string => String(value ?? '').toLowerCase();

const areSame = (one: unknown, other: unknown): boolean => inAnyCase(one) === inAnyCase(other);

/**
 * The first three hold for an incident that is not yet answered, closed or rejected, so their
 * blocks are drawn until then. mayRaiseIncidents fails only for an admin for whom isInGroup holds
 * as well.
 */
export const incidentBlocks = {
  chkSCNStatus: condition((status) => !answeredStatuses.includes(String(status))),
  scnClosed: condition((status) => !areSame(status, 'closed')),
  scnRejected: condition((status) => !areSame(status, 'rejected')),
  isRaisedAgainstRole: condition((role) => areSame(role, userDetails.getUserType())),
  ifOneAndArr: condition(
    (list, one, other) => isArray(list) && list.length > 0 && areSame(one, other),
  ),
  adminUserType: condition(() => userDetails.isAdmin()),
  checkUserType: condition(() => !userDetails.isAdmin()),
  ifRoleIsHelpDesk: condition(() => userDetails.isHelpDesk()),
  mayRaiseIncidents: condition(
    () => !(userDetails.isAdmin() && userDetails.isInGroup('HELPDESK ADMIN', 'INCIDENT VIEWER')),
  ),
  dispAsZavAdmin: condition((role) => role === 'ADMIN' && !userDetails.isAdmin()),
};

export const incidentValues = {
  // The maker is looked up first, so ADMIN and SYSTEM show the marketplace's own names whomever
  // the incident is against. Any value of against other than SELLER or BUYER gives undefined.
  checkRaisedUser(maker: unknown, against: unknown, seller: unknown, buyer: unknown) {
    const ownName = ownNames.get(maker);
    if (ownName) return ownText(ownName);
    if (against === 'SELLER') return shownName(seller);
    if (against === 'BUYER') return shownName(buyer);
  },

  checkRaisedPreServiceUser(
    maker: unknown,
    against: unknown,
    officeZone: unknown,
    seller: unknown,
    earlierSeller: unknown,
    buyerId: unknown,
  ) {
    // The order of the checks is that of checkRaisedUser, but other arguments supply the names:
    // against SELLER it is officeZone if there is a buyerId and earlierSeller if not.
    const ownName = ownNames.get(maker);
    if (ownName) return ownText(ownName);
    if (against === 'SELLER') return shownName(buyerId ? officeZone : earlierSeller);
    if (against === 'BUYER') return shownName(seller);
  },

  /** Writes a text into an attribute that holds markup, where it keeps its references. */
  contentOf: (text: unknown) => new engine.SafeString(htmlEncode(text)),

  /** Returns the last part of the address of an order's page. */
  valpostfix: (orderNumber: unknown) => encodeURIComponent(String(orderNumber ?? '')),
};
