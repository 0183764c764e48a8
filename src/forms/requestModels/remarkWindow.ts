import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { FormManager } from '../manager/formManager';

/** The window's form has one field for approval and one for rejection. */
const remarkItems = ['REQ_APPROV_COMMENT', 'REQ_REJECT_REASON'];

interface Remark {
  title: string;
  /** The field that is not needed. */
  hiddenItem: string;
  isChecked?: boolean;
}

/**
 * Asks the checker for a remark. The window's form writes it into the request's own data, and ends
 * with the request's form.
 */
export function askForRemark(remark: Remark, request: FormManager, onSubmit: () => void): void {
  const { title, hiddenItem, isChecked } = remark;
  const modelData = request.getModelData();
  const form = new FormManager({ formId: 'REQ_REJ_APPR_FRM', mode: 'edit', modelData });
  form.on('initialized', () => form.setVisibleFields([hiddenItem], false));
  const close = form.whileAlive(() => {
    dialog.close();
    form.destroy();
  });
  const submit = () => {
    if (form.hasEnded || (isChecked && !form.isFormValid())) return;
    // The window closes before the server has answered. From now on, the remark is an entry of the request's own form, which
    // asks before it is lost, as when the session has ended.
    for (const itemId of remarkItems) request.model.entries.note({}, { itemId });
    onSubmit();
    close();
  };
  const dialog = new vq.Window({
    dialogType: 'WINDOW',
    title,
    items: form.getFormView(),
    bbar: [{ text: frameworkText('LBL_SUBMIT', 'Submit'), title, handler: submit }],
    cancelHandler: close,
  });
  dialog.show();
  request.own(close);
}
