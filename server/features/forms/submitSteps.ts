import { action, formContainer, item, mandatory } from '../../builders/forms';
import { frameworkForm } from './frameworkForm';

/** The sample has no phone to send a code to, so its windows show the codes. */
export const sampleCodes = { code: '123456', challenge: '4711', response: '1174' };

const hint = (id: string, plainLbl: string) => item(id, 'LABEL', { plainLbl });
const shown = (id: string) => item(id, 'TEXT', { readOnlyInd: 'Y' });
const negative = (id: string) => action(id, { ACTION_TYPE: 'NEGATIVE' });

const codeForm = frameworkForm('REAUTH_FORM_SYSTEM', [
  hint('CODE_HINT', `In this sample the code is ${sampleCodes.code}.`),
  mandatory('KEY_OTP', 'TEXT', { vType: 'NUMBER', maxLength: '6' }),
]);

const signingForm = frameworkForm('TXN_SIGNING_FORM', [
  hint(
    'SIGNING_HINT',
    `In this sample the challenge is ${sampleCodes.challenge} and its response ${sampleCodes.response}.`,
  ),
  shown('PARAM1'),
  mandatory('PARAM2', 'TEXT', { vType: 'NUMBER' }),
]);

const headerForm = frameworkForm('TXN_HEADER_FORM', [shown('REFERENCE_NO'), shown('STATUS')]);

export const submitForms = [codeForm, signingForm, headerForm];

/** These windows open after the check of a form, before it is sent. */
export const submitContainers = [
  // The app puts the form that is being sent into this window.
  formContainer('PRE_CONFIRM_WIN', frameworkForm('PRE_CONFIRM_MAINFORM', []), {
    CLOSED_IND: 'N',
    EXIT_ACTION: 'CUSTOM',
    ACTIONS: [
      action('CONFIRM_PRECONFIRM'),
      action('BACK_PRECONFIRM'),
      negative('CANCEL_PRECONFIRM'),
    ],
  }),
  formContainer('REAUTH_FW', codeForm, { ACTIONS: [action('CONFIRM')] }),
  formContainer('TXN_SIGNING_WIN', signingForm, { ACTIONS: [action('CONFIRM')] }),
];
