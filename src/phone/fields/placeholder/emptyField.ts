import { frameworkText } from '#core/texts/frameworkText';
import { format } from '#core/values/format';
import './emptyDOM.vqtpl';
import './emptyField.css';
import { registerField } from '../base/registerField';
import { DisplayItem } from '../display/displayItem';

/** Tells the designer of a form that the phone does not draw an item type. */
export class EmptyField extends DisplayItem {
  declare emptyText: string;

  override massageFieldSpecificMD(): void {
    const text = frameworkText(
      'MSG_UNSUPPORTED_ITEM',
      "The component '{0}' is not supported in JQTBS.",
    );
    const hint = 'Item Selector component is recommended for similar use';
    this.emptyText =
      this.xtype === 'wux-multiselectcombobox'
        ? `${format(text, 'MULTISELECTCOMBO')} ${frameworkText('MSG_USE_ITEM_SELECTOR', hint)}`
        : format(text, this.itemType?.toUpperCase());
  }

  /** Nobody could correct the value, so it is never marked. */
  override validateValue(): boolean {
    return true;
  }
}

registerField(
  'vq.lib.EmptyField',
  EmptyField,
  ['wux-ImagePicker', 'wux-staticmultiselectcombobox', 'wux-multiselectcombobox'],
  { templateName: 'emptyDOM' },
);
