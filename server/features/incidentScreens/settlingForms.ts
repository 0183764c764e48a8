/*
 * Builds the forms with which administrators settle an incident: correcting a category, acting
 * against a seller, sending a notice or mail, rejecting, and changing entries on the watch lists.
 * They share a pattern of visible inputs, an explanation and hidden fields that tell the server
 * which incident is meant. Options are not written into the items but attached by item id through
 * dataDriven, so renaming an item means renaming its key there. The forms go out in one array,
 * while the preview and the mail container are exported by themselves.
 */
import {
  action,
  buttonRow,
  choice,
  formContainer,
  group,
  item,
  mandatory,
} from '../../builders/forms';
import { templateTile, withoutHeader } from '../../builders/screenTemplates';
import {
  buyerStatusOptions,
  categoryOptions,
  sellerActionOptions,
  sellerActionReasons,
  watchReasonOptions,
} from '../incidents/choices';
import { concealed, explanation, kept, submit, unnamed, windowForm } from './incidentForm';

/**
 * Adds an entry for choosing nothing yet, which together with mandatory makes the user decide.
 */
const withSelect = { includeSelectInd: 'Y' };
const locked = { editableInd: 'N' };
/**
 * Recipient and copy share this check, but only the recipient is required.
 */
const mailAddress = { vType: 'EMAIL', maxLength: '100' };

/**
 * The current category travels in the hidden fields PROD_CATEGORY_ID and PRODUCT_CATEGORY_NAME,
 * the new one in PRODUCT_CATEGORY_NEW. The product's name is shown for orientation and can't be
 * edited.
 */
const categoryForm = windowForm(
  'CATEGORY_FORM',
  [
    item('PROD_DISPLAY_NAME', 'TEXT', locked),
    mandatory('PRODUCT_CATEGORY_NEW', 'COMBO', withSelect),
    explanation(),
    submit('CATEGORY_SUBMIT_BTN'),
    ...kept('INCIDENT_ID', 'ORDER_NUMBER', 'VERSION', 'PROD_CATEGORY_ID', 'PRODUCT_CATEGORY_NAME'),
  ],
  { dataDriven: { PRODUCT_CATEGORY_NEW: categoryOptions } },
);

/** The app fills the first panel with the data about the seller. */
const sellerActionForm = windowForm(
  'ADMIN_ACTION_FORM',
  [
    group('ACTION_MATRIX', 'PANEL', [], { hideLabel: 'Y' }),
    item('PRODUCTS_NAME', 'COMBO', withSelect),
    mandatory('ACTION', 'COMBO', { displayNmKey: 'INCIDENT_ACTION', ...withSelect }),
    concealed(mandatory('REASON_SELLER', 'COMBO', withSelect)),
    explanation(),
    submit('ACTION_SUBMIT'),
    ...kept(
      'INCIDENT_ID',
      'PRODUCT_ID',
      'WATCHLIST_STATUS',
      'SUSPENDED_STATUS',
      'RESPONSED_USER_ROLE',
    ),
  ],
  { dataDriven: { ACTION: sellerActionOptions, REASON_SELLER: sellerActionReasons } },
);

/** The app fills in the server's proposal for the notice. The user can only change its subject. */
const noticeForm = windowForm('SENDSCN_FORM', [
  item('SEVERITY_MSG', 'LABEL', unnamed),
  group('PRODUCTS_NAME', 'PANEL', []),
  item('SCN_SUB_CATEGORY', 'TEXT'),
  item('SYSTEM_RECOMMENDED', 'TEXTAREA', { maxNumLines: '2' }),
  mandatory('SCN_SUBJECT', 'TEXT', { maxLength: '120' }),
  item('SCN_DESC', 'TEXTAREA', { maxNumLines: '6' }),
  buttonRow('SCN_BUTTONS', ['SCN_PREVIEW', 'SCN_SUBMIT_BTN'], 'SCN_SUBMIT_BTN'),
  ...kept(
    'INCIDENT_ID',
    'RAISED_AGINST_ROLE',
    'RAISED_AGAINST_ROLE',
    'TYPE',
    'RESPONSED_USER_ROLE',
  ),
]);

