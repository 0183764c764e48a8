/*
 * Loads and saves the user's terms of sale, with a version that travels along in both directions.
 * A save first passes the version check, then the field checks within keepTerms, and answers with
 * the version of whatever is stored afterwards.
 */
import type { Action } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import { header } from '../../core/transport/envelopes';
import { objectInField } from '../../core/transport/jsonField';
import { refuseOlder, versionOf } from '../../core/versions';
import { type Fault, isAboveZero, keep, keptOf, type Values } from './keeping';
import { termsForm } from './terms';

/** Returns the terms that the user has saved last. */
const termsOf = (context: Context): Values => keptOf(termsForm.id, context).at(-1) ?? {};

export const storedTerms: Action = (_, context) => {
  // Before the first save this is an empty object, so the form opens blank.
  const terms = termsOf(context);
  return { ...header, VALUES: terms, ...versionOf(terms) };
};

function faultOf({ PAYMENT_DAYS, GIVES_WARRANTY, WARRANTY_MONTHS }: Values): Fault | undefined {
  // 90 passes and 91 is refused, as is a blank or negative value, which fails the pattern in
  // isAboveZero.
  if (!isAboveZero(PAYMENT_DAYS) || Number(PAYMENT_DAYS) > 90) {
    return ['Payment must be due within 1 to 90 days.', 'PAYMENT_DAYS'];
  }
  if (GIVES_WARRANTY === 'Y' && !isAboveZero(WARRANTY_MONTHS)) {
    return ['Say how long the warranty lasts.', 'WARRANTY_MONTHS'];
  }
}

const keepTerms = keep(termsForm.id, { faultOf, confirmation: 'Your terms are saved.' });

/** The form sends all terms, so one from before the last save would undo that. */
export const saveTerms: Action = (fields, context) => {
  const next = objectInField(fields, 'JSON_DATA');
  // This must precede keepTerms, which replaces the stored terms to compare with. Its result is
  // unused, so only an exception can stop the save here.
  refuseOlder('The set of terms', { version: fields.VERSION, stored: termsOf(context), next });
  const answer = keepTerms(fields, context);
  // The terms are read again, so after a refusal the version is still that of the earlier ones.
  return { ...answer, ...versionOf(termsOf(context)) };
};
