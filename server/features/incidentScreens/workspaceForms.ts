import { buttonRow, choice, form, group, item, mainAction } from '../../builders/forms';
import { incidentFields, kept, unnamed } from './incidentForm';

/** With these buttons administrators choose the incidents in the list. */
const statusButtons = [
  'ADM_INC_ALL_BTN',
  'ADM_PENDING_BTN',
  'ADM_INPROGRESS_BTN',
  'ADM_ESCALATED_BTN',
  'ADM_SEND_SCN_BTN',
  'ADM_RESPOND_SCN_BTN',
  'ADM_RECOMMEND_BTN',
  'ADM_TOOK_ACTION_BTN',
  'ADM_CLOSE_BTN',
  'ADM_REJECT_BTN',
];

/** The form in the list's top bar. The app hides the items that are not meant for the user. */
export const searchForm = form('INCIDENT_SEARCH_FM', [
  buttonRow('PROGRESS_GROUP', statusButtons),
  choice('WATCH', 'COMBO', {
    ALL: 'All',
    RAISED_BY_ME: 'Raised by me',
    RAISED_AGAINST_ME: 'Raised against me',
  }),
  item('NEW_BTN', 'BUTTON', { displayNmKey: 'NEW_INCIDENT', ...mainAction }),
]);

/** The app shows the details in the first panel, and only the buttons that the user may use. */
export const actionForm = form('INCIDENT_ACTION_FM', [
  group('INCIDENT_DETAILS', 'PANEL', [], { hideLabel: 'Y' }),
  item('POLICY_LNK', 'LABEL', unnamed),
  group(
    'INCIDENT_BUTTONS',
    'FORMCOMPOSIT',
    [
      item('RESPONSE_BTN', 'BUTTON', mainAction),
      item('CATEGORY_BTN', 'BUTTON'),
      item('SENDSCN_BTN', 'BUTTON'),
      item('ACTION_BTN', 'BUTTON'),
      item('RECOMMEND_ACTION', 'BUTTON', { displayNmKey: 'NOTIFY' }),
      item('RECOMMEND_BTN', 'BUTTON'),
      item('CLOSE_BTN', 'BUTTON'),
      item('REJECT_BTN', 'BUTTON'),
      item('PRINT_BTN', 'BUTTON'),
      item('NEW_BTN', 'BUTTON', { displayNmKey: 'NEW_INCIDENT' }),
    ],
    { hideLabel: 'Y' },
  ),
  ...kept(...incidentFields, 'ORDER_NO'),
]);

export const attachForm = form('INCIDENT_ATTACH_FM', [
  item('ATTACHMENT_BTN', 'BUTTON', mainAction),
  ...kept('INCIDENT_ID'),
]);

export const workspaceForms = [searchForm, actionForm, attachForm];
