import { leaving } from '#core/leaving/leaving';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { lockFields } from '#forms/submission/lockPart';
import { isLeft } from '#forms/submission/standingForms';
import { listenToForm } from '../../common/forms/formListener';
import { type IncidentFormId, incidentForms } from './incidentForms';
import { sendForm } from './sendForm';

interface FormRules {
  /** The name under which server scripts find the listener. */
  name?: string;
  /** Runs before the form is drawn, and attaches its handlers. */
  start?(form: FormManager): void;
  /** Resolves when the form is ready to be checked. */
  settle?(form: FormManager): Promise<void>;
  /**
   * Returns the request's fields that are not among the form's values, or undefined if the form cannot be sent. The
   * user has then been told why.
   */
  complete?(form: FormManager): ModelData | undefined;
}

/** Makes the button of a form about incidents send it, according to the table of forms. */
export function registerForm(formId: IncidentFormId, rules: FormRules = {}): void {
  const { name, start, settle, complete } = rules;
  const { submitId, action } = incidentForms[formId];

  async function submit(form: FormManager): Promise<void> {
    if (settle) {
      // A correction made meanwhile would be sent as far as it had come.
      const release = lockFields(form);
      await settle(form).finally(release);
      await leaving.untilAnswered();
      if (isLeft(form)) return;
    }
    const added = complete ? complete(form) : {};
    if (added) await sendForm(form, added);
  }

  function attach(form: FormManager): void {
    start?.(form);
    if (submitId && action) {
      form.registerHandler(VFEC.CLICK, submitId, () => void submit(form));
    }
  }

  listenToForm(formId, attach, name && `vq.form.listeners.${name}`);
}
