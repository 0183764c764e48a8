import { item, mandatory } from '../../builders/forms';
import { escalationOptions } from '../incidents/choices';
import { concealed, explanation, incidentFields, kept, submit, windowForm } from './incidentForm';

/** The form for an answer, also to a show-cause notice. */
const respondForm = windowForm('RESPOND_FORM', [
  explanation('RESPONSE_MESSAGE'),
  submit('RESPOND_SUBMIT_BTN'),
  ...kept(...incidentFields, 'RESPONSE_TO_SCN', 'RESPONSED_USER_ROLE'),
]);

/** An escalation can recommend the removal of an offer. Only then does the form ask for the offer's number. */
const escalationForm = windowForm(
  'RECOMMENDATION_FORM',
  [
    mandatory('RECOMMENDATION_TYPE', 'COMBO', { includeSelectInd: 'Y' }),
    concealed(item('PRODUCT_NO', 'TEXT', { maxLength: '20' })),
    explanation(),
    submit('RECOMMEND_SUBMIT_BTN'),
    ...kept('INCIDENT_ID', 'RESPONSED_USER_ROLE'),
  ],
  { dataDriven: { RECOMMENDATION_TYPE: escalationOptions } },
);

const closeForm = windowForm('CLOSE_INCIDENT', [
  explanation(),
  submit('ACTION_CLOSE'),
  ...kept('INCIDENT_ID', 'RESPONSED_USER_ROLE'),
]);

const uploadForm = windowForm('ATT_UPLOAD_FORM', [
  mandatory('INCIDENT_FILES', 'UPLOADPANEL', { uploadFileFormats: 'pdf,jpg,jpeg,png' }),
  submit('ATT_UPLOAD_BTN'),
  ...kept('INCIDENT_ID'),
]);

export const partyForms = [respondForm, escalationForm, closeForm, uploadForm];
