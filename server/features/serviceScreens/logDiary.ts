import { formContainer } from '../../builders/forms';
import { templateTile, withoutHeader } from '../../builders/screenTemplates';
import { button, type Widget, widget } from '../../builders/widgets';
import { simpleWorkspace } from '../../builders/workspaces';
import { wayToReviews } from './reviews';

/** The app builds this form itself, from the services and consignees of the order. */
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
  /** Stands before the ids of the consignee's side. */
  prefix: string;
  submitText: string;
  /** Leads away from a screen without the app's head. */
  wayBack?: Widget;
}

/** Both parties have a form that chooses the week, and below it the log of that week. */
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
    // The form stays as long as the table that depends on it.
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
