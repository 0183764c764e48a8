import { VFLR } from '#core/registries/handlerRegistries';
import { publish } from '#core/registries/publish';
import { VFEC } from '../../formEvents';
import type { FormManager } from '../../manager/formManager';

/** Makes sure that the user selects only one of the two kinds of recipient. */
export class MailListener {
  readonly fm: FormManager;

  constructor({ fm }: { fm: FormManager }) {
    this.fm = fm;
  }

  registerHandlers(): void {
    this.fm.registerHandler(VFEC.CHANGE, 'DEFAULT_ID_IND', () => this.choose(true));
    this.fm.registerHandler(VFEC.CHANGE, 'ALTERNATE_ID_IND', () => this.choose(false));
  }

  private choose(isOwnAddress: boolean): void {
    const { fm } = this;
    fm.model.setValue('DEFAULT_ID_IND', isOwnAddress ? 'DEF' : '');
    fm.model.setValue('ALTERNATE_ID_IND', isOwnAddress ? '' : 'ALT');
    if (isOwnAddress) {
      fm.model.setValue('ALTERNATE_ID_TEXT', '');
      fm.clearInvalid('ALTERNATE_ID_TEXT');
    }
    fm.setReadOnlyFields(['ALTERNATE_ID_TEXT'], isOwnAddress);
  }
}

VFLR.registerListener('EXPORT_TO_EMAIL_FORM', MailListener);
publish('vq.form.listeners.emailExportForm', MailListener);
