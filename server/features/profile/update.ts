/*
 * Saves what the profile wizard sends. `updateProfile` builds a complete new profile from the sent
 * data and the stored one, checks it, and only then puts it in the map, so a refused update leaves
 * the stored profile as it was. The helpers each build one part and return new objects instead of
 * changing the stored ones.
 */
import type { Action } from '../../core/feature';
import { ownOrganisation } from '../../core/sessions/roles';
import { objectInField } from '../../core/transport/jsonField';
import { refuseOlder, versionOf } from '../../core/versions';
import { contacts } from './contacts';
import { addressFields, taxReturnFields, wizardFields } from './forms';
import { ownProfile, type Profile, profilesOf, type Values } from './profiles';
import { refusal, success } from './replies';

type Sent = Record<string, unknown>;

/** These values are only sent to be checked, or belong to a tax return. */
const notKept = [
  'DIPP_TXT',
  'DIPP_MUB_NO',
  'AADHAAR_NUMBER',
  'AADHAAR_PHONE_NUM',
  ...taxReturnFields,
];

/**
 * Every id gets a key, and a missing or null value becomes an empty text, so later code can
 * compare without checks for undefined.
 */
const textsOf = (sent: Sent | undefined, ids: string[]): Values =>
  Object.fromEntries(ids.map((id) => [id, String(sent?.[id] ?? '').trim()]));

function valuesOf(sent: Sent, stored: Values): Values {
  const values = textsOf(
    sent,
    wizardFields.filter((id) => !notKept.includes(id)),
  );
  // The wizard loads contacts masked and may send them back so. Unless the flag is exactly `Y`,
  // the stored value wins; otherwise `XXXXXX0001` would replace the real number.
  for (const { itemId } of contacts) {
    if (sent[`${itemId}_UNMASKED`] !== 'Y') values[itemId] = stored[itemId] ?? '';
  }
  // A firm that is no longer a start-up loses its verified DIPP numbers.
  if (!sent.STARTUP_IND) Object.assign(values, { DIPP_TXT_STATIC: '', DIPP_MUB_NO_STATIC: '' });
  return values;
}

/** The list of addresses lacks the locality, which is in the form's rows. */
function addressesOf({ ADDRESS_INFO_MUL_FRM: list, MUL_ADDRSS_FORM: rows }: Sent): Values[] {
  const localities = (rows as { ADDR_AREA_LOC?: unknown[] } | undefined)?.ADDR_AREA_LOC;
  // The locality is matched by index, so the rows without a type must be dropped after `map`.
  // Filtering first would shift the later addresses to the wrong localities.
  return (Array.isArray(list) ? list : [])
    .map((one, index) => textsOf({ ...one, ADDR_AREA_LOC: localities?.[index] }, addressFields))
    .filter((address) => address.ADDR_TYPE_OF_ADDRESS);
}

/** A tax return replaces that of the same year. */
function taxReturnsOf(sent: Sent, stored: Values[]): Values[] {
  const entered = textsOf(sent, taxReturnFields);
  const yearOf = (taxReturn: Values) => taxReturn.ASMT_YEAR_FLD ?? '';
  if (!yearOf(entered)) return stored;
  // Entering 2024-25 when 2025-26 and 2024-25 are stored replaces the second and leaves 2025-26
  // first. Years are compared as texts, newest first, because the wizard loads the entry at index
  // 0.
  return [entered, ...stored.filter((one) => yearOf(one) !== yearOf(entered))].sort((one, other) =>
    yearOf(other).localeCompare(yearOf(one)),
  );
}

/** Only the verified number is kept, so the seller would believe that another one is. */
const isUnverified = (sent: Sent): boolean =>
  ['DIPP_TXT', 'DIPP_MUB_NO'].some((id) => sent[id] && sent[id] !== sent[`${id}_STATIC`]);

/** Tax returns are kept by their year, so the seller would lose the numbers of one without. */
function lacksYear(sent: Sent): boolean {
  // The type is left out because the app sends `-1` when nothing is chosen, which would look like
  // an entry.
  const { ASMT_YEAR_FLD, ASMT_ITR_TYPE: _type, ...numbers } = textsOf(sent, taxReturnFields);
  return !ASMT_YEAR_FLD && Object.values(numbers).some(Boolean);
}

/**
 * Returns the first fault, or undefined if there is none. The first two checks need `sent`,
 * because the new profile no longer shows those entries: `DIPP7` beside a verified `DIPP1234` is
 * refused here and would otherwise vanish silently.
 */
function faultOf({ values, addresses }: Profile, sent: Sent): string | undefined {
  if (isUnverified(sent)) return 'Verify the DIPP number first, or empty its fields.';
  if (lacksYear(sent)) return 'Enter the year of the tax return, or empty its fields.';
  const { MOBILE_NUM = '', ALTERNATIVE_MOB_NUM } = values;
  // The alternative number may be empty, but the main one is always checked.
  const numbers = ALTERNATIVE_MOB_NUM ? [MOBILE_NUM, ALTERNATIVE_MOB_NUM] : [MOBILE_NUM];
  if (!numbers.every((number) => /^\d{10}$/.test(number))) return 'A mobile number has ten digits.';
  if (addresses.length === 0) return 'A profile needs at least one address.';
}

export const updateProfile: Action = (fields, context) => {
  const stored = ownProfile(fields, context);
  const sent = (objectInField(fields, 'JSON_DATA').commentData ?? {}) as Sent;
  const profile: Profile = {
    name: stored.name,
    isStartUp: Boolean(sent.STARTUP_IND),
    hasUdyogAadhaar: sent.UDYOG_AADHAAR_IND === true,
    values: valuesOf(sent, stored.values),
    addresses: addressesOf(sent),
    taxReturns: taxReturnsOf(sent, stored.taxReturns),
  };
  const fault = faultOf(profile, sent);
  if (fault) return refusal(fault);
  // The result is not used, so this can stop the save only by throwing, and it must come before
  // the map is changed.
  refuseOlder('The profile', { version: sent.VERSION, stored, next: profile });
  profilesOf(context).set(ownOrganisation(context), profile);
  return { ...success('The profile is saved.'), ...versionOf(profile) };
};
