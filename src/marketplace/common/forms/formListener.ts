import { Observable } from '#core/events/observable';
import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import type { FormManager } from '#forms/manager/formManager';

/** Is the business code of one form. Extend it only if server scripts call more of it than its handlers. */
export class FormListener<Form extends FormManager = FormManager> extends Observable {
  readonly fm: Form;

  constructor({ fm }: { fm: Form }) {
    super();
    this.fm = fm;
  }
}

/**
 * Attaches the handlers of each form with this id, before it is drawn. Server scripts find the listener's
 * class under its long name.
 */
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
  VFLR.registerListener(formId, Listener);
  if (longName) publish(longName, Listener);
}
