import { Observable } from '#core/events/observable';
import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { VFEC } from '#forms/formEvents';
import type { FormManager } from '#forms/manager/formManager';
import type { ModelData } from '#forms/model/modelData';
import { type IncidentFormId, incidentForms } from './incidentForms';
import { sendForm } from './sendForm';

interface FormRules {
  /** Names the listener for server scripts. */
  name?: string;
  /** Runs before the form is drawn, and attaches its handlers. */
  start?(form: FormManager): void;
  /** Returns what the request needs beside the values that the form holds. */
  complete?(form: FormManager): ModelData;
}

/** Lets a form about incidents be sent with its button, by the table of forms. */
export function registerForm(formId: IncidentFormId, rules: FormRules = {}): void {
  const { name, start, complete } = rules;
  const { submitId, action } = incidentForms[formId];

  class FormListener extends Observable {
    readonly fm: FormManager;

    constructor({ fm }: { fm: FormManager }) {
      super();
      this.fm = fm;
    }

    registerHandlers(): void {
      const { fm } = this;
      start?.(fm);
      if (submitId && action) {
        fm.registerHandler(VFEC.CLICK, submitId, () => void sendForm(fm, complete?.(fm)));
      }
    }
  }

  VFLR.registerListener(formId, FormListener);
  if (name) publish(`vq.form.listeners.${name}`, FormListener);
}
