/*
 * Declares the form and window for sending an export by mail, and answers a request for the user's
 * address, both in full and masked.
 */
import { action, choice, formContainer, item } from '../../builders/forms';
import type { Context } from '../../core/marketplace';
import type { Fields } from '../../core/transport/request';
import { formAnswer } from './definitions';
import { frameworkForm } from './frameworkForm';

export const mailForm = frameworkForm('EXPORT_TO_EMAIL_FORM', [
  item('EXP_FORMAT_SELECTION', 'COMBO'),
  choice('DEFAULT_ID_IND', 'RADIO_GROUP', { DEF: 'OWN_ADDRESS' }, { hideLabel: 'Y' }),
  item('DEFAULT_ID_TEXT', 'TEXT'),
  item('DEFAULT_MAIL', 'HIDDEN'),
  choice('ALTERNATE_ID_IND', 'RADIO_GROUP', { ALT: 'OTHER_ADDRESS' }, { hideLabel: 'Y' }),
  item('ALTERNATE_ID_TEXT', 'TEXT', { vType: 'EMAIL' }),
]);

export const mailContainer = formContainer('EXPORT_TO_EMAIL_CONT', mailForm, {
  ACTIONS: [action('SEND')],
});

/** Answers with the user's mail address, and with the form that shows it. */
export function mailAddress(_: Fields, { user }: Context) {
  const address = `${user.name}@example.com`;
  return formAnswer({
    DEFAULT_MAIL_ID: address,
    MASKED_MAIL_ID: address.replace(/(?<=.).(?=.*@)/g, '*'),
  });
}
