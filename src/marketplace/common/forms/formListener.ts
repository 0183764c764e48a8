import { Observable } from '#core/events/observable';
import type { ComponentClass } from '#core/registries/componentRegistry';
import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import type { FormManager } from '#forms/manager/formManager';
import { patient } from '#forms/manager/scriptListeners';

/** The business code of one form. Extend it only if server scripts call more of it than its handlers. */
export class FormListener<Form extends FormManager = FormManager> extends Observable {
  declare readonly fm: Form;

  constructor({ fm }: { fm: Form }) {
    super();
    this.fm = fm;
  }
}

/** Gives each form with this id a listener of its own. Server scripts find the class under its long name. */
export function registerFormListener(
  formId: string,
  Listener: ComponentClass,
  longName?: string,
): void {
  VFLR.registerListener(formId, patient(Listener));
  if (longName) publish(longName, Listener);
}

/** Attaches the handlers of each form with this id, before it is drawn. */
export function listenToForm(
  formId: string,
  attach: (form: FormManager) => void,
  longName?: string,
): void {
  class Listener extends FormListener {
    registerHandlers(): void {
      attach(this.fm);
    }
  }
  registerFormListener(formId, Listener, longName);
}
