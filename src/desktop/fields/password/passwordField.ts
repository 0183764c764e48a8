import { publish } from '#core/registries/publish';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { registerType } from '../../toolkit/base/component';
import { FormTextField } from '../text/formTextField';

/** Takes a secret. It travels with the form's data, but is neither shown, printed nor exported. */
export class PasswordField extends FormTextField {
  override settingsOf(item: ItemConfig) {
    return { ...super.settingsOf(item), inputType: 'password' };
  }

  override getPrintData(): object {
    return { [this.fieldLabel ?? '']: '' };
  }

  override getScreenViewData(): string {
    return '';
  }
}

registerType('wux-passwordfield', PasswordField);
publish('varnel.formElement.wuxPasswordField', PasswordField);
