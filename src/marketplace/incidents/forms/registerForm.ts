import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { listenToForm } from '../../common/forms/formListener';
import { type IncidentFormId, incidentForms } from './incidentForms';
import { sendForm } from './sendForm';

interface FormRules {
  /** Names the listener for server scripts. */
  name?: string;
  /** Runs before the form is drawn, and attaches its handlers. */
  start?(form: FormManager): void;
  /** Resolves when the form can be checked. */
  settle?(form: FormManager): Promise<void>;
  /**
   * Returns what the request needs beside the values that the form holds. Returns nothing once it has told
   * the user why the form cannot be sent.
   */
  complete?(form: FormManager): ModelData | undefined;
}

/** Lets a form about incidents be sent with its button, by the table of forms. */
export function registerForm(formId: IncidentFormId, rules: FormRules = {}): void {
  const { name, start, settle, complete } = rules;
  const { submitId, action } = incidentForms[formId];

  async function submit(form: FormManager): Promise<void> {
    if (settle) await settle(form);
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
