import { type Listener, Observable } from '#core/events/observable';
import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { buttons } from './buttons';

interface FormManager {
  registerHandler(event: string, handler: Listener): void;
  registerHandler(event: string, field: string, handler: Listener): void;
}

/** Listens to a form that has a button for each operation of the device facades. */
export class AdapterForm extends Observable {
  declare fm: FormManager;

  override construct({ fm }: { fm: FormManager }): void {
    super.construct();
    this.fm = fm;
  }

  registerHandlers(): void {
    this.fm.registerHandler('wuxpreinitialize', () => {});
    for (const [field, tap] of Object.entries(buttons)) {
      this.fm.registerHandler('wuxclick', field, tap);
    }
  }
}

publish('wux.form.listeners.adapterForm', AdapterForm);
VFLR.registerListener('ADAPTER_FORM', AdapterForm);
