import { choice, item, mainAction, mandatory } from '../../builders/forms';
import type { Action } from '../../core/feature';
import type { Context } from '../../core/marketplace';
import { header } from '../../core/transport/envelopes';
import { objectInField } from '../../core/transport/jsonField';
import { refuseOlder, versionOf } from '../../core/versions';
import { exampleForm, inRupees, required, tabPanel, twoColumns } from './exampleForm';
import { type Fault, isAboveZero, keep, keptOf, type Values } from './keeping';

const tabs = [
  exampleForm(
    'TERMS_DELIVERY',
    [
      choice(
        'CARRIER',
        'RADIO_GROUP',
        { SELLER: 'We deliver', BUYER: 'The buyer collects' },
        required,
      ),
      choice('GIVES_WARRANTY', 'CHECKBOX', { Y: 'We give a warranty' }),
    ],
    { plainLbl: 'Delivery', ...twoColumns },
  ),
  exampleForm(
    'TERMS_PAYMENT',
    [
      mandatory('PAYMENT_DAYS', 'TEXT', { vType: 'NUMBER', maxLength: '3' }),
      item('LEAST_VALUE', 'AMOUNT', inRupees),
    ],
    { plainLbl: 'Payment', ...twoColumns },
  ),
  // The form's listener disables this tab until the box in the first one is ticked.
  exampleForm(
    'TERMS_WARRANTY',
    [
      mandatory('WARRANTY_MONTHS', 'SPINNER', { minValue: '1', maxValue: '60' }),
      item('WARRANTY_LIMITS', 'TEXTAREA', { maxLength: '300' }),
    ],
    { plainLbl: 'Warranty', ...twoColumns },
  ),
];

export const termsForm = exampleForm('TERMS_FORM', [
  tabPanel('TERMS_TABS', tabs),
  item('SAVE_TERMS', 'BUTTON', mainAction),
]);

export const termsForms = [termsForm, ...tabs];

/** Returns the terms that the user has saved last. */
const termsOf = (context: Context): Values => keptOf(termsForm.id, context).at(-1) ?? {};

export const storedTerms: Action = (_, context) => {
  const terms = termsOf(context);
  return { ...header, VALUES: terms, ...versionOf(terms) };
};

function faultOf({ PAYMENT_DAYS, GIVES_WARRANTY, WARRANTY_MONTHS }: Values): Fault | undefined {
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
  refuseOlder('The set of terms', { version: fields.VERSION, stored: termsOf(context), next });
  const answer = keepTerms(fields, context);
  return { ...answer, ...versionOf(termsOf(context)) };
};
