/*
 * Checks which buttons, documents and escalations an actor gets for an incident, and with which
 * values the entries of the watch list open. The first tests combine a few actors with variants of
 * one pending incident. The later ones pass entries with lower-case server fields to the two entry
 * functions and compare the whole result.
 */
import { expect, it } from 'vitest';
import type { IncidentRecord } from '../incidentRecord';
import { type Actor, mayAttach, mayEscalate, usableActions } from './usableActions';
import { buyerEntryValues, sellerEntryValues } from './watchListEntry';

const party: Actor = { userId: 'U1', isAdmin: false, isHelpDesk: false, isViewer: false };
const admin: Actor = { ...party, isAdmin: true };
/**
 * The help desk and the viewer build on the administrator, because `currentActor` sets their flags
 * for administrators only.
 */
const helpDesk: Actor = { ...admin, isHelpDesk: true };
const viewer: Actor = { ...admin, isViewer: true };

const incident: IncidentRecord = {
  INCIDENT_ID: '7',
  STATUS: 'Pending',
  CREATED_BY: 'U2',
  RAISED_AGAINST_ROLE: 'BUYER',
};
const own = { ...incident, CREATED_BY: 'U1' };
const againstSeller = { ...incident, RAISED_AGAINST_ROLE: 'SELLER' };
/**
 * This one is raised by U1 as well, so it shows that a closed incident no longer offers CLOSE even
 * to the party that raised it.
 */
const closed = { ...own, STATUS: 'Closed' };

const forParties = 'RESPONSE RECOMMEND PRINT NEW';
const forAdmins = 'RESPONSE CATEGORY SENDSCN RECOMMEND_ACTION RECOMMEND CLOSE REJECT PRINT NEW';

it.each([
  ['nobody has chosen one', admin, {}, '', false],
  ['a party', party, incident, forParties, true],
  ['the party that raised it', party, own, `${forParties} CLOSE`, true],
  ['an administrator', admin, incident, forAdmins, true],
  ['an administrator, against a seller', admin, againstSeller, `${forAdmins} ACTION`, true],
  ['the help desk', helpDesk, own, 'RESPONSE PRINT', false],
  ['a viewer', viewer, own, 'PRINT', false],
  ['a party, closed', party, closed, 'PRINT NEW', false],
  ['an administrator, rejected', admin, { ...own, STATUS: 'Rejected' }, 'PRINT NEW', false],
  ['the help desk, closed', helpDesk, closed, 'PRINT', false],
])('what can be done about an incident: %s', (_case, actor, record, buttons, takesDocuments) => {
  // Only the ending is cut: RECOMMEND_BTN becomes RECOMMEND, while RECOMMEND_ACTION stays whole,
  // so the two remain distinct.
  const shown = usableActions(actor, record).map((id) => id.replace(/_BTN$/, ''));
  // Sorting both sides leaves the order of the buttons out of the test. The filter is for the case
  // without buttons, as splitting '' gives [''] and not an empty list.
  expect(shown.toSorted()).toEqual(buttons.split(' ').filter(Boolean).toSorted());
  expect(mayAttach(actor, record)).toBe(takesDocuments);
});

// A party needs the flag 'true' or an incident about the catalog. An administrator may escalate
// even when the flag is 'false'.
it.each([
  [party, {}, false],
  [party, { ESCALATE_IND: 'true' }, true],
  [party, { INCIDENT_FOR: 'CATALOG' }, true],
  [admin, { ESCALATE_IND: 'false' }, true],
])('%o may escalate %o: %s', (actor, record, expected) => {
  expect(mayEscalate(actor, record)).toBe(expected);
});

const boxes = (WATCHLIST_STATUS: string, SUSPENDED_STATUS: string, ADVISORY_STATUS: string) => ({
  WATCHLIST_STATUS,
  SUSPENDED_STATUS,
  ADVISORY_STATUS,
});

// With both the watch list and the blacklist at 'Y', only the watch list is ticked. 'insert' takes
// the upper-case number, 8 and not 7, and gives no ACTION. 'A,B' becomes a list of two, while ',B'
// gives no controls.
it.each([
  [
    { watchlist_status: 'Y', blacklist_status: 'Y', incident_id: '7', additional_controls: 'A,B' },
    { INCIDENT_ID: '7', ACTION: 'UPDATE', ADDITIONAL_CONTROLS: ['A', 'B'] },
    boxes('watchlist_status', '', ''),
  ],
  [
    { blacklist_status: 'Y', newIncident: 'insert', incident_id: '7', INCIDENT_ID: '8' },
    { INCIDENT_ID: '8' },
    boxes('', 'suspended_status', ''),
  ],
  [
    { advisory_status: 'Y', newIncident: 'update', incident_id: '7', additional_controls: ',B' },
    { INCIDENT_ID: '7', ACTION: 'UPDATE' },
    boxes('', '', 'advisory_status'),
  ],
  [
    { reason: 'other', other_reason: 'Fees', STATE_VERSION: 'v1' },
    { ACTION: 'UPDATE', STATE_VERSION: 'v1' },
    {},
  ],
])("a seller's entry %o opens with its own values", (entry, values, ticked) => {
  const { reason: REASON, other_reason: OTHER_REASON } = entry as Record<string, string>;
  // `toEqual` treats an undefined member like an absent one, so entries without a reason match
  // here too.
  expect(sellerEntryValues(entry)).toEqual({ REASON, OTHER_REASON, ...values, ...ticked });
});

it.each([
  ['Y', 'Delayed_buyer'],
  ['N', 'Delayed_CRAC'],
])("a buyer's entry with the payment flag %s has the status %s", (pymntdue_ind, STATUS) => {
  const values = { REASON: '1', INCIDENT_ID: '7', ACTION: 'UPDATE', STATUS, STATE_VERSION: 'v1' };
  const entry = { reason: '1', incident_id: '7', pymntdue_ind, STATE_VERSION: 'v1' };
  expect(buyerEntryValues(entry)).toEqual(values);
});
