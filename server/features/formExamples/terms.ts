/*
 * Builds the form for terms of sale, whose three tabs are forms of their own, followed by one
 * button that saves them together.
 */
import { choice, item, mainAction, mandatory } from '../../builders/forms';
import { exampleForm, inRupees, required, tabPanel, twoColumns } from './exampleForm';

/**
 * The server demands WARRANTY_MONTHS just when GIVES_WARRANTY is Y, the key of the checkbox here.
 * Changing that key would switch the check off, although the field is mandatory in the form.
 */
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

/**
 * The tabs are exported with their form, from the same array that fills the panel.
 */
export const termsForms = [termsForm, ...tabs];
