/*
 * Builds a form with a field set for each subject and, in it, a button for each id, in the order
 * of the table.
 */
import { item } from '../../builders/forms';
import { exampleForm, fieldSet } from './exampleForm';

/** The app's script `pluginAdapterListener` knows the buttons by these ids. */
const buttonsBySubject = {
  STORAGE: ['LOCALSTORAGE', 'SESSIONSTORAGE', 'WEBSQL', 'SQLITE'],
  FINGERPRINT: ['AVAIL', 'AUTHENTICATE'],
  CONTACTS: ['CREATE', 'PICK', 'PICK_PHONENO'],
  MESSAGES: ['SEND', 'RECEIVE'],
  BROWSER: ['OPEN', 'OPENEXTERNAL', 'EXECUTESCRIPT', 'INSERTCSS'],
  PICKER: ['LIST_POPUP'],
};

/**
 * The subject is the field set's id: STORAGE holds four buttons, PICKER one.
 */
export const adapterForm = exampleForm(
  'ADAPTER_FORM',
  Object.entries(buttonsBySubject).map(([subject, buttonIds]) =>
    fieldSet(
      subject,
      buttonIds.map((id) => item(id, 'BUTTON')),
    ),
  ),
);
