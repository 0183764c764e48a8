import { formContainer } from '../../builders/forms';
import { templateTile, withoutHeader } from '../../builders/screenTemplates';
import { button, type Widget, widget } from '../../builders/widgets';
import { simpleWorkspace } from '../../builders/workspaces';
import { wayToReviews } from './reviews';

/** The app builds this form itself, with the services and consignees of the order. */
const choices = {
  id: 'DIARY_LOG_FORM',
  definition: {
    formId: 'DIARY_LOG_FORM',
    bundleKey: 'fulfilment',
    children: [],
    additionalData: {},
  },
};

interface Diary {
  /** The prefix of the ids on the consignee's side. */
  prefix: string;
  submitText: string;
  /** The link that leads out of a screen without the app's head. */
  wayBack?: Widget;
}

/** Builds the log for one party, with a form for choosing the week, and the log of that week below it. */
function logDiary({ prefix, submitText, wayBack }: Diary) {
  const id = `${prefix}LOG_DIARY`;
  const form = widget(`${id}_EMPTY_APP`, 'EMPTY', {
    ...withoutHeader,
    view: { VIEW_ID: `${id}_EMPTY_VW`, VIEW_DISPLAY_NM: `${id}_EMPTY_VW` },
  });
  const table = templateTile(id, `services/${prefix}log_diary_editable_template`, {
    ...withoutHeader,
    view: {
      FLD_TOOLS_LIST: '',
      FLD_BBAR_BUTTONS: {
        POSITIVE_BUTTONS: [
          button('SUBMIT_SRVC_BBTN'),
          button('FINAL_SUBMIT_SRVC_BBTN', { FLD_BTN_DISPLAY_NM: submitText }),
        ],
      },
    },
  });
  return {
    widgets: [form, table] satisfies Widget[],
    // The form can't be closed, since the table depends on it.
    container: formContainer(`${id}_CONT`, choices, { CLOSED_IND: 'N', EXIT_ACTION: 'CUSTOM' }),
    workspace: simpleWorkspace(id, [...(wayBack ? [wayBack] : []), form, table]),
  };
}

export const sellersDiary = logDiary({ prefix: '', submitText: 'LBL_FINAL_SUBMIT_SRVC_BBTN' });

export const consigneesDiary = logDiary({
  prefix: 'CONSIGNEE_',
  submitText: 'LBL_APPROVE_BBTN',
  wayBack: wayToReviews,
});
