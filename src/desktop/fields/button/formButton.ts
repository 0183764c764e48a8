import { publish } from '#core/registries/publish';
import { htmlDecode } from '#core/values/texts';
import type { ItemConfig } from '#forms/contract/itemConfig';
import { VFEC } from '#forms/formEvents';
import { ownFieldTaps } from '#kit/document/gestures/ownFieldTaps';
import { formItem } from '../../forms/items/formItem';
import { registerType } from '../../toolkit/base/component';
import { Button } from '../../toolkit/buttons/button';
import { labelText } from '../base/markerRules';

/** A form marks its main button with this `itemCls`. It looks like that of a window. */
const classOf = ({ cls = '', itemCls = '' }: ItemConfig): string =>
  itemCls.includes('vq-form__main-action') ? `${cls} portal_pos_btn` : cls;

/** Starts what the form's handler does. Only "Y" enables it. */
export class FormButton extends formItem(Button) {
  override settingsOf(item: ItemConfig) {
    return {
      ...super.settingsOf(item),
      text: labelText(item),
      cls: classOf(item),
      disabled: item.disabled ?? item.editableInd !== 'Y',
    };
  }

  override initComponent(): void {
    super.initComponent();
    const isOwnTap = ownFieldTaps(this);
    this.on('click', (_button, event: MouseEvent | undefined) => {
      if (isOwnTap(event ?? {})) this.raiseFormEvent(VFEC.CLICK);
    });
  }

  /** Code that changes the text for a while gives this one back. */
  get elemLabel(): string {
    return String(this.text ?? '');
  }

  setFieldLabel(text: string): void {
    this.setText(htmlDecode(text));
  }
}

registerType('wux-button', FormButton);
publish('varnel.formElement.Button', FormButton);
