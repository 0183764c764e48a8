import './emptyDOM.vqtpl';
import './emptyField.css';
import { registerField } from '../base/registerField';
import { DisplayItem } from '../display/displayItem';

/** Tells the designer of a form that the phone does not draw an item type. */
export class EmptyField extends DisplayItem {
  declare emptyText: string;

  override massageFieldSpecificMD(): void {
    this.emptyText =
      this.xtype === 'wux-multiselectcombobox'
        ? "The component 'MULTISELECTCOMBO' is not supported in JQTBS. Item Selector component is recommended for similar use"
        : `The component '${this.itemType?.toUpperCase()}' is not supported in JQTBS.`;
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
