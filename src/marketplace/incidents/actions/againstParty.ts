/*
 * Runs two forms that start from a summary which `askShowCause` fetches: one for an action against
 * the party and one for a mail. `openWithSummary` puts the summary into the new form's model as
 * `responseData`. The form's `start` takes it out again through `fillFromSummary` and fills the
 * fields after rendering. The buttons of the mail form belong to its container and are registered
 * there.
 */
import { VABR } from '#core/registries/handlerRegistries';
import { htmlDecode } from '#core/values/texts';
import { leaveForm } from '#forms/containers/cancelQuestion';
import { holdButtons } from '#forms/containers/heldButtons';
import type { ActionConfig } from '#forms/contract/container';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import { isNoChoice } from '#forms/values/options/optionList';
import { fillPanel } from '../../common/forms/fillPanel';
import { closeForm } from '../../common/forms/openForm';
import { type IncidentFormId, openIncidentForm } from '../forms/incidentForms';
import { registerForm } from '../forms/registerForm';
import { sendForm } from '../forms/sendForm';
import { askShowCause, type ShowCause } from '../requests/askShowCause';

/** Opens a form that starts with the server's summary of the party. */
export async function openWithSummary(formId: IncidentFormId, actions: FormManager): Promise<void> {
  const responseData = await askShowCause(actions);
  // Without a summary no form opens.
  if (!responseData) return;
  const INCIDENT_ID = actions.model.getValue('INCIDENT_ID');
  await openIncidentForm(formId, { INCIDENT_ID, responseData });
}

/** Fills a form from the summary in its model, which is not sent back to the server. */
function fillFromSummary(form: FormManager, fill: (summary: ShowCause) => void): void {
  const data = form.getModelData();
  const summary = data.responseData as ShowCause | undefined;
  delete data.responseData;
  // The summary has left the model by now, so this closure keeps it until the form is rendered.
  if (summary) form.registerHandler(VFEC.POST_FORM_RENDERER, () => fill(summary));
}

registerForm('ADMIN_ACTION_FORM', {
  name: 'adminActionForm',
  start(form) {
    fillFromSummary(form, (summary) => {
      // A summary without VALUES empties the list of products.
      const goods = summary.VALUES ?? [];
      form.updateComboRawStore('PRODUCTS_NAME', goods, goods);
      void fillPanel(form, 'ACTION_MATRIX', 'take_action_matrix.vqtpl', summary);
    });
    // Choosing an action shows the reason and clears both status boxes. Going back to no choice
    // hides the reason but leaves the boxes as they are.
    form.registerHandler(VFEC.CHANGE, 'ACTION', () => {
      const isChosen = !isNoChoice(form.model.getValue('ACTION'));
      form.setVisibleFields(['REASON_SELLER'], isChosen);
      if (!isChosen) return;
      for (const id of ['WATCHLIST_STATUS', 'SUSPENDED_STATUS']) form.model.setValue(id, '');
    });
  },
  // The field is called PRODUCTS_NAME, but its value is sent as PRODUCT_ID.
  complete: ({ model }) => ({ PRODUCT_ID: model.getValue('PRODUCTS_NAME') }),
});

registerForm('NOTIFICATION_MAIL_FORM', {
  name: 'notificationMailForm',
  start(form) {
    // The parts of the mail arrive inside DEVIATION_COUNT. Its text and subject are decoded for
    // editing, while the addresses are copied as they come.
    fillFromSummary(form, ({ DEVIATION_COUNT: mail }) => {
      form.model.setValue('MAIL_CONTENT', htmlDecode(mail.NOTIFICATION_DATA));
      form.model.setValue('SEND_BY_CC', mail.COMPETENT_MAILID);
      form.model.setValue('SEND_TO_MAIL', mail.TO_MAILID);
      form.model.setValue('SUBJECT_FLD', htmlDecode(mail.NOTIFICATION_SUBJECT));
    });
  },
});

async function sendMail({ formObj, btnRef }: ActionConfig): Promise<void> {
  // The buttons are held before the first wait, so they are held from the tap on.
  const release = holdButtons(btnRef.formContainerObj);
  await sendForm(formObj);
  release();
}

/**
 * The closing is passed as a callback, so `leaveForm` decides when it happens.
 */
const leaveMail = ({ formObj }: ActionConfig): void => leaveForm(formObj, () => closeForm(formObj));

const mailContainer = 'NOTIFICATION_MAIL_FRM_CONT';
VABR.registerHandler('SEND', mailContainer, sendMail);
VABR.registerHandler('CANCEL', mailContainer, leaveMail);
VABR.registerHandler('CLOSE', mailContainer, leaveMail);