/** The app already has the record for this template. */
export const noticePreview = templateTile('SCN_TEMPLATE_PREVIEW_APP', 'send_scn_preview', {
  ...withoutHeader,
  records: [{}],
});

/**
 * It has no submit button of its own, because the container around it brings the buttons for
 * sending and cancelling.
 */
const mailForm = windowForm('NOTIFICATION_MAIL_FORM', [
  mandatory('SEND_TO_MAIL', 'TEXT', mailAddress),
  item('SEND_BY_CC', 'TEXT', mailAddress),
  mandatory('SUBJECT_FLD', 'TEXT', { maxLength: '120' }),
  explanation('MAIL_CONTENT'),
  ...kept('INCIDENT_ID', 'RESPONSED_USER_ROLE'),
]);

/**
 * The container takes the form object, so the form must be defined above it. CANCEL is marked as
 * negative to set it apart from SEND.
 */
export const mailContainer = formContainer('NOTIFICATION_MAIL_FRM_CONT', mailForm, {
  EXIT_ACTION: 'CUSTOM',
  ACTIONS: [action('SEND'), action('CANCEL', { ACTION_TYPE: 'NEGATIVE' })],
});

/**
 * A rejection needs an explanation, just as closing an incident does, but has its own button id,
 * by which the two can be told apart.
 */
const rejectForm = windowForm('REJECT_INCIDENT', [
  explanation(),
  submit('ACTION_REJECT'),
  ...kept('INCIDENT_ID', 'RESPONSED_USER_ROLE'),
]);

/**
 * Both items are required but start hidden. They are kept together as a pair, because the free
 * text belongs to a reason that the list doesn't offer.
 */
const entryReason = [
  concealed(mandatory('REASON', 'COMBO', withSelect)),
  concealed(mandatory('OTHER_REASON', 'TEXT', { maxLength: '120' })),
];

/** While it is ticked, its value is the id in lower case. */
const box = (id: string, text: string) =>
  choice(id, 'CHECKBOX', { [id.toLowerCase()]: text }, { hideLabel: 'Y' });

/** The form that changes an entry on the sellers' watch list. At most one of the boxes is ticked. */
const sellerEntryForm = windowForm(
  'TAKE_ACTION_FORM',
  [
    box('WATCHLIST_STATUS', 'On the watch list'),
    box('SUSPENDED_STATUS', 'Suspended for 30 days'),
    box('ADVISORY_STATUS', 'Advised'),
    ...entryReason,
    choice('ADDITIONAL_CONTROLS', 'CHECKBOX_GROUP', {
      'No new offers': 'No new offers',
      'No part in bids': 'No part in bids',
    }),
    explanation(),
    submit('TAKE_ACTION_SUBMIT'),
    ...kept('INCIDENT_ID', 'ACTION', 'RESPONSED_USER_ROLE'),
  ],
  { dataDriven: { REASON: watchReasonOptions('SELLER') } },
);

/**
 * Here the status is one list instead of the three boxes for sellers, so two states can't be
 * chosen at once. The reason is visible from the start, and there is no field for another reason.
 * BUYER_STATUS is the title key; the value is still sent as STATUS.
 */
const buyerEntryForm = windowForm(
  'ACTION_AGAINST_BUYER_FORM',
  [
    mandatory('STATUS', 'COMBO', { displayNmKey: 'BUYER_STATUS' }),
    mandatory('REASON', 'COMBO', withSelect),
    explanation(),
    submit('BUYER_ACTION_SUBMIT'),
    ...kept('INCIDENT_ID', 'ACTION', 'RESPONSED_USER_ROLE'),
  ],
  { dataDriven: { STATUS: buyerStatusOptions, REASON: watchReasonOptions('BUYER') } },
);

/**
 * The mail form is listed here even though its container already holds it. A new form must be
 * added to this array to be registered.
 */
export const settlingForms = [
  categoryForm,
  sellerActionForm,
  noticeForm,
  mailForm,
  rejectForm,
  sellerEntryForm,
  buyerEntryForm,
];
